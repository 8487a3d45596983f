namespace Whale.Tests.Engine;

/// <summary>What each pattern is, worked out anew.</summary>
static class GratingRules
{
    /// <summary>Whether a point has the second colour; x and y are stripes from the middle.</summary>
    public delegate bool Rule(double x, double y);

    static readonly Dictionary<GratingPattern, Rule> Rules = new()
    {
        [GratingPattern.Plain] = (_, _) => false,
        [GratingPattern.Stripes] = (x, _) => IsOdd(x),
        [GratingPattern.Checks] = (x, y) => IsOdd(x) != IsOdd(y),
        [GratingPattern.Dots] = (x, y) => FromCell(x) * FromCell(x) + FromCell(y) * FromCell(y) < 1 / Math.PI,
        [GratingPattern.Diamonds] = (x, y) => IsOdd(x + y / 1.5) != IsOdd(x - y / 1.5),
        [GratingPattern.Rays] = (x, y) => IsOdd((Math.Atan2(y, x) + 2 * Math.PI) / Math.PI * 16),
        [GratingPattern.Circles] = (x, y) => IsOdd(Math.Sqrt(x * x + y * y)),
        [GratingPattern.Squares] = (x, y) => Math.Max(FromCell(x), FromCell(y)) < 0.5,
    };

    /// <summary>The next lower number that has a name is the same pattern.</summary>
    public static Rule Of(GratingPattern pattern) => Rules.Last(rule => rule.Key <= pattern).Value;

    /// <summary>Where a place was before the grating moved.</summary>
    /// <param name="position">In points from the middle. The result is in stripes.</param>
    public static (double X, double Y) Before(Grating grating, Vector2 position)
    {
        var (right, up) = (position.X / (double)grating.StripeWidth, position.Y / (double)grating.StripeWidth);
        var (sin, cos) = Math.SinCos(grating.Turned);
        var distance = grating.Motion is GratingMotion.Slide or GratingMotion.SlideUp ? grating.Speed * grating.Clock : 0;
        return (right * cos + up * sin - distance, up * cos - right * sin - (grating.Motion == GratingMotion.SlideUp ? distance : 0));
    }

    public static bool IsSwapped(Grating grating) =>
        grating.Motion == GratingMotion.Blink && IsOdd(grating.Speed * grating.Clock * 2);

    static bool IsOdd(double stripes) => Math.Floor(stripes) % 2 != 0;

    /// <summary>How far a point is from the middle of its cell, where half of a cell is covered by a square that is a stripe wide.</summary>
    static double FromCell(double stripes)
    {
        var cell = stripes / Math.Sqrt(2);
        return Math.Abs(cell - Math.Floor(cell) - 0.5) * Math.Sqrt(2);
    }
}
