using Whale.Vision.PursuitSquare;

namespace Whale.Tests.Vision;

public class PursuitSquareTests
{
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

        // The square measures 200 x 100 points, and the path is 30 points outside of its edges.
        AssertPoint(-130, 80, index: 0);
        AssertPoint(-117, 80, index: 1);
        AssertPoint(130, 80, index: PointsPerEdge);
        AssertPoint(130, 72, index: PointsPerEdge + 1);
        AssertPoint(130, -80, index: 2 * PointsPerEdge);
        AssertPoint(-130, -80, index: 3 * PointsPerEdge);

        void AssertPoint(float x, float y, int index)
        {
            Assert.Equal(x, points[index].X, tolerance: 0.001f);
            Assert.Equal(y, points[index].Y, tolerance: 0.001f);
        }
    }

    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_keeps_its_speed_at_any_frame_rate(int updateRate)
    {
        const float speed = 100;
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<YaDotMovement>();
        var start = ball.Node.LocalPosition2D;

        // After two edges, the ball is in the opposite corner.
        var offset = ball.PathPoints[2 * PointsPerEdge] - ball.PathPoints[0];
        var distance = MathF.Abs(offset.X) + MathF.Abs(offset.Y); // along the two edges
        play.Wait(distance / speed);
        var expected = start + offset;
        var position = ball.Node.LocalPosition2D;
        Assert.True(Vector2.Distance(expected, position) < 4, $"The ball is at {position} instead of {expected}.");
    }

    [Fact]
    public void Trainings_and_rests_alternate_once_the_child_has_started()
    {
        var play = Play.Open(new PursuitSquareScene()).Wait(70);
        Assert.Contains("小球绕方块", play.Texts);
        Assert.DoesNotContain("01:00", play.Texts);

        play.Tap("开始训练").Wait(1);
        Assert.Contains("00:58", play.Texts); // The tap took a moment as well, so 58.9 s are left. The clock rounds them down.

        play.Wait(59);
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
    public void Going_back_at_the_beginning_of_a_rest_shows_only_the_start_page()
    {
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练");
        var game = play.Get<YaGameManager>();
        play.Until(() => game.IsResting);
        play.Wait(0.2f); // The training page is still fading out.
        play.Tap(Key.Escape).Wait(1);
        Assert.False(game.gamePanel.IsActive);
        Assert.False(game.restPanel.IsActive);
        Assert.Contains("小球绕方块", play.Texts);
    }

    [Fact]
    public void A_pause_or_another_window_stops_the_training_and_going_back_ends_it()
    {
        var play = Play.Open(new PursuitSquareScene()).Tap("开始训练").Wait(10);
        var controller = play.Get<YaUIController>();
        play.Tap(controller.pauseButton).Wait(5);
        Assert.Contains("00:49", play.Texts);

        play.Tap(controller.pauseButton).Wait(1);
        play.World.ReportFocus(false);
        play.Wait(5);
        Assert.Contains("00:48", play.Texts);
        play.World.ReportFocus(true);
        play.Wait(1);
        Assert.Contains("00:47", play.Texts);

        play.Tap(controller.pauseButton).Tap(controller.returnButton).Wait(1);
        play.Tap("开始训练").Wait(1);
        Assert.Contains("00:58", play.Texts);
    }
}
