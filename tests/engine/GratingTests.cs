namespace Whale.Tests.Engine;

public class GratingTests
{
    // The two colours of the exercises' coloured gratings.
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Yellow = new(1, 235 / 255f, 4 / 255f);

    /// <summary>Patterns and motions, with the width of a stripe in screen points and the time in seconds.</summary>
    public static TheoryData<GratingPattern, GratingMotion, float, float> Gratings => new()
    {
        { GratingPattern.Plain, GratingMotion.Still, 50, 0 },
        { GratingPattern.Plain, GratingMotion.Blink, 50, 0.4f },
        { GratingPattern.Plain, GratingMotion.Blink, 50, 0.6f },
        { GratingPattern.Stripes, GratingMotion.Still, 30, 0 },
        { GratingPattern.Stripes, GratingMotion.Slide, 80, 0.3f },
        { GratingPattern.Stripes, GratingMotion.Turn, 50, 0.5f },
        { GratingPattern.Checks, GratingMotion.SlideDiagonally, 50, 0.7f },
        { GratingPattern.Checks, GratingMotion.Turn, 30, 0.5f },
        { GratingPattern.Diamonds, GratingMotion.Turn, 80, 1 },
        { GratingPattern.Dots, GratingMotion.Blink, 80, 0.7f },
        { GratingPattern.Squares, GratingMotion.Slide, 60, 0.25f },
        { GratingPattern.Rays, GratingMotion.Turn, 50, 0.05f },
        { GratingPattern.Circles, GratingMotion.Still, 80, 0 },
    };

    [Theory]
    [MemberData(nameof(Gratings))]
    public void Each_pixel_of_a_grating_has_its_patterns_colour(GratingPattern pattern, GratingMotion motion, float stripeWidth, float time)
    {
        Grating grating = null!;
        var play = Play.Scene(root =>
        {
            // The size of the screen is known only once there is a world.
            grating = new Grating
            {
                Pattern = pattern,
                Motion = motion,
                First = Red,
                Second = Yellow,
                StripeWidth = stripeWidth,
                MotionTime = time,
                Size = Screen.Size,
            };
            var canvas = root.AddChild("Canvas").Add(new Canvas()).Node;
            canvas.AddChild("Grating").Add(grating);
        });
        var screenshot = play.Screenshot();

        var wrongPixels = new List<string>();
        const int rowStep = 3; // saves time
        for (var y = 0; y < screenshot.Height; y += rowStep)
        {
            for (var x = 0; x < screenshot.Width; x++)
            {
                var pixelCenter = new Vector2(x + 0.5f, y + 0.5f);
                var fromCenter = new Vector2(pixelCenter.X - screenshot.Width / 2f, screenshot.Height / 2f - pixelCenter.Y);
                var expected = ExpectedColor(grating, fromCenter);
                if (expected != null && screenshot[x, y] != expected) wrongPixels.Add($"({x}, {y}) is {screenshot[x, y]}");
            }
        }
        Assert.True(wrongPixels.Count == 0, $"{wrongPixels.Count} pixels have the wrong colour: {string.Join(", ", wrongPixels.Take(5))}");
    }

    /// <summary>Returns the colour of a grating at a position, or null if the position is too close to an edge to be sure.</summary>
    static Color? ExpectedColor(Grating grating, Vector2 position)
    {
        var rule = GratingRules.Of(grating.Pattern);
        var (x, y) = GratingRules.ToPattern(grating, position);
        const double marginInPoints = 0.02;
        var margin = marginInPoints / grating.StripeWidth; // in stripe widths, like x and y
        var hasSecondColor = rule(x, y);
        var isSure = rule(x - margin, y - margin) == hasSecondColor
            && rule(x + margin, y + margin) == hasSecondColor
            && rule(x - margin, y + margin) == hasSecondColor
            && rule(x + margin, y - margin) == hasSecondColor;
        if (!isSure) return null;
        var (first, second) = GratingRules.AreColorsSwapped(grating) ? (Yellow, Red) : (Red, Yellow);
        return hasSecondColor ? second : first;
    }

    [Theory]
    [InlineData(Eye.Both, 1, 1, false)] // opaque and as large as the screen
    [InlineData(Eye.Left, 1, 1, true)] // invisible to the right eye
    [InlineData(Eye.Both, 0.9f, 1, true)] // transparent
    [InlineData(Eye.Both, 1, 0.9f, true)] // smaller than the screen
    public void Objects_behind_an_opaque_grating_arent_drawn(Eye eye, float alpha, float fractionOfScreen, bool isObjectDrawn)
    {
        var objectBehind = new DrawCounter();
        Play.Scene(root =>
        {
            var canvas = root.AddChild("Canvas").Add(new Canvas()).Node;
            canvas.AddChild("Behind").Add(objectBehind);
            var grating = new Grating { Size = Screen.Size * fractionOfScreen, Eye = eye };
            canvas.AddChild("Grating").Add(new FadeGroup { Alpha = alpha }).Node.Add(grating);
        }).Screenshot();
        var expectedDraws = isObjectDrawn ? 1 : 0;
        Assert.Equal(expectedDraws, objectBehind.Draws);
    }
}
