using Whale.Vision.EyeMusclePath;

namespace Whale.Tests.Vision;

public class EyeMusclePathTests
{
    /// <summary>Speed of the ball in units per second.</summary>
    const float Speed = 1.2f;

    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_reaches_each_point_on_time_at_any_frame_rate(int updateRate)
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<ZhBallMovement>().Node;
        var straightDistance = 5.6f;
        var diagonalDistance = 2.8f * MathF.Sqrt(2);
        // The ball starts at (-2.8, 0).
        AssertReaches(new(2.8f, 0), straightDistance);
        AssertReaches(new(0, -2.8f), diagonalDistance);
        AssertReaches(new(0, 2.8f), straightDistance);
        AssertReaches(new(-2.8f, 0), diagonalDistance);

        void AssertReaches(Vector2 point, float distance)
        {
            play.Wait(distance / Speed);
            Assert.True(Vector2.Distance(point, ball.Position2D) < 0.15f, $"The ball is at {ball.Position2D} instead of {point}.");
        }
    }

    [Fact]
    public void The_ball_continues_after_a_rest_from_its_last_position()
    {
        var play = Play.Open(new EyeMusclePathScene()).Tap("开始训练");
        Assert.Contains("训练时间：60秒", play.Texts);
        // The countdowns show the nearest whole second. Here, 9.3 s are left of the training, and further down 29.9 s of the rest.
        play.Wait(50.7f);
        Assert.Contains("训练时间：09秒", play.Texts);
        play.Wait(9.4f);
        Assert.Contains("距离下次训练：30秒", play.Texts);

        var ball = play.Get<ZhBallMovement>().Node;
        var restPosition = ball.Position2D;
        play.Wait(30); // The next training has just begun, so the ball is still close to this position.
        Assert.True(Vector2.Distance(restPosition, ball.Position2D) < 0.3f);
    }
}
