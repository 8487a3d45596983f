namespace Whale.Tests.Engine;

public class LineTests
{
    static readonly Color Half = new(0.5f, 0.5f, 0.5f);

    public static TheoryData<string, Vector2[]> Paths => new()
    {
        { "corner", [new(-200, -100), new(0, -100), new(0, 100)] },
        { "drawn corner", [.. Enumerable.Range(0, 50).Select(i => new Vector2(-200 + i * 4, 0)), .. Enumerable.Range(0, 50).Select(i => new Vector2(0, i * 4))] },
        { "sharp", [new(-200, -100), new(100, 0), new(-200, 100)] },
        { "curve", [.. Enumerable.Range(0, 60).Select(i => Angles.Direction(i * 4) * 150)] },
        { "narrow bend", [new(20, -200), .. Enumerable.Range(0, 30).Select(i => Angles.Direction(i * 3) * 20), new(-200, 20)] },
    };

    /// <summary>
    /// Tests that the segments of a line meet exactly. A gap between them would look too dark, and an overlap too bright.
    /// </summary>
    [Theory]
    [MemberData(nameof(Paths))]
    public void A_transparent_line_is_evenly_bright_along_its_centre(string name, Vector2[] path)
    {
        var screenshot = Show(new Line { Width = 60, Tint = Color.White.WithAlpha(0.5f) }, path);
        for (var i = 1; i < path.Length; i++)
        {
            for (var fraction = 0f; fraction <= 1; fraction += 0.05f)
            {
                var at = Vector2.Lerp(path[i - 1], path[i], fraction);
                if (name == "sharp" && at.X > 20) continue; // The line overlaps itself there.
                var seen = screenshot[(int)(1200 + at.X), (int)(540 - at.Y)];
                Assert.True(MathF.Abs(seen.R - Half.R) < 0.02f, $"The line \"{name}\" is {seen} at {at} instead of {Half}.");
            }
        }
    }

    [Fact]
    public void A_line_changes_width_and_colour_along_its_path_and_has_round_ends()
    {
        var screenshot = Show(new Line { Width = 20, EndWidth = 80, Colors = [new(1, 0, 0), new(0, 1, 0)] }, new(-300, 0), new(300, 0));

        Assert.Equal(20, Height(screenshot, 900), 3f);
        Assert.Equal(50, Height(screenshot, 1200), 3f);
        Assert.Equal(0.5f, screenshot[1200, 540].G, 0.02f);
        Assert.True(screenshot[1535, 540].G > 0.9f);
        Assert.Equal(Color.Black, screenshot[1535, 540 + 30]);
    }

    [Fact]
    public void A_straight_line_shows_all_its_colours_and_reaches_its_farthest_point()
    {
        var screenshot = Show(new Line { Width = 20, Colors = [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1)] }, new(-300, 0), new(400, 0), new(300, 0));
        Assert.Equal(1, screenshot[1300, 540].G, 0.02f);
        Assert.True(screenshot[1200 + 400, 540].B > 0.5f);
    }

    [Fact]
    public void A_texture_repeats_along_a_line_in_the_window_and_in_art()
    {
        var corner = Art.Pixels(4, 2, (x, y) => x < 2 && y == 0 ? new(1, 0, 0) : new(0, 0, 1));
        Line Pattern() => new() { Width = 100, IsRound = false, Texture = corner, Colors = [new(1, 1, 0.5f)] };
        AssertRepeated(Show(Pattern(), new(-300, 0), new(0, 0), new(250, 0)));

        var painted = Art.Draw(800, 400, canvas =>
        {
            var line = Pattern();
            line.Points.AddRange([new(-300, 0), new(0, 0), new(250, 0)]);
            canvas.Translate(400, 200);
            line.Paint(canvas);
        });
        AssertRepeated(See(new Picture { Art = painted, Size = new(800, 400) }));

        static void AssertRepeated(Screenshot screenshot)
        {
            foreach (var (x, y, isRed) in new[] { (950, 515, true), (950, 565, false), (1050, 515, false), (1150, 515, true), (1250, 565, false) })
                Assert.Equal((isRed ? 1 : 0, isRed ? 0 : 0.5f), (screenshot[x, y].R, MathF.Round(screenshot[x, y].B, 1)));
            Assert.Equal(Color.Black, screenshot[1400, 540]);
        }
    }

    [Fact]
    public void A_trail_follows_its_node_and_fades()
    {
        var trail = new Trail { Width = 1, Seconds = 0.5f };
        var play = Play.Scene(root =>
        {
            root.Add(new Camera { Background = Color.Black });
            root.AddChild("Comet").Add(trail);
        });
        for (var i = 0; i <= 30; i++)
        {
            trail.Node.Position2D = new(i * 0.1f, 0);
            play.Frames(1);
        }
        var screenshot = play.Screenshot();
        Assert.Equal(1, screenshot[1200 + 320, 540].R, 0.05f);
        Assert.Equal(0.5f, screenshot[1200 + 162, 540].R, 0.1f);

        trail.IsEmitting = false;
        Assert.Equal(Color.Black, play.Wait(0.6f).Screenshot()[1200 + 320, 540]);
    }

    static Screenshot Show(Line line, params Vector2[] path)
    {
        line.Points.AddRange(path);
        return See(line);
    }

    static Screenshot See(Drawable drawable) => Play.Scene(root =>
    {
        root.Add(new Camera { Background = Color.Black });
        root.AddChild("Front").Add(new Canvas()).Node.AddChild("Thing").Add(drawable);
    }).Screenshot();

    /// <summary>
    /// Returns the thickness of a horizontal line in one column of the screenshot, in pixels. The line changes from red to green, so R + G
    /// is 1 in each of its pixels.
    /// </summary>
    static float Height(Screenshot screenshot, int x) => Enumerable.Range(0, screenshot.Height).Sum(y => screenshot[x, y].R + screenshot[x, y].G);
}
