namespace Whale.Tests.Engine;

public class LineTests
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Green = new(0, 1, 0);
    static readonly Color Blue = new(0, 0, 1);

    public static TheoryData<string, Vector2[]> Paths => new()
    {
        { "corner", [new(-200, -100), new(0, -100), new(0, 100)] },
        { "sharp", [new(-200, -100), new(100, 0), new(-200, 100)] },
        { "corner with many points", [.. PointsBetween(new(-200, 0), Vector2.Zero), .. PointsBetween(Vector2.Zero, new(0, 200))] },
        { "curve", Arc(radius: 150, degrees: 236) },
        // The line goes up, around a bend that is narrower than the line, and then to the left.
        { "narrow bend", [new(20, -200), .. Arc(radius: 20, degrees: 90), new(-200, 20)] },
    };

    /// <summary>Returns 50 points, as if the line had been drawn with a finger.</summary>
    static IEnumerable<Vector2> PointsBetween(Vector2 start, Vector2 end) =>
        Enumerable.Range(0, 50).Select(i => Vector2.Lerp(start, end, i / 50f));

    /// <summary>Returns points on a circle around (0, 0), from the right one counterclockwise.</summary>
    static Vector2[] Arc(float radius, float degrees)
    {
        const int pointCount = 60;
        var pointAngles = Enumerable.Range(0, pointCount).Select(i => degrees * i / (pointCount - 1));
        return [.. pointAngles.Select(angle => Angles.Direction(angle) * radius)];
    }

    /// <summary>
    /// Tests that the segments of a line meet exactly. A gap between them would look too dark, and an overlap too bright.
    /// </summary>
    [Theory]
    [MemberData(nameof(Paths))]
    public void A_transparent_line_is_evenly_bright_along_its_centre(string name, Vector2[] path)
    {
        var screenshot = Show(new Line { Width = 60, Tint = Color.White.WithAlpha(0.5f) }, path);
        foreach (var position in PositionsAlong(path))
        {
            // The two segments of a sharp corner always cover each other near its tip.
            var isNearSharpTip = name == "sharp" && position.X > 20;
            if (isNearSharpTip) continue;

            var brightness = screenshot[(int)(ScreenshotCenter.X + position.X), (int)(ScreenshotCenter.Y - position.Y)].R;
            var isEven = MathF.Abs(brightness - 0.5f) < 0.02f;
            Assert.True(isEven, $"The brightness of the line \"{name}\" is {brightness} at {position} instead of 0.5.");
        }
    }

    /// <summary>Returns 21 positions on each segment of a path.</summary>
    static IEnumerable<Vector2> PositionsAlong(Vector2[] path) =>
        from segment in path.Zip(path.Skip(1))
        from step in Enumerable.Range(0, 21)
        select Vector2.Lerp(segment.First, segment.Second, step / 20f);

    [Fact]
    public void A_line_changes_width_and_colour_along_its_path()
    {
        var line = new Line { Width = 20, EndWidth = 80, Colors = [Red, Green] };
        var screenshot = Show(line, new(-300, 0), new(300, 0));
        Assert.Equal(20, ThicknessAt(screenshot, ScreenshotCenter.X - 300), 3f);
        Assert.Equal(50, ThicknessAt(screenshot, ScreenshotCenter.X), 3f);

        var colorInMiddle = screenshot[ScreenshotCenter.X, ScreenshotCenter.Y];
        Assert.Equal(0.5f, colorInMiddle.R, 0.02f);
        Assert.Equal(0.5f, colorInMiddle.G, 0.02f);
    }

    /// <summary>
    /// Returns the thickness of a horizontal line in one column of the screenshot, in pixels. The line changes from red to green, so R + G
    /// is 1 in each of its pixels.
    /// </summary>
    static float ThicknessAt(Screenshot screenshot, int x) =>
        Enumerable.Range(0, screenshot.Height).Sum(y => screenshot[x, y].R + screenshot[x, y].G);

    [Fact]
    public void A_line_has_round_ends()
    {
        const int radius = 40;
        var screenshot = Show(new Line { Width = 2 * radius, Colors = [Green] }, new(-300, 0), new(300, 0));
        // Close to the tip of the round end, only the middle of the line is left.
        const int tip = ScreenshotCenter.X + 300 + radius;
        const int nearTip = tip - 5;
        Assert.True(screenshot[nearTip, ScreenshotCenter.Y].G > 0.9f);
        Assert.Equal(Color.Black, screenshot[nearTip, ScreenshotCenter.Y + 30]);
    }

    [Fact]
    public void A_straight_line_shows_all_its_colours_and_reaches_its_farthest_point()
    {
        // The line goes 700 points to the right, and then 100 points back. So it is 800 points long.
        var line = new Line { Width = 20, Colors = [Red, Green, Blue] };
        var screenshot = Show(line, new(-300, 0), new(400, 0), new(300, 0));
        const int start = ScreenshotCenter.X - 300;
        var colorAfterHalf = screenshot[start + 400, ScreenshotCenter.Y];
        Assert.Equal(1, colorAfterHalf.G, 0.02f);
        // Seven eighths of the line lie in front of its farthest point, so the point is more blue than green.
        var colorAtFarthestPoint = screenshot[start + 700, ScreenshotCenter.Y];
        Assert.True(colorAtFarthestPoint.B > 0.5f);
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

    /// <summary>
    /// Creates a line with a texture that repeats every 200 points. The texture is blue, and its upper left quarter is red. The colour of
    /// the line halves the blue.
    /// </summary>
    static Line CreateTexturedLine()
    {
        var texture = Art.Pixels(4, 2, (x, y) => x < 2 && y == 0 ? Red : Blue);
        return new Line
        {
            Width = 100,
            HasRoundEnds = false,
            Texture = texture,
            Colors = [new(1, 1, 0.5f)],
            Points = { new(-300, 0), new(0, 0), new(250, 0) },
        };
    }

    static void AssertTextureRepeats(Screenshot screenshot)
    {
        const int upperHalf = ScreenshotCenter.Y - 25;
        const int lowerHalf = ScreenshotCenter.Y + 25;
        var halfBlue = new Color(0, 0, 0.5f);
        AssertColor(Red, distance: 50, upperHalf);
        AssertColor(halfBlue, distance: 50, lowerHalf);
        AssertColor(halfBlue, distance: 150, upperHalf);
        AssertColor(Red, distance: 250, upperHalf);
        AssertColor(halfBlue, distance: 350, lowerHalf);

        // The last point of the line is at a distance of 550. But the line ends after its last complete repetition, at 400.
        AssertColor(Color.Black, distance: 500, upperHalf);

        // The distance is measured from the start of the line.
        void AssertColor(Color expected, int distance, int y)
        {
            var color = screenshot[ScreenshotCenter.X - 300 + distance, y];
            Assert.Equal(expected.R, color.R);
            Assert.Equal(expected.B, color.B, 0.05f);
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
        // In half a second, the comet moves by 3 units.
        for (var frame = 0; frame <= 30; frame++)
        {
            trail.Node.Position2D = new(frame * 0.1f, 0);
            play.Frames(1);
        }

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
