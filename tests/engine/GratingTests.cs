namespace Whale.Tests.Engine;

public class GratingTests
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Yellow = new(1, 235 / 255f, 4 / 255f);

    public static TheoryData<GratingPattern, GratingMotion, float, float> Gratings => new()
    {
        { GratingPattern.Plain, GratingMotion.Still, 50, 0 },
        { GratingPattern.Plain, GratingMotion.Blink, 50, 0.4f },
        { GratingPattern.Plain, GratingMotion.Blink, 50, 0.6f },
        { GratingPattern.Stripes, GratingMotion.Still, 30, 0 },
        { GratingPattern.Stripes, GratingMotion.Slide, 80, 0.3f },
        { GratingPattern.Stripes, GratingMotion.Turn, 50, 0.5f },
        { GratingPattern.Checks, GratingMotion.SlideUp, 50, 0.7f },
        { GratingPattern.Checks, GratingMotion.Turn, 30, 0.5f },
        { GratingPattern.Diamonds, GratingMotion.Turn, 80, 1 },
        { GratingPattern.Dots, GratingMotion.Blink, 80, 0.7f },
        { GratingPattern.Squares, GratingMotion.Slide, 60, 0.25f },
        { GratingPattern.Rays, GratingMotion.Turn, 50, 0.05f },
        { GratingPattern.Circles, GratingMotion.Still, 80, 0 },
    };

    [Theory]
    [MemberData(nameof(Gratings))]
    public void Each_pixel_of_a_grating_has_its_patterns_colour(GratingPattern pattern, GratingMotion motion, float width, float clock)
    {
        var grating = new Grating
        {
            Pattern = pattern,
            Motion = motion,
            First = Red,
            Second = Yellow,
            StripeWidth = width,
            MotionTime = clock,
        };
        var screenshot = Play.Scene(root =>
        {
            grating.Size = Screen.Size;
            root.AddChild("Back").Add(new Canvas()).Node.AddChild("Grating").Add(grating);
        }).Screenshot();

        var rule = GratingRules.Of(pattern);
        var wrong = new List<string>();
        for (var y = 0; y < screenshot.Height; y += 3)
        {
            for (var x = 0; x < screenshot.Width; x++)
            {
                var (right, up) = GratingRules.ToPattern(grating, new(x + 0.5f - screenshot.Width / 2f, screenshot.Height / 2f - y - 0.5f));
                var isSecond = HasSecondColor(rule, right, up, 0.02 / width);
                if (GratingRules.IsSwapped(grating)) isSecond = !isSecond;
                if (isSecond is { } second && screenshot[x, y] != (second ? Yellow : Red)) wrong.Add($"({x}, {y}) is {screenshot[x, y]}");
            }
        }
        Assert.True(wrong.Count == 0, $"{wrong.Count} pixels have the wrong colour: {string.Join(", ", wrong.Take(5))}");
    }

    [Theory]
    [InlineData(Eye.Both, 1, 1, 0)]
    [InlineData(Eye.Left, 1, 1, 1)]
    [InlineData(Eye.Both, 0.9f, 1, 1)]
    [InlineData(Eye.Both, 1, 0.9f, 1)]
    public void Objects_behind_an_opaque_grating_arent_drawn(Eye eye, float alpha, float fraction, int draws)
    {
        var beneath = new DrawCounter();
        Play.Scene(root =>
        {
            var canvas = root.AddChild("Back").Add(new Canvas()).Node;
            canvas.AddChild("Beneath").Add(beneath);
            canvas.AddChild("Grating").Add(new Group { Alpha = alpha }).Node.Add(new Grating { Size = Screen.Size * fraction, Eye = eye });
        }).Screenshot();
        Assert.Equal(draws, beneath.Draws);
    }

    /// <summary>
    /// Returns whether a point has the second colour of the pattern, or null if the point is too close to an edge to be sure.
    /// </summary>
    static bool? HasSecondColor(GratingRules.Rule rule, double x, double y, double near)
    {
        var here = rule(x, y);
        return rule(x - near, y - near) == here && rule(x + near, y + near) == here && rule(x - near, y + near) == here && rule(x + near, y - near) == here
            ? here
            : null;
    }
}
