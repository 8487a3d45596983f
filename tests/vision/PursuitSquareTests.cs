using Whale.Vision.PursuitSquare;

namespace Whale.Tests.Vision;

public class PursuitSquareTests
{
    [Fact]
    public void The_path_runs_clockwise_outside_the_square()
    {
        var play = Play.Scene(_ => Layer().AddElement(Drawing(new RoundedPanel(), 1, 1)).Node.Add(
            new YaDotMovement { squareTransform = Drawing(new RoundedPanel(), 200, 100).Node.Get<Box>()! }));
        var points = play.Get<YaDotMovement>().PathPoints;
        Assert.Equal(80, points.Length);
        Assert.Equal(
            [new(-130, 80), new(-117, 80), new(130, 80), new(130, 72), new(130, -80), new(-130, -80)],
            new[] { 0, 1, 20, 21, 40, 60 }.Select(i => new Vector2(MathF.Round(points[i].X, 3), MathF.Round(points[i].Y, 3))));
    }

    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_keeps_its_speed_at_any_frame_rate(int updateRate)
    {
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<YaDotMovement>();
        var begin = ball.Node.LocalPosition2D;
        var half = ball.PathPoints[40] - ball.PathPoints[0];
        play.Wait((half.X - half.Y) / 100);
        Assert.True(Vector2.Distance(begin + half, ball.Node.LocalPosition2D) < 4, $"The ball is at {ball.Node.LocalPosition2D} instead of {begin + half}.");
    }

    [Fact]
    public void Trainings_and_rests_alternate_once_the_child_has_started()
    {
        var play = Play.Open(new PursuitSquareScene()).Wait(70);
        Assert.Contains("小球绕方块", play.Texts);
        Assert.DoesNotContain("01:00", play.Texts);

        play.Tap("开始训练").Wait(1);
        Assert.Contains("00:58", play.Texts);
        var ball = play.Get<YaDotMovement>().Node;
        play.Wait(59);
        var position = ball.LocalPosition2D;
        Assert.Contains("10", play.Texts);
        play.Wait(9);
        Assert.Contains("1", play.Texts);
        Assert.Equal(position, ball.LocalPosition2D);
        play.Wait(1.5f);
        Assert.Contains("00:59", play.Texts);
        Assert.NotEqual(position, ball.LocalPosition2D);
    }

    [Fact]
    public void A_pause_or_another_window_stops_the_training_and_going_back_ends_it()
    {
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练").Wait(10);
        var controller = play.Get<YaUIController>();
        play.Tap(controller.pauseButton!).Wait(5);
        Assert.Contains("00:49", play.Texts);
        play.Tap(controller.pauseButton!).Wait(1);
        play.World.Focus(false);
        play.Wait(5);
        Assert.Contains("00:48", play.Texts);
        play.World.Focus(true);
        play.Wait(1);
        Assert.Contains("00:47", play.Texts);

        play.Tap(controller.pauseButton!).Tap(controller.returnButton!).Wait(1).Tap("开始训练").Wait(1);
        Assert.Contains("00:58", play.Texts);
    }
}
