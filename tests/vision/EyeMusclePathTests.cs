using Whale.Vision.EyeMusclePath;

namespace Whale.Tests.Vision;

public class EyeMusclePathTests
{
    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_reaches_each_point_on_time_at_any_frame_rate(int updateRate)
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<ZhBallMovement>().Node;
        var (straight, aslant) = (5.6f / 1.2f, 2.8f * MathF.Sqrt(2) / 1.2f);
        foreach (var (seconds, point) in new (float, Vector2)[]
            { (straight, new(2.8f, 0)), (aslant, new(0, -2.8f)), (straight, new(0, 2.8f)), (aslant, new(-2.8f, 0)) })
        {
            play.Wait(seconds);
            Assert.True(Vector2.Distance(point, ball.Position2D) < 0.15f, $"The ball is at {ball.Position2D} instead of {point}.");
        }
    }

    [Fact]
    public void The_ball_continues_after_a_rest_from_its_last_position()
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        Assert.Contains("训练时间：60秒", play.Texts);
        play.Wait(50.7f);
        Assert.Contains("训练时间：09秒", play.Texts);
        play.Wait(9.4f);
        Assert.Contains("距离下次训练：30秒", play.Texts);
        var ball = play.Get<ZhBallMovement>().Node;
        var position = ball.Position2D;
        play.Wait(30);
        Assert.True(Vector2.Distance(position, ball.Position2D) < 0.3f);
    }
}
