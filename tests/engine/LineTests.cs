namespace Whale.Tests.Engine;

public class LineTests
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Green = new(0, 1, 0);
    static readonly Color Blue = new(0, 0, 1);

    public static TheoryData<string, Vector2[]> Paths => new()
    {
        { "corner", [new(-200, -100), new(0, -100), new(0, 100)] },
        {
            "drawn corner",
            [
                .. Enumerable.Range(0, 50).Select(i => new Vector2(-200 + i * 4, 0)),
                .. Enumerable.Range(0, 50).Select(i => new Vector2(0, i * 4)),
            ]
        },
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
                var position = Vector2.Lerp(path[i - 1], path[i], fraction);
                // The two segments of a sharp corner always cover each other near its tip.
                var isNearSharpTip = name == "sharp" && position.X > 20;
                if (isNearSharpTip) continue;

                var brightness = screenshot[(int)(ScreenshotCenter.X + position.X), (int)(ScreenshotCenter.Y - position.Y)].R;
                var isEven = MathF.Abs(brightness - 0.5f) < 0.02f;
                Assert.True(isEven, $"The brightness of the line \"{name}\" is {brightness} at {position} instead of 0.5.");
            }
        }
    }

    [Fact]
    public void A_line_changes_width_and_colour_along_its_path_and_has_round_ends()
    {
        var line = new Line { Width = 20, EndWidth = 80, Colors = [Red, Green] };
        var screenshot = Show(line, new(-300, 0), new(300, 0));

        Assert.Equal(20, ThicknessAt(screenshot, ScreenshotCenter.X - 300), 3f);
        Assert.Equal(50, ThicknessAt(screenshot, ScreenshotCenter.X), 3f);
        Assert.Equal(0.5f, screenshot[ScreenshotCenter.X, ScreenshotCenter.Y].G, 0.02f);

        // The round end has a radius of 40. Close to its tip, only the middle of the line is left.
        const int tip = ScreenshotCenter.X + 300 + 40;
        const int nearTip = tip - 5;
        Assert.True(screenshot[nearTip, ScreenshotCenter.Y].G > 0.9f);
        Assert.Equal(Color.Black, screenshot[nearTip, ScreenshotCenter.Y + 30]);
    }

    /// <summary>
    /// Returns the thickness of a horizontal line in one column of the screenshot, in pixels. The line changes from red to green, so R + G
    /// is 1 in each of its pixels.
    /// </summary>
    static float ThicknessAt(Screenshot screenshot, int x) =>
        Enumerable.Range(0, screenshot.Height).Sum(y => screenshot[x, y].R + screenshot[x, y].G);

    [Fact]
    public void A_straight_line_shows_all_its_colours_and_reaches_its_farthest_point()
    {
        // The line turns back at its second point.
        var line = new Line { Width = 20, Colors = [Red, Green, Blue] };
        var screenshot = Show(line, new(-300, 0), new(400, 0), new(300, 0));

        // The line is 800 points long, so its middle is 400 points from its start.
        const int start = ScreenshotCenter.X - 300;
        Assert.Equal(1, screenshot[start + 400, ScreenshotCenter.Y].G, 0.02f);
        // The farthest point comes after 700 of the 800 points, so it is more blue than green.
        Assert.True(screenshot[ScreenshotCenter.X + 400, ScreenshotCenter.Y].B > 0.5f);
    }

    [Fact]
    public void A_texture_repeats_along_a_line_in_the_window()
    {
        var screenshot = ShowDrawable(CreateTexturedLine());
        AssertTextureRepeats(screenshot);
    }

    [Fact]
    public void A_texture_repeats_along_a_line_in_art()
    {
        var art = Art.Painted(800, 400, canvas =>
        {
            canvas.Translate(400, 200);
            CreateTexturedLine().Paint(canvas);
        });
        var screenshot = ShowDrawable(new Picture { Art = art, Size = new(800, 400) });
        AssertTextureRepeats(screenshot);
    }

    [Theory]
    [InlineData(1)] // A line with one colour is painted in another way than one with a gradient.
    [InlineData(2)]
    public void A_line_with_a_single_point_is_a_dot_in_art(int colorCount)
    {
        const int radius = 20;
        const int size = 100;
        var dot = new Line { Width = radius * 2, Colors = [.. Enumerable.Repeat(Red, colorCount)], Points = { Vector2.Zero } };
        var art = Art.Painted(size, size, canvas =>
        {
            canvas.Translate(size / 2, size / 2);
            dot.Paint(canvas);
        });
        var screenshot = ShowDrawable(new Picture { Art = art, Size = new(size) });
        Assert.Equal(Red, screenshot[ScreenshotCenter.X, ScreenshotCenter.Y]);
        Assert.Equal(Red, screenshot[ScreenshotCenter.X + radius - 3, ScreenshotCenter.Y]);
        Assert.Equal(Color.Black, screenshot[ScreenshotCenter.X + radius + 3, ScreenshotCenter.Y]);
    }

    static Line CreateTexturedLine()
    {
        // Each repetition is 200 points long and 100 points high. It is blue with a red corner at the top left.
        var texture = Art.Pixels(4, 2, (x, y) => x < 2 && y == 0 ? Red : Blue);
        return new Line
        {
            Width = 100,
            HasRoundEnds = false,
            Texture = texture,
            Colors = [new(1, 1, 0.5f)], // halves the blue
            Points = { new(-300, 0), new(0, 0), new(250, 0) },
        };
    }

    static void AssertTextureRepeats(Screenshot screenshot)
    {
        const int lineStart = ScreenshotCenter.X - 300;
        const int upperHalf = ScreenshotCenter.Y - 25;
        const int lowerHalf = ScreenshotCenter.Y + 25;
        var halfBlue = new Color(0, 0, 0.5f);
        AssertColor(Red, lineStart + 50, upperHalf);
        AssertColor(halfBlue, lineStart + 50, lowerHalf);
        AssertColor(halfBlue, lineStart + 150, upperHalf);
        AssertColor(Red, lineStart + 250, upperHalf);
        AssertColor(halfBlue, lineStart + 350, lowerHalf);

        // The points of the line are 550 points apart. But the line ends after its last complete repetition, at 400.
        AssertColor(Color.Black, lineStart + 500, ScreenshotCenter.Y);

        void AssertColor(Color expected, int x, int y)
        {
            Assert.Equal(expected.R, screenshot[x, y].R);
            Assert.Equal(expected.B, screenshot[x, y].B, 0.05f);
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

        // In half a second, the comet has moved by 3 units.
        const int pixelsPerUnit = 108;
        const int trailLength = 3 * pixelsPerUnit;
        const int nearComet = ScreenshotCenter.X + trailLength - 4;
        const int middleOfTrail = ScreenshotCenter.X + trailLength / 2;
        var screenshot = play.Screenshot();
        Assert.Equal(1, screenshot[nearComet, ScreenshotCenter.Y].R, 0.05f);
        Assert.Equal(0.5f, screenshot[middleOfTrail, ScreenshotCenter.Y].R, 0.1f);

        trail.IsEmitting = false;
        play.Wait(0.6f);
        Assert.Equal(Color.Black, play.Screenshot()[nearComet, ScreenshotCenter.Y]);
    }

    static Screenshot Show(Line line, params Vector2[] path)
    {
        line.Points.AddRange(path);
        return ShowDrawable(line);
    }

    static Screenshot ShowDrawable(Drawable drawable) => Play.Scene(root =>
    {
        root.Add(new Camera { Background = Color.Black });
        root.AddChild("Front").Add(new Canvas()).Node.AddChild("Thing").Add(drawable);
    }).Screenshot();
}
