namespace Whale.Tests.Engine;

public class PainterTests
{
    [Theory]
    [InlineData(100)]
    [InlineData(900)]
    public void A_circle_is_round_at_any_size(float diameter)
    {
        var screenshot = Play.Open(new DiscScene(diameter)).Screenshot();

        // On its diagonals, the circle is equally far from the centre in x and in y.
        var offset = diameter / 2 * MathF.Sqrt(0.5f);
        foreach (var direction in new Vector2[] { new(1, 1), new(1, -1), new(-1, 1), new(-1, -1) })
        {
            Assert.Equal(Color.White, ColorAt(direction * (offset - 4)));
            Assert.NotEqual(Color.White, ColorAt(direction * (offset + 4)));
        }

        Color ColorAt(Vector2 fromCenter) =>
            screenshot[(int)(screenshot.Width / 2 + fromCenter.X), (int)(screenshot.Height / 2 + fromCenter.Y)];
    }

    [Fact]
    public void A_blur_changes_only_what_was_drawn_before_it()
    {
        var play = Play.Scene(root =>
        {
            root.Add(new Canvas());
            root.AddChild("Left half").At(-600, 0).Add(new WhiteArea { Size = new(1200, 1080) });
            root.AddChild("Blur").Add(new Blur { Tint = new(1, 0.5f, 1), Halvings = 1, Spreads = [2, 3] });
            root.AddChild("Sign").Add(new WhiteArea { Size = new(100, 100) });
        });

        // The second frame reuses what the first one has set up.
        for (var frame = 0; frame < 2; frame++)
        {
            var screenshot = play.Screenshot();
            // The tint of the blur halves the green of the white half.
            var insideLeftHalf = screenshot[300, 200];
            Assert.Equal(0.5f, insideLeftHalf.G, 0.01f);
            // Near its edge, the blur mixes this half with the darker one beside it.
            var softEdgeOfLeftHalf = screenshot[ScreenshotCenter.X - 4, 200];
            Assert.InRange(softEdgeOfLeftHalf.G, 0.3f, 0.48f);

            // The sign is exact up to its edge, which is 50 points from its centre.
            var insideSign = screenshot[ScreenshotCenter.X + 49, ScreenshotCenter.Y];
            var besideSign = screenshot[ScreenshotCenter.X + 51, ScreenshotCenter.Y];
            Assert.Equal(1, insideSign.G);
            Assert.True(besideSign.G < 0.5f);
        }
    }

    [Fact]
    public void A_frozen_blur_shows_the_same_picture_even_if_what_is_behind_it_has_changed()
    {
        var wall = new WhiteArea { Size = new(4000, 4000) };
        var blur = new Blur();
        var play = Play.Scene(root =>
        {
            root.Add(new Canvas());
            root.AddChild("Wall").Add(wall);
            root.AddChild("Blur").Add(blur);
        });
        Assert.Equal(Color.White, play.Screenshot()[300, 200]);

        wall.Tint = Color.Black;
        blur.IsFrozen = true;
        Assert.Equal(Color.White, play.Screenshot()[300, 200]);

        blur.IsFrozen = false;
        Assert.Equal(Color.Black, play.Screenshot()[300, 200]);
    }

    sealed class WhiteArea : Drawable
    {
        protected override void Draw(Painter painter) => painter.Fill(Area, Color.White);
    }

    sealed class DiscScene(float diameter) : GameScene
    {
        protected override void Build()
        {
            var disc = new RoundedPanel { Radius = diameter / 2 };
            Drawing(disc, width: diameter, height: diameter); // adds it to the scene
        }
    }
}
