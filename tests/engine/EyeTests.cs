using Whale.Tests.Games;

namespace Whale.Tests.Engine;

/// <summary>
/// Tests that an object for one eye is invisible to the other eye when the player wears red and blue glasses. Through them, the left eye
/// sees only blue, and the right eye only red.
/// </summary>
public class EyeTests
{
    static readonly Color Background = Color.Hex("#305060");

    public static TheoryData<string, Func<Drawable>> Drawables => new()
    {
        { "picture", () => new Picture { Art = Art.Emoji("red-apple"), Size = new(300) } },
        { "label", () => new Label { Text = "左眼", FontSize = 150, Outline = Color.Black, OutlineWidth = 6 } },
        { "grating", () => new Grating { Size = new(300) } },
        { "line", () => new Line { Width = 60, Points = { new(-200, 0), new(200, 50) } } },
        { "burst", () => new Burst { Look = BurstLook.Puff, Size = new(400) } },
        { "shapes", () => new Shapes { Size = new(300) } },
        { "ball", () => new Model { Mesh = Mesh.Sphere.Scaled(300) } },
    };

    [Theory]
    [MemberData(nameof(Drawables))]
    public void An_object_for_one_eye_changes_only_that_eyes_colour_channel(string _, Func<Drawable> create)
    {
        var (minForLeft, maxForLeft) = ColorRangeOf(create(), Eye.Left);
        Assert.Equal(WithoutBlue(Background), WithoutBlue(minForLeft));
        Assert.Equal(WithoutBlue(Background), WithoutBlue(maxForLeft));

        var (minForRight, maxForRight) = ColorRangeOf(create(), Eye.Right);
        Assert.Equal(WithoutRed(Background), WithoutRed(minForRight));
        Assert.Equal(WithoutRed(Background), WithoutRed(maxForRight));
    }

    [Theory]
    [MemberData(nameof(Drawables))]
    public void An_object_for_one_eye_is_equally_bright_for_either_eye(string name, Func<Drawable> create)
    {
        var blue = ColorRangeOf(create(), Eye.Left).Max.B;
        var red = ColorRangeOf(create(), Eye.Right).Max.R;
        Assert.True(blue > 0.9f, $"The {name} is too dark for the left eye. Its highest blue is {blue}.");

        var luminanceForLeft = Contrast.LuminanceOf(new(0, 0, blue));
        var luminanceForRight = Contrast.LuminanceOf(new(red, 0, 0));
        Assert.Equal(luminanceForLeft, luminanceForRight, tolerance: 0.003f);
    }

    static Color WithoutBlue(Color color) => color with { B = 0 };
    static Color WithoutRed(Color color) => color with { R = 0 };

    /// <summary>Renders an object for one eye. Returns the lowest and the highest value of each colour channel.</summary>
    static (Color Min, Color Max) ColorRangeOf(Drawable drawable, Eye eye)
    {
        drawable.Eye = eye;
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Background });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Thing").Add(drawable);
        }).Screenshot();

        var min = Color.White;
        var max = Color.Black;
        // The area of the object and its surroundings.
        const int halfWidth = 300;
        const int halfHeight = 260;
        for (var y = ScreenshotCenter.Y - halfHeight; y < ScreenshotCenter.Y + halfHeight; y++)
        {
            for (var x = ScreenshotCenter.X - halfWidth; x < ScreenshotCenter.X + halfWidth; x++)
            {
                var pixel = screenshot[x, y];
                min = new(MathF.Min(min.R, pixel.R), MathF.Min(min.G, pixel.G), MathF.Min(min.B, pixel.B));
                max = new(MathF.Max(max.R, pixel.R), MathF.Max(max.G, pixel.G), MathF.Max(max.B, pixel.B));
            }
        }
        return (min, max);
    }

    [Fact]
    public void Overlapping_objects_for_different_eyes_are_both_fully_visible()
    {
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            var canvas = root.AddChild("Front").Add(new Canvas()).Node;
            canvas.AddChild("Left").Add(new Shapes { Size = new(400), Eye = Eye.Left });
            canvas.AddChild("Right").Add(new Shapes { Size = new(200), Eye = Eye.Right });
        }).Screenshot();

        var whereBothAre = screenshot[ScreenshotCenter.X, ScreenshotCenter.Y];
        var whereOnlyLeftIs = screenshot[ScreenshotCenter.X - 150, ScreenshotCenter.Y];
        Assert.Equal(Color.BalancedWhite.R, whereBothAre.R, tolerance: 0.003f);
        Assert.Equal(1, whereBothAre.B);
        Assert.Equal(new Color(0, 0, 1), whereOnlyLeftIs);
    }

    sealed class Shapes : Drawable
    {
        protected override void Draw(Painter painter)
        {
            painter.Shadow(Area, radius: 40, blur: 20, Color.Black);
            painter.RoundedRect(Area, radius: 40, Color.White);
            painter.RoundedOutline(Area, radius: 40, width: 10, Color.Black);
        }
    }
}
