using Whale.Vision.ZongheJirouXunlian;

namespace Whale.Tests.Vision;

public class ZongheJirouXunlianTests
{
    [Fact]
    public void The_ball_starts_gently_and_never_gets_too_fast()
    {
        var play = Play.Scene(root => root.AddChild("Ball").Add(new ZhBallMovement { pathPoints = [new(0, 0), new(2, 0)] }));
        var ball = play.Get<ZhBallMovement>();
        ball.StartMovement();
        play.Frames(1);
        Assert.Equal(0.0089f, ball.Node.Position.X, 0.0001f);
        play.Frames(10);
        var before = ball.Node.Position.X;
        play.Wait(0.5f);
        Assert.Equal(1.83f, (ball.Node.Position.X - before) * 2, 0.02f);
        play.Frames(64 - 41);
        Assert.Equal(1.9f, ball.Node.Position.X, 0.03f);
        play.Wait(1.2f);
        Assert.InRange(ball.Node.Position.X, 0, 1);
    }

    [Fact]
    public void The_ball_circles_counter_clockwise_three_units_from_the_centre()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练");
        var ball = play.Get<ZhBallMovement>().Node;
        foreach (var _ in Enumerable.Range(0, 40))
        {
            var before = ball.Position2D;
            play.Wait(0.5f);
            Assert.InRange(ball.Position2D.Length(), 2.8f, 3.01f);
            Assert.True(before.X * ball.Position2D.Y - before.Y * ball.Position2D.X > 0);
        }
    }

    [Fact]
    public void The_countdown_turns_yellow_and_then_red_in_its_last_seconds()
    {
        var play = Play.Open(new ZongheJirouXunlianScene()).Tap("开始训练").Wait(48.5f);
        foreach (var (text, color) in new[] { ("11s", Theme.White), ("10s", Theme.Yellow), ("9s", Theme.Yellow) })
        {
            play.Wait(1);
            Assert.Equal(color, play.Get(text).Get<Label>()!.Tint);
        }
        play.Wait(4);
        Assert.Equal(Theme.Red, play.Get("5s").Get<Label>()!.Tint);
    }
}
