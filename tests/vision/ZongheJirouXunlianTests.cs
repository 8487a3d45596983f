using Whale.Vision.ZongheJirouXunlian;

namespace Whale.Tests.Vision;

/// <summary>Tests the exercise in which the eyes follow a ball around a circle.</summary>
public class ZongheJirouXunlianTests
{
    [Fact]
    public void The_ball_starts_gently_and_never_gets_too_fast()
    {
        var play = Play.Scene(root => root.AddChild("Ball").Add(new ZhBallMovement { pathPoints = [new(0, 0), new(2, 0)] }));
        var movement = play.Get<ZhBallMovement>();
        var ball = movement.Node;
        movement.StartMovement();
        play.Frames(1);
        // `Glide.SmoothDamp` starts gently, with this distance. At its full speed of 2 units per second, the ball would already be at
        // 0.033.
        Assert.Equal(0.0089f, ball.Position.X, tolerance: 0.0001f);

        play.Frames(10);
        var previousX = ball.Position.X;
        play.Wait(0.5f);
        var speed = (ball.Position.X - previousX) / 0.5f;
        // At 60 frames per second, the smoothing keeps the ball a little below its full speed.
        Assert.Equal(1.83f, speed, tolerance: 0.02f);

        // A second after the start, the ball turns back shortly before it reaches the second point.
        play.Frames(23);
        Assert.Equal(1.9f, ball.Position.X, tolerance: 0.03f);
        play.Wait(1.2f);
        Assert.InRange(ball.Position.X, 0, 1);
    }

    [Fact]
    public void The_ball_circles_counter_clockwise_three_units_from_the_centre()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练");
        var ball = play.Get<ZhBallMovement>().Node;
        for (var i = 0; i < 40; i++)
        {
            var previous = ball.Position2D;
            play.Wait(0.5f);
            var current = ball.Position2D;
            Assert.InRange(current.Length(), 2.8f, 3.01f);
            // The cross product of both positions is positive for a counter-clockwise movement.
            Assert.True(previous.X * current.Y - previous.Y * current.X > 0);
        }
    }

    [Fact]
    public void The_countdown_turns_yellow_and_then_red_in_its_last_seconds()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练").Wait(49.5f);
        AssertColor(Theme.White, "11s");
        play.Wait(1);
        AssertColor(Theme.Yellow, "10s");
        play.Wait(1);
        AssertColor(Theme.Yellow, "9s");
        play.Wait(4);
        AssertColor(Theme.Red, "5s");

        void AssertColor(Color color, string text) => Assert.Equal(color, play.Get(text).Get<Label>()!.Tint);
    }
}
