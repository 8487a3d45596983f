using Whale.TapGames.BrickBreaker;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BrickBreakerTests
{
    /// <summary>Speed of a ball that has just left the paddle, in units per second.</summary>
    const float LaunchSpeed = 5;

    /// <summary>Units per second.</summary>
    const float MaxSpeed = 15;

    /// <summary>Increase in speed with each hit on the paddle, in units per second.</summary>
    const float SpeedIncrease = 0.04f;

    readonly Play play = Play.Open(new BrickBreakerScene());
    readonly BrickBreakerPlayer player;

    public BrickBreakerTests() => player = new(play);

    dzkGameManager_script Game => play.Get<dzkGameManager_script>();
    dzkPaddle_script Paddle => play.Get<dzkPaddle_script>();
    Body2D Ball => play.Get<dzkBall_script>().Node.Get<Body2D>()!;
    bool IsBallOnPaddle => Paddle.Node.GetInChildren<dzkBall_script>() != null;
    List<dzkBrick_script> Bricks => play.World.FindAll<dzkBrick_script>();

    [Fact]
    public void A_child_who_keeps_the_ball_in_play_clears_a_picture_and_gets_the_next_one()
    {
        BeginAndLaunchBall();
        Assert.True(Bricks.Count > 40);
        Assert.Equal(new(0, LaunchSpeed), Ball.Velocity);

        // When all bricks are gone, a new ball waits on the paddle.
        play.Until(() => IsBallOnPaddle, () =>
        {
            player.FollowBallWithKeys();
            Assert.True(Game.IsPlaying);
            Assert.InRange(Ball.Velocity.Length(), 0, MaxSpeed + 0.01f);
        });
        Assert.Contains("000000", play.Texts); // The points begin again at 0 with each picture.
        Assert.True(Bricks.Count > 40);
        // The paddle and the ball are back at their start, or one step away if a key is still held.
        Assert.InRange(Vector3.Distance(Game.paddleStartPosition, Paddle.Node.Position), 0, 1);
        Assert.InRange(Vector3.Distance(Game.ballStartPosition, Ball.Node.Position), 0, 1);
    }

    void BeginAndLaunchBall()
    {
        play.Tap("开始").Wait(0.05f);
        Assert.True(IsBallOnPaddle);
        play.Wait(0.1f);
    }

    [Fact]
    public void A_child_who_follows_the_ball_scores_far_more_than_blind_taps()
    {
        var lookingScore = AverageScore((child, trial) => trial.Act(child));
        var blindScore = AverageScore((child, _) => child.TapBlindly());
        Assert.InRange(blindScore, 0, lookingScore / 1.5f);
    }

    static float AverageScore(Action<SimulatedChild, GameTrial> act)
    {
        const int rounds = 6;
        var totalScore = 0f;
        for (var seed = 1; seed <= rounds; seed++)
        {
            // Another instance of this class opens another game, here with its own seed.
            var trial = Play.WithSeed(seed, () => new BrickBreakerTests().StartTrial());
            var child = new SimulatedChild(trial.Play, seed);
            totalScore += trial.Run(child, () => act(child, trial));
        }
        return totalScore / rounds;
    }

    /// <summary>The hand shows only the first hits. So it depends on the brick picture how soon the ball is lost afterwards.</summary>
    [Fact]
    public void A_child_who_only_copies_the_guide_hand_keeps_the_ball_for_40_seconds()
    {
        const int rounds = 30;
        var meanSeconds = Enumerable.Range(1, rounds).Average(CopyGuideHand);
        Assert.InRange(meanSeconds, 40, 60);

        static double CopyGuideHand(int seed)
        {
            var trial = Play.WithSeed(seed, () => new BrickBreakerTests().StartTrial());
            var child = new HandFollower(trial, playsAlone: false);
            child.Play(seconds: 60);
            return trial.Play.World.Time.Now;
        }
    }

    /// <param name="sidewaysSpeed">Units per second. At the higher speeds, the ball hits a wall on its way down.</param>
    [Theory]
    [InlineData(2)]
    [InlineData(-4)]
    [InlineData(5)]
    public void The_guide_hand_shows_in_time_where_the_falling_ball_will_land(float sidewaysSpeed)
    {
        const float paddleReach = 1; // The paddle is much wider, but a child doesn't touch exactly where the hand does.
        BeginAndLaunchBall();
        Ball.Node.Position2D = new(0, -0.5f); // below the bricks
        Ball.Velocity = new(sidewaysSpeed, -2.5f);
        play.Wait(0.4f);
        var shownX = play.Get<GuideHand>().Target.Position2D.X;

        const float landingMargin = 0.1f; // just before the ball hits the paddle
        play.Until(() => Ball.Node.Position2D.Y < Game.ballStartPosition.Y + landingMargin);
        Assert.InRange(Ball.Node.Position2D.X, shownX - paddleReach, shownX + paddleReach);
    }

    [Fact]
    public void Dragging_the_finger_down_again_and_again_from_the_middle_scores_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "BrickBreaker", againstBlindPlayer: "the same drag by <0, -450>");

    /// <param name="hitPosition">Where the ball hits the paddle, from -1 (left end) to 1 (right end).</param>
    /// <param name="expectedAngle">Degrees from vertical.</param>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 30)]
    [InlineData(-0.5f, -30)]
    [InlineData(1, 60)]
    [InlineData(1.1f, 60)] // The ball touches only the corner of the paddle.
    public void The_balls_direction_depends_on_where_it_hits_the_paddle(float hitPosition, float expectedAngle)
    {
        const float speed = 12;
        BeginAndLaunchBall();
        var halfPaddleWidth = Paddle.Node.Get<BoxCollider2D>()!.Size.X / 2;
        Ball.Node.Position2D = Paddle.Node.Position2D + new Vector2(hitPosition * halfPaddleWidth, 1.5f);
        Ball.Velocity = new(0, -speed);
        play.Until(() => Ball.Velocity.Y >= 0);
        var angle = MathF.Atan2(Ball.Velocity.X, Ball.Velocity.Y) * Angles.ToDegrees;
        Assert.Equal(expectedAngle, angle, 1f);
        Assert.Equal(speed + SpeedIncrease, Ball.Velocity.Length(), 0.01f);
    }

    /// <param name="framesBeforeStep">Physics makes five steps in six frames, so the impact depends on the frame.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void A_paddle_that_runs_into_the_ball_doesnt_speed_it_up(int framesBeforeStep)
    {
        BeginAndLaunchBall();
        play.Frames(framesBeforeStep);
        // The ball falls past the right end of the paddle. The paddle's next step is one unit long, and just reaches the side of the ball.
        var paddleBounds = Paddle.Node.Get<BoxCollider2D>()!.Bounds;
        Ball.Node.Position2D = new(paddleBounds.Max.X + 1.1f, paddleBounds.Max.Y);
        Ball.Velocity = new(0, -LaunchSpeed);
        play.Down(Paddle.rightButton!);
        play.Until(() => Ball.Velocity.Y > 0);
        Assert.Equal(LaunchSpeed + SpeedIncrease, Ball.Velocity.Length(), 0.01f);
    }

    [Fact]
    public void A_wall_doesnt_speed_up_a_ball_that_was_launched_slowly()
    {
        const float speed = 2.5f;
        BeginAndLaunchBall();
        play.Get<dzkBall_script>().ballInitialVelocity = speed;
        Ball.Node.Position2D = new(5, -2); // between the bricks and the paddle, near the right wall
        Ball.Velocity = new(speed, 0);
        play.Until(() => Ball.Velocity.X < 0);
        Assert.Equal(speed, Ball.Velocity.Length(), 0.01f);
    }

    [Fact]
    public void A_held_button_moves_the_paddle_step_by_step_up_to_the_wall()
    {
        play.Tap("开始");
        // The paddle makes a step of one unit at once, and then one every 0.1 s.
        play.Down(Paddle.leftButton!).Wait(0.25f);
        Assert.Equal(-3, Paddle.Node.Position2D.X);
        play.Up().Wait(0.5f);
        Assert.Equal(-3, Paddle.Node.Position2D.X);
        play.Down(Paddle.leftButton!).Wait(1);
        Assert.Equal(Paddle.boundary.xMin, Paddle.Node.Position2D.X);
    }

    [Fact]
    public void The_paddle_follows_the_finger()
    {
        var finger = new Vector3(2.4f, 3, 0);
        play.Tap("开始");
        play.Down(play.World.Viewport.WorldToScreen(finger)).Wait(0.5f);
        Assert.Equal(finger.X, Paddle.Node.Position2D.X, 0.001f);
    }

    [Theory]
    [InlineData(Key.Digit1, 62)] // the cat
    [InlineData(Key.Digit9, 98)] // the smiley
    public void An_author_can_start_with_a_certain_picture(Key key, int expectedBricks)
    {
        AuthorTools.AddTo(play.World);
        play.Wait(0.1f).Tap(key).Wait(0.1f);
        Assert.True(Game.IsPlaying);
        Assert.Equal(expectedBricks, Bricks.Count);
    }

    [Fact]
    public void A_lost_ball_ends_the_round_and_the_next_round_has_new_bricks()
    {
        BeginAndLaunchBall();
        play.Wait(2); // until the ball has hit some bricks
        var oldBricks = Bricks;
        Assert.True(play.Get<dzkBall_script>().totalScore > 0);

        // The ball falls past the paddle.
        Ball.Node.Position2D = new(6, 0);
        Ball.Velocity = new(0, -10);
        play.Until(() => !Game.IsPlaying).Wait(0.5f);
        Assert.Null(play.World.Find<dzkBall_script>());

        play.Wait(1.5f).Tap("再玩一次").Wait(0.5f);
        Assert.Equal(0, play.Get<dzkBall_script>().totalScore);
        Assert.Empty(Bricks.Intersect(oldBricks));
    }

    [Theory]
    [InlineData(6, 8, 0.55f, 0.35f)] // the smallest spacing
    [InlineData(10.8f, 8, 0.85f, 0.51f)] // the largest spacing
    [InlineData(24, 12, 0.85f, 0.51f)] // A wider screen has more columns instead.
    public void Bricks_are_closer_together_on_a_narrow_screen(float screenWidth, int columns, float spacingX, float spacingY)
    {
        var layout = new dzkBrickLayout();
        layout.AdjustBrickSpacing(screenWidth);
        Assert.Equal(columns, layout.maxCols);
        Assert.Equal(spacingX, layout.brickSpacingX);
        Assert.Equal(spacingY, layout.brickSpacingY, 0.001f);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.FollowBall, Score: () => Score)
    {
        IsOver = () => !Game.IsPlaying,
    };

    /// <summary>The score, or 0 if there is no ball, because the ball counts the points.</summary>
    int Score => play.World.Find<dzkBall_script>()?.totalScore ?? 0;
}
