using Whale.Vision.EyeMusclePath;

namespace Whale.Tests.Vision;

/// <summary>Tests the exercise in which the eyes follow a ball between four points.</summary>
public class EyeMusclePathTests
{
    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_reaches_each_point_on_time_at_any_frame_rate(int updateRate)
    {
        const float unitsPerSecond = 1.2f;
        var left = new Vector2(-2.8f, 0);
        var right = new Vector2(2.8f, 0);
        var bottom = new Vector2(0, -2.8f);
        var top = new Vector2(0, 2.8f);

        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<ZhBallMovement>().Node;
        var previousPoint = left;
        foreach (var point in new[] { right, bottom, top, left })
        {
            var distance = Vector2.Distance(previousPoint, point);
            play.Wait(distance / unitsPerSecond);
            Assert.True(Vector2.Distance(point, ball.Position2D) < 0.15f, $"The ball is at {ball.Position2D} instead of {point}.");
            previousPoint = point;
        }
    }

    [Fact]
    public void The_countdowns_show_the_nearest_whole_second()
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        Assert.Contains("训练时间：60秒", play.Texts);
        play.Wait(50.7f); // 9.3 s of the training are left.
        Assert.Contains("训练时间：09秒", play.Texts);
        play.Wait(9.4f); // 29.9 s of the rest are left.
        Assert.Contains("距离下次训练：30秒", play.Texts);
    }

    [Fact]
    public void The_ball_continues_after_a_rest_from_its_last_position()
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        var ball = play.Get<ZhBallMovement>().Node;
        play.Wait(60.1f); // A rest has just begun.
        var restPosition = ball.Position2D;
        play.Wait(30); // The next training has just begun, so the ball is still close to this position.
        Assert.True(Vector2.Distance(restPosition, ball.Position2D) < 0.3f);
    }
}
