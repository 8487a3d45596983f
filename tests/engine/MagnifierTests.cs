namespace Whale.Tests.Engine;

public class MagnifierTests
{
    static readonly Color Red = new(1, 0, 0);

    [Fact]
    public void A_magnifier_shows_an_enlarged_copy_of_another_node()
    {
        const float dotRadius = 10;
        var dotOffset = new Vector2(50, 0);
        var original = new Vector2(-400, 100);
        var copy = new Vector2(300, 0);
        var play = Play.Scene(root =>
        {
            var canvas = root.AddChild("Canvas").Add<Canvas>().Node;
            var node = canvas.AddChild("Thing").At(original.X, original.Y);
            // A line with a single point is a dot.
            var dot = new Line { Width = dotRadius * 2, Colors = [Red], Points = { Vector2.Zero } };
            node.AddChild("Dot").At(dotOffset.X, dotOffset.Y).Add(dot);
            var lens = canvas.AddChild("Lens").At(copy.X, copy.Y).Add(new Magnifier { Target = node });
            lens.Node.UniformScale = 3;
        });
        var screenshot = play.Screenshot();

        // In the copy, the dot's offset and its radius are three times as large.
        var enlargedDot = copy + dotOffset * 3;
        Assert.Equal(Red, ColorAt(original + dotOffset));
        Assert.Equal(Red, ColorAt(enlargedDot + new Vector2(dotRadius * 2.5f, 0)));
        Assert.NotEqual(Red, ColorAt(enlargedDot + new Vector2(dotRadius * 3.5f, 0)));

        Color ColorAt(Vector2 position) => screenshot[(int)(ScreenshotCenter.X + position.X), (int)(ScreenshotCenter.Y - position.Y)];
    }
}
