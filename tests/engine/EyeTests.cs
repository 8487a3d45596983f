namespace Whale.Tests.Engine;

/// <summary>Tests that an object for one eye is invisible to the other eye when the player wears red and blue glasses.</summary>
public class EyeTests
{
    static readonly Color Ground = Color.Hex("#305060");

    public static TheoryData<string, Func<Drawable>> Things => new()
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
    [MemberData(nameof(Things))]
    public void An_object_for_one_eye_changes_only_that_eyes_colour_channel(string name, Func<Drawable> make)
    {
        var (left, right) = (Show(make(), Eye.Left), Show(make(), Eye.Right));
        Assert.Equal((Ground.R, Ground.G), (left.Least.R, left.Least.G));
        Assert.Equal((Ground.R, Ground.G), (left.Most.R, left.Most.G));
        Assert.Equal((Ground.G, Ground.B), (right.Least.G, right.Least.B));
        Assert.Equal((Ground.G, Ground.B), (right.Most.G, right.Most.B));
        Assert.True(left.Most.B > 0.9f && right.Most.R > 0.9f, $"The {name} is too dark. Its brightest colour is {left.Most} for the left eye and {right.Most} for the right eye.");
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

        Assert.Equal(new Color(1, 0, 1), screenshot[1200, 540]);
        Assert.Equal(new Color(0, 0, 1), screenshot[1050, 540]);
    }

    /// <summary>Renders an object for one eye. Returns the lowest and the highest value of each colour channel.</summary>
    static (Color Least, Color Most) Show(Drawable drawable, Eye eye)
    {
        drawable.Eye = eye;
        var screenshot = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Ground });
            root.AddChild("Front").Add(new Canvas()).Node.AddChild("Thing").Add(drawable);
        }).Screenshot();
        var (least, most) = (Color.White, Color.Black);
        for (var y = 300; y < 800; y++)
        {
            for (var x = 900; x < 1500; x++)
            {
                var seen = screenshot[x, y];
                least = new(MathF.Min(least.R, seen.R), MathF.Min(least.G, seen.G), MathF.Min(least.B, seen.B));
                most = new(MathF.Max(most.R, seen.R), MathF.Max(most.G, seen.G), MathF.Max(most.B, seen.B));
            }
        }
        return (least, most);
    }

    sealed class Shapes : Drawable
    {
        protected override void Draw(Painter painter)
        {
            painter.Shadow(Area, 40, 20, Color.Black);
            painter.RoundedRect(Area, 40, Color.White);
            painter.RoundedOutline(Area, 40, 10, Color.Black);
        }
    }
}
