using Whale.Vision.PursuitSquare;

namespace Whale.Tests.Vision;

/// <summary>
/// Tests the exercise in which the eyes follow a ball around a square. A minute of training alternates with ten seconds of rest. The clock
/// shows how much of the minute is left, rounded down. So it shows 00:49 when a little more than ten seconds have passed.
/// </summary>
public class PursuitSquareTests
{
    const string FirstPageTitle = "小球绕方块"; // "the ball circles the square"

    const int PointsPerEdge = 20;

    [Fact]
    public void The_path_runs_clockwise_outside_the_square()
    {
        var play = Play.Scene(_ =>
        {
            var ball = Layer().AddElement(Drawing(new RoundedPanel(), 1, 1));
            var square = Drawing(new RoundedPanel(), 200, 100); // Only its size matters for the path.
            ball.Node.Add(new YaDotMovement { squareTransform = square.Node.Get<Box>()! });
        });
        var points = play.Get<YaDotMovement>().PathPoints;
        Assert.Equal(4 * PointsPerEdge, points.Length);

        // The edges of the square are at x = ±100 and y = ±50. The path is 30 points outside of them.
        const float right = 130;
        const float top = 80;
        AssertPoint(-right, top, points[0]);
        AssertPoint(right, top, points[PointsPerEdge]);
        AssertPoint(right, -top, points[2 * PointsPerEdge]);
        AssertPoint(-right, -top, points[3 * PointsPerEdge]);

        // The second point of the upper and of the right edge. The path is 260 points wide and 160 points high.
        AssertPoint(-right + 260f / PointsPerEdge, top, points[1]);
        AssertPoint(right, top - 160f / PointsPerEdge, points[PointsPerEdge + 1]);
    }

    static void AssertPoint(float x, float y, Vector2 point)
    {
        Assert.Equal(x, point.X, tolerance: 0.001f);
        Assert.Equal(y, point.Y, tolerance: 0.001f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_keeps_its_speed_at_any_frame_rate(int updateRate)
    {
        const float pointsPerSecond = 100;
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<YaDotMovement>();
        var start = ball.Node.LocalPosition2D;

        // The ball moves along two edges to the opposite corner.
        var startToCorner = ball.PathPoints[2 * PointsPerEdge] - ball.PathPoints[0];
        var distance = MathF.Abs(startToCorner.X) + MathF.Abs(startToCorner.Y);
        play.Wait(distance / pointsPerSecond);

        var expected = start + startToCorner;
        var position = ball.Node.LocalPosition2D;
        Assert.True(Vector2.Distance(expected, position) < 4, $"The ball is at {position} instead of {expected}.");
    }

    [Fact]
    public void The_first_page_waits_for_the_child()
    {
        const float secondsOfTrainingAndRest = 60 + 10;
        var play = Play.Open(new PursuitSquareScene()).Wait(secondsOfTrainingAndRest);
        Assert.Contains(FirstPageTitle, play.Texts);
        // If the training had begun by itself, its second minute would begin now.
        Assert.DoesNotContain("01:00", play.Texts);
    }

    [Fact]
    public void The_ball_stands_still_during_a_rest()
    {
        var play = Begin().Wait(60.1f);
        var ball = play.Get<YaDotMovement>().Node;
        var restPosition = ball.LocalPosition2D;
        Assert.Contains("10", play.Texts); // the seconds of rest that are left
        play.Wait(9);
        Assert.Contains("1", play.Texts);
        Assert.Equal(restPosition, ball.LocalPosition2D);

        play.Wait(1.5f);
        Assert.Contains("00:59", play.Texts);
        Assert.NotEqual(restPosition, ball.LocalPosition2D);
    }

    [Fact]
    public void Going_back_at_the_beginning_of_a_rest_shows_only_the_first_page()
    {
        var play = Begin();
        var game = play.Get<YaGameManager>();
        play.Until(() => game.IsResting).Wait(0.2f); // The training page is still fading out.
        play.Tap(Key.Escape).Wait(1);
        Assert.False(game.gamePanel.IsActive);
        Assert.False(game.restPanel.IsActive);
        Assert.Contains(FirstPageTitle, play.Texts);
    }

    [Fact]
    public void The_pause_button_stops_the_training()
    {
        var play = Begin().Wait(10);
        var pauseButton = play.Get<YaUIController>().pauseButton;
        play.Tap(pauseButton).Wait(5);
        Assert.Contains("00:49", play.Texts);
        play.Tap(pauseButton).Wait(1);
        Assert.Contains("00:48", play.Texts);
    }

    [Fact]
    public void Another_window_in_front_stops_the_training()
    {
        var play = Begin().Wait(10);
        play.World.ReportFocus(false);
        play.Wait(5);
        Assert.Contains("00:49", play.Texts);
        play.World.ReportFocus(true);
        play.Wait(1);
        Assert.Contains("00:48", play.Texts);
    }

    [Fact]
    public void A_training_begins_again_after_the_child_has_left_it_during_a_pause()
    {
        var play = Begin().Wait(10);
        var controller = play.Get<YaUIController>();
        play.Tap(controller.pauseButton).Tap(controller.returnButton).Wait(1);
        play.Tap("开始训练").Wait(1);
        Assert.Contains("00:58", play.Texts);
    }

    static Play Begin() => Play.Open(new PursuitSquareScene()).Tap("开始训练");
}
