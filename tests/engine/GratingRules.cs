namespace Whale.Tests.Engine;

/// <summary>Calculates the expected colours of gratings for the tests, without using the engine's code.</summary>
static class GratingRules
{
    /// <summary>
    /// Returns whether the point (x, y) has the second of the pattern's two colours. The unit of x and y is the width of a stripe.
    /// </summary>
    public delegate bool Rule(double x, double y);

    static readonly Dictionary<GratingPattern, Rule> Rules = new()
    {
        [GratingPattern.Plain] = (_, _) => false,
        [GratingPattern.Stripes] = (x, _) => IsOdd(x),
        [GratingPattern.Checks] = (x, y) => IsOdd(x) != IsOdd(y),
        [GratingPattern.Dots] = (x, y) => Square(OffsetInCell(x)) + Square(OffsetInCell(y)) < 1 / Math.PI,
        [GratingPattern.Diamonds] = (x, y) => IsOdd(x + y / 1.5) != IsOdd(x - y / 1.5),
        [GratingPattern.Rays] = (x, y) => IsOdd(Math.Atan2(y, x) / Math.PI * 16), // 32 rays, 16 of each colour
        [GratingPattern.Circles] = (x, y) => IsOdd(Math.Sqrt(x * x + y * y)),
        [GratingPattern.Squares] = (x, y) => Math.Max(OffsetInCell(x), OffsetInCell(y)) < 0.5,
    };

    /// <summary>Returns the rule that applies to a pattern. Number 7, for example, has no rule of its own and uses that of 6.</summary>
    public static Rule Of(GratingPattern pattern) => Rules.Last(rule => rule.Key <= pattern).Value;

    /// <summary>Converts a position on the screen to a point of the moving pattern, in stripe widths from the pattern's centre.</summary>
    /// <param name="position">Position on the screen, in screen points from the grating's centre.</param>
    public static (double X, double Y) ToPattern(Grating grating, Vector2 position)
    {
        var right = position.X / (double)grating.StripeWidth;
        var up = position.Y / (double)grating.StripeWidth;
        var (sine, cosine) = Math.SinCos(grating.Rotation);
        var x = right * cosine + up * sine;
        var y = up * cosine - right * sine;

        var distance = grating.Speed * grating.MotionTime;
        if (grating.Motion is GratingMotion.Slide or GratingMotion.SlideUp) x -= distance;
        if (grating.Motion == GratingMotion.SlideUp) y -= distance;
        return (x, y);
    }

    public static bool IsSwapped(Grating grating) =>
        grating.Motion == GratingMotion.Blink && IsOdd(grating.Speed * grating.MotionTime * 2);

    static bool IsOdd(double stripes) => Math.Floor(stripes) % 2 != 0;

    static double Square(double number) => number * number;

    /// <summary>Returns the distance along one axis from a position to the centre of its cell, in stripe widths.</summary>
    static double OffsetInCell(double stripes)
    {
        // A cell has twice the area of the dot or square inside it.
        var cellWidth = Math.Sqrt(2);
        var cells = stripes / cellWidth;
        var fractionOfCell = cells - Math.Floor(cells);
        return Math.Abs(fractionOfCell - 0.5) * cellWidth;
    }
}
