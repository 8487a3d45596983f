using Whale.TapGames.BrickBreaker;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BrickBreakerTests
{
    /// <summary>Speed of a ball that has just left the paddle, in units per second.</summary>
    const float LaunchSpeed = 5;

    /// <summary>Units per second.</summary>
    const float MaxSpeed = 15;

    readonly Play play = Play.Open(new BrickBreakerScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: FollowBall, Score: () => play.World.Find<dzkBall_script>()?.totalScore ?? 0)
    {
        IsOver = () => !Game.IsPlaying,
    };

    dzkGameManager_script Game => play.Get<dzkGameManager_script>();
    dzkPaddle_script Paddle => play.Get<dzkPaddle_script>();
    Body2D Ball => play.Get<dzkBall_script>().Node.Get<Body2D>()!;
    bool IsBallOnPaddle => Paddle.Node.GetInChildren<dzkBall_script>() != null;
    List<dzkBrick_script> Bricks => play.World.FindAll<dzkBrick_script>();

    void BeginAndLaunchBall() => play.Tap("开始").Tap(Screen.Size / 2).Frames(1);

    [Fact]
    public void A_child_who_keeps_the_ball_in_play_clears_a_picture_and_gets_the_next_one()
    {
        BeginAndLaunchBall();
        Assert.True(Bricks.Count > 40);
        Assert.Equal(LaunchSpeed, Ball.Velocity.Length(), 0.01f);

        // When all bricks are gone, a new ball waits on the paddle.
        play.Until(() => IsBallOnPaddle, () =>
        {
            FollowBallWithKeys();
            Assert.True(Game.IsPlaying);
            Assert.InRange(Ball.Velocity.Length(), 0, MaxSpeed + 0.01f);
        });
        Assert.Contains("000000", play.Texts); // The points begin again at 0 with each picture.
        Assert.True(Bricks.Count > 40);
        // The paddle and the ball are back at their start, or one step away if a key is still held.
        Assert.InRange(Vector3.Distance(Game.paddleStartPosition, Paddle.Node.Position), 0, 1);
        Assert.InRange(Vector3.Distance(Game.ballStartPosition, Ball.Node.Position), 0, 1);
    }

    /// <summary>
    /// Keeps the paddle under the ball with the arrow keys, slightly off-centre so that the ball doesn't repeat its path.
    /// </summary>
    void FollowBallWithKeys()
    {
        var offsetToBall = Ball.Node.Position2D.X - Paddle.Node.Position2D.X;
        var offsetToGoal = offsetToBall + MathF.Sin((float)play.World.Time.Now);
        play.Hold(Key.Left, offsetToGoal < -0.6f);
        play.Hold(Key.Right, offsetToGoal > 0.6f);
        play.Frames(1);
    }

    [Fact]
    public void A_child_who_follows_the_ball_scores_far_more_than_blind_taps()
    {
        var lookingScore = AverageScore((child, trial) => trial.Act(child));
        var blindScore = AverageScore((child, _) => child.TapBlindly());
        Assert.InRange(blindScore, 0, lookingScore / 3);
        // This blind player drags the finger down again and again, always from the middle of the screen.
        BlindPlayerList.PlayAndAssertChildWins(game: "BrickBreaker", againstBlindPlayer: "the same drag by <0, -450>");
    }

    static float AverageScore(Action<SimulatedChild, GameTrial> act)
    {
        const int rounds = 6;
        var totalScore = 0f;
        for (var seed = 1; seed <= rounds; seed++)
        {
            // Each round has its own random seed, so that one lucky round doesn't decide the result. Only a newly opened game uses the
            // seed, and each instance of this class opens its own game.
            var trial = Play.WithSeed(seed, () => new BrickBreakerTests().StartTrial());
            var child = new SimulatedChild(trial.Play, seed);
            totalScore += trial.Run(child, () => act(child, trial));
        }
        return totalScore / rounds;
    }

    /// <summary>Moves the paddle under the ball, but a little off-centre, so that the ball doesn't repeat the same path for ever.</summary>
    void FollowBall(SimulatedChild child)
    {
        var script = play.World.Find<dzkBall_script>();
        if (!script) return;
        var ball = script.Node;
        var now = (float)play.World.Time.Now;
        var ballXAfterReaction = ball.Position2D.X + ball.Get<Body2D>()!.Velocity.X * child.Reaction;
        var goalX = ballXAfterReaction + MathF.Sin(now);

        // The child holds the finger down for a second, and then lifts it for a second, which launches the ball. The finger is up whenever
        // Hold isn't called.
        var isAiming = IsBallOnPaddle && now % 2 < 1;
        var isPaddleAway = !IsBallOnPaddle && MathF.Abs(goalX - Paddle.Node.Position2D.X) > 1;
        if (isAiming || isPaddleAway) child.Hold(play.World.Pointer.WorldToScreen(new(goalX, 0, 0)));
    }

    [Fact]
    public void The_ball_waits_on_the_paddle_until_the_child_has_aimed()
    {
        play.Tap("开始").Wait(5);
        Assert.Equal(default, Ball.Velocity);

        play.Hold(Key.Left, isHeld: true);
        play.Wait(0.5f);
        Assert.Equal(Paddle.Node.Position2D.X, Ball.Node.Position2D.X, 0.01f);

        play.Hold(Key.Left, isHeld: false);
        play.Frames(2);
        Assert.Equal(LaunchSpeed, Ball.Velocity.Length(), 0.01f);
        // The ball flies up at an angle of 10 to 20 degrees from vertical.
        Assert.InRange(MathF.Abs(Ball.Velocity.X), 0.8f, 1.8f);
    }

    /// <summary>
    /// <c>hitPosition</c> is where the ball hits the paddle, from -1 (left end) to 1 (right end). The angle is in degrees from vertical.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 30)]
    [InlineData(-0.5f, -30)]
    [InlineData(1, 60)]
    [InlineData(1.1f, 60)] // The ball touches only the corner of the paddle.
    public void The_balls_direction_depends_on_where_it_hits_the_paddle(float hitPosition, float expectedAngle)
    {
        const float speed = 12;
        const float speedIncrease = 0.04f;
        BeginAndLaunchBall();
        var halfPaddleWidth = Paddle.Node.Get<BoxCollider2D>()!.Size.X / 2;
        Ball.Node.Position2D = Paddle.Node.Position2D + new Vector2(hitPosition * halfPaddleWidth, 1.5f);
        Ball.Velocity = new(0, -speed);
        play.Until(() => Ball.Velocity.Y >= 0);
        var angle = MathF.Atan2(Ball.Velocity.X, Ball.Velocity.Y) * Angles.ToDegrees;
        Assert.Equal(expectedAngle, angle, 1f);
        Assert.Equal(speed + speedIncrease, Ball.Velocity.Length(), 0.01f);
    }

    [Fact]
    public void A_held_button_moves_the_paddle_step_by_step_up_to_the_wall()
    {
        // The paddle makes a step of one unit at once, and then one every 0.1 s.
        play.Tap("开始").Down(Paddle.leftButton!).Wait(0.25f);
        Assert.Equal(-3, Paddle.Node.Position2D.X);
        play.Up().Wait(0.5f);
        Assert.Equal(-3, Paddle.Node.Position2D.X);
        play.Down(Paddle.leftButton!).Wait(1);
        Assert.Equal(Paddle.boundary.xMin, Paddle.Node.Position2D.X);
    }

    [Fact]
    public void The_paddle_follows_the_finger_and_lifting_it_launches_the_ball()
    {
        var finger = new Vector3(2.4f, 3, 0);
        play.Tap("开始").Down(play.World.Pointer.WorldToScreen(finger)).Wait(0.5f);
        Assert.Equal(finger.X, Paddle.Node.Position2D.X, 0.001f);
        Assert.Equal(0, Ball.Velocity.Y);
        play.Up().Frames(1);
        // At an angle of up to 20 degrees from vertical, the upward speed is slightly lower than the speed of the ball.
        Assert.InRange(Ball.Velocity.Y, 4.6f, LaunchSpeed);
    }

    [Fact]
    public void A_lost_ball_ends_the_round_and_the_next_round_has_new_bricks()
    {
        BeginAndLaunchBall();
        play.Wait(2);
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
    [InlineData(6, 8, 0.55f, 0.35f)]
    [InlineData(10.8f, 8, 0.85f, 0.51f)]
    [InlineData(24, 12, 0.85f, 0.51f)]
    public void Bricks_are_closer_together_on_a_narrow_screen(float screenWidth, int columns, float spacingX, float spacingY)
    {
        var layout = new dzkBrickLayout();
        layout.AdjustBrickSpacing(screenWidth);
        Assert.Equal(columns, layout.maxCols);
        Assert.Equal(spacingX, layout.brickSpacingX);
        Assert.Equal(spacingY, layout.brickSpacingY, 0.001f);
    }
}
