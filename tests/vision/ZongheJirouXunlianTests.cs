using Whale.Vision.ZongheJirouXunlian;

namespace Whale.Tests.Vision;

/// <summary>Tests the exercise in which the eyes follow a ball around a circle.</summary>
public class ZongheJirouXunlianTests
{
    [Fact]
    public void The_ball_starts_gently()
    {
        var play = MoveBallBetweenTwoPoints().Frames(1);
        var speed = Ball(play).Position.X * play.UpdateRate;
        Assert.Equal(0.534f, speed, tolerance: 0.006f); // The full speed is 2 units per second.
    }

    [Fact]
    public void The_ball_never_gets_too_fast()
    {
        var play = MoveBallBetweenTwoPoints().Frames(11); // until the ball has almost reached its highest speed
        var startX = Ball(play).Position.X;
        play.Wait(0.5f);
        var distance = Ball(play).Position.X - startX;
        var speed = distance / 0.5f;
        // The full speed is 2 units per second. At 60 frames per second, the smoothing keeps the ball a little below it.
        Assert.Equal(1.83f, speed, tolerance: 0.02f);
    }

    [Fact]
    public void The_ball_turns_back_shortly_before_it_reaches_a_point()
    {
        var play = MoveBallBetweenTwoPoints().Frames(64); // until the ball turns back
        Assert.Equal(1.9f, Ball(play).Position.X, tolerance: 0.03f);
        play.Wait(1.2f);
        Assert.InRange(Ball(play).Position.X, 0, 1);
    }

    /// <summary>Starts a ball that moves from x = 0 to x = 2 and back.</summary>
    static Play MoveBallBetweenTwoPoints()
    {
        Vector2[] pathPoints = [new(0, 0), new(2, 0)];
        var play = Play.Scene(root => root.AddChild("Ball").Add(new ZhBallMovement { pathPoints = pathPoints }));
        play.Get<ZhBallMovement>().StartMovement();
        return play;
    }

    static Node Ball(Play play) => play.Get<ZhBallMovement>().Node;

    [Fact]
    public void The_ball_circles_counter_clockwise_three_units_from_the_centre()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练");
        for (var i = 0; i < 40; i++)
        {
            var previous = Ball(play).Position2D;
            play.Wait(0.5f);
            var current = Ball(play).Position2D;
            Assert.InRange(current.Length(), 2.8f, 3.01f);

            // The cross product of two positions is positive if the second one is further counter-clockwise.
            var crossProduct = previous.X * current.Y - previous.Y * current.X;
            Assert.True(crossProduct > 0, $"The ball moves clockwise from {previous} to {current}.");
        }
    }

    [Fact]
    public void The_countdown_turns_yellow_and_then_red_in_its_last_seconds()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练");
        play.Wait(49.5f); // The training lasts for 60 s.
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
