using Whale.TapGames.BrickBreaker;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BrickBreakerTests
{
    readonly Play play = Play.Open(new BrickBreakerScene());

    dzkGameManager_script Game => play.Get<dzkGameManager_script>();
    dzkPaddle_script Paddle => play.Get<dzkPaddle_script>();
    Body2D Ball => play.Get<dzkBall_script>().Node.Get<Body2D>()!;

    bool IsLost => !Game.IsPlaying;

    internal GameTrial GameTrial => new(play.Tap("开始"), FollowBall, () => play.World.Find<dzkBall_script>()?.totalScore ?? 0) { IsOver = () => IsLost };

    void Launch() => play.Tap("开始").Tap(Screen.Size / 2).Frames(1);

    /// <summary>
    /// Keeps the paddle under the ball with the arrow keys, slightly off-centre so that the ball doesn't repeat its path.
    /// </summary>
    [Fact]
    public void A_child_who_keeps_the_ball_in_play_clears_a_picture_and_gets_the_next_one()
    {
        Launch();
        var bricks = play.World.FindAll<dzkBrick_script>().Count;
        Assert.Equal(5, Ball.Velocity.Length(), 0.01f);
        play.Until(() => Paddle.Node.GetInChildren<dzkBall_script>(), () =>
        {
            var off = Ball.Node.Position2D.X - Paddle.Node.Position2D.X + MathF.Sin((float)play.World.Time.Now);
            play.Hold(Key.Left, off < -0.6f);
            play.Hold(Key.Right, off > 0.6f);
            play.Frames(1);
            Assert.False(IsLost);
            Assert.InRange(Ball.Velocity.Length(), 0, 15.01f);
        });
        Assert.Contains("000000", play.Texts);
        // The paddle and the ball are back at their start, or one step away if a key is still held.
        Assert.InRange(Vector3.Distance(Game.paddleStartPosition, Paddle.Node.Position), 0, 1);
        Assert.InRange(Vector3.Distance(Game.ballStartPosition, Ball.Node.Position), 0, 1);
        Assert.True(bricks > 40 && play.World.FindAll<dzkBrick_script>().Count > 40);
    }

    [Fact]
    public void A_child_who_follows_the_ball_scores_far_more_than_blind_taps()
    {
        var looking = AverageScore((child, trial) => trial.Act(child));
        var guessing = AverageScore((child, _) => child.TapBlindly());
        Assert.InRange(guessing, 0, looking / 3);
        Assert.True(BlindPlayerList.IsBeaten("the same drag by <0, -450>", "BrickBreaker"));

        static float AverageScore(Action<SimulatedChild, GameTrial> act) => Enumerable.Range(1, 6).Average(seed =>
        {
            var trial = new BrickBreakerTests().GameTrial;
            var child = new SimulatedChild(trial.Play, seed);
            return trial.Run(child, () => act(child, trial));
        });
    }

    /// <summary>Moves the paddle under the ball, but a little off-centre, so that the ball doesn't repeat the same path for ever.</summary>
    void FollowBall(SimulatedChild child)
    {
        if (play.World.Find<dzkBall_script>() is not { } script) return;
        var ball = script.Node;
        var (now, waits) = ((float)play.World.Time.Now, ball.GetInParents<dzkPaddle_script>() != null);
        var goal = ball.Position2D.X + ball.Get<Body2D>()!.Velocity.X * child.Reaction + MathF.Sin(now);
        var offset = goal - Paddle.Node.Position2D.X;
        if (waits ? now % 2 < 1 : MathF.Abs(offset) > 1) child.Hold(play.World.Pointer.WorldToScreen(new(goal, 0, 0)));
    }

    [Fact]
    public void The_ball_waits_on_the_paddle_until_the_child_has_aimed()
    {
        play.Tap("开始").Wait(5);
        Assert.Equal(default, Ball.Velocity);
        play.Hold(Key.Left, true);
        play.Wait(0.5f);
        Assert.Equal(Paddle.Node.Position2D.X, Ball.Node.Position2D.X, 0.01f);
        play.Hold(Key.Left, false);
        play.Frames(2);
        Assert.Equal(5, Ball.Velocity.Length(), 0.01f);
        Assert.InRange(MathF.Abs(Ball.Velocity.X), 0.8f, 1.8f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 30)]
    [InlineData(-0.5f, -30)]
    [InlineData(1, 60)]
    [InlineData(1.1f, 60)]
    public void The_balls_direction_depends_on_where_it_hits_the_paddle(float aside, float angle)
    {
        Launch();
        Ball.Node.Position2D = Paddle.Node.Position2D + new Vector2(aside * Paddle.Node.Get<BoxCollider2D>()!.Size.X / 2, 1.5f);
        Ball.Velocity = new(0, -12);
        play.Until(() => Ball.Velocity.Y >= 0);
        Assert.Equal(angle, MathF.Atan2(Ball.Velocity.X, Ball.Velocity.Y) * Angles.ToDegrees, 1f);
        Assert.Equal(12.04f, Ball.Velocity.Length(), 0.01f);
    }

    [Fact]
    public void A_held_button_moves_the_paddle_step_by_step_up_to_the_wall()
    {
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
        play.Tap("开始").Down(play.World.Pointer.WorldToScreen(new(2.4f, 3, 0))).Wait(0.5f);
        Assert.Equal((2.4f, 0), (MathF.Round(Paddle.Node.Position2D.X, 3), Ball.Velocity.Y));
        play.Up().Frames(1);
        Assert.InRange(Ball.Velocity.Y, 4.6f, 5);
    }

    [Fact]
    public void A_lost_ball_ends_the_round_and_the_next_round_has_a_new_picture()
    {
        Launch();
        play.Wait(2);
        var oldBricks = play.World.FindAll<dzkBrick_script>();
        Assert.True(play.Get<dzkBall_script>().totalScore > 0);
        Ball.Node.Position2D = new(6, 0);
        Ball.Velocity = new(0, -10);
        play.Until(() => !Game.IsPlaying).Wait(0.5f);
        Assert.Null(play.World.Find<dzkBall_script>());
        play.Wait(1.5f).Tap("再玩一次").Wait(0.5f);
        Assert.Equal(0, play.Get<dzkBall_script>().totalScore);
        Assert.Empty(play.World.FindAll<dzkBrick_script>().Intersect(oldBricks));
    }

    [Theory]
    [InlineData(6, 8, 0.55f, 0.35f)]
    [InlineData(10.8f, 8, 0.85f, 0.51f)]
    [InlineData(24, 12, 0.85f, 0.51f)]
    public void Bricks_are_closer_together_on_a_narrow_screen(float width, int columns, float x, float y)
    {
        var layout = new dzkBrickLayout();
        layout.AdjustBrickSpacing(width);
        Assert.Equal((columns, x, y), (layout.maxCols, layout.brickSpacingX, MathF.Round(layout.brickSpacingY, 3)));
    }
}
