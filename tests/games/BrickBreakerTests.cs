using Whale.TapGames.BrickBreaker;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BrickBreakerTests
{
    readonly Play play = Play.Open(new BrickBreakerScene());

    dzkGameManager_script Game => play.Get<dzkGameManager_script>();
    dzkPaddle_script Paddle => play.Get<dzkPaddle_script>();
    Body2D Ball => play.Get<dzkBall_script>().Node.Get<Body2D>()!;

    bool IsLost => play.Texts.Contains("再来一球");

    internal GameTrial GameTrial => new(play.Tap("开始"), child => FollowBall(child, play, (_, position) => child.Hold(position)), () => play.World.Find<dzkBall_script>()?.totalScore ?? 0) { IsOver = () => IsLost };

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
    public void A_child_clears_a_picture_with_few_balls_and_blind_taps_need_many()
    {
        Assert.InRange(Clear((child, distance, _) => child.Tap(distance < 0 ? Key.Left : Key.Right, MathF.Abs(distance) / 10)), 1, 12);
        Assert.InRange(Clear((child, _, position) => child.Hold(position)), 1, 6);
        Assert.InRange(Clear((child, _, _) => child.TapBlindly()), 10, 99);
        Assert.True(BlindPlayerList.IsBeaten("the same drag by <0, -450>", "BrickBreaker"));

        static int Clear(Action<SimulatedChild, float, Vector2> want)
        {
            var play = Play.Open(new BrickBreakerScene()).Tap("开始");
            var (child, bricks, isCleared) = (new SimulatedChild(play), int.MaxValue, false);
            for (var balls = 1; ; balls++)
            {
                child.Play(600, () => FollowBall(child, play, (distance, position) => want(child, distance, position)),
                    until: () => (isCleared = bricks < (bricks = play.World.FindAll<dzkBrick_script>().Count)) || play.Texts.Contains("再来一球"));
                if (isCleared) return balls;
                play.Tap("再来一球");
            }
        }
    }

    /// <summary>Moves the paddle under the ball, but a little off-centre, so that the ball doesn't repeat the same path for ever.</summary>
    static void FollowBall(SimulatedChild child, Play play, Action<float, Vector2> move)
    {
        if (play.World.Find<dzkBall_script>() is not { } script) return;
        var ball = script.Node;
        var (now, waits) = ((float)play.World.Time.Now, ball.GetInParents<dzkPaddle_script>() != null);
        var goal = ball.Position2D.X + ball.Get<Body2D>()!.Velocity.X * child.Reaction + MathF.Sin(now);
        var offset = goal - play.Get<dzkPaddle_script>().Node.Position2D.X;
        if (waits ? now % 2 < 1 : MathF.Abs(offset) > 1) move(offset, play.World.Pointer.WorldToScreen(new(goal, 0, 0)));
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
    public void A_lost_ball_ends_the_round_but_the_next_one_keeps_the_bricks()
    {
        Launch();
        play.Wait(2);
        var (left, points) = (play.World.FindAll<dzkBrick_script>().Count, play.Get<dzkBall_script>().totalScore);
        Assert.True(points > 0);
        Ball.Node.Position2D = new(6, 0);
        Ball.Velocity = new(0, -10);
        play.Wait(1);
        Assert.Equal((null, false), (play.World.Find<dzkBall_script>(), IsLost));
        play.Wait(1);
        play.Tap("再来一球").Wait(0.5f);
        Assert.Equal((points, left), (play.Get<dzkBall_script>().totalScore, play.World.FindAll<dzkBrick_script>().Count));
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
