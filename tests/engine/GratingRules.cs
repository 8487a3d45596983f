namespace Whale.Tests.Engine;

/// <summary>Calculates the expected colours of gratings for the tests, without using the engine's code.</summary>
static class GratingRules
{
    /// <summary>
    /// Returns whether the point (x, y) has the second of the pattern's two colours. The unit of x and y is the width of a stripe.
    /// </summary>
    public delegate bool Rule(double x, double y);

    /// <summary>The square of a dot's radius. Its area is 1: that of a square that is as wide as a stripe.</summary>
    const double SquaredDotRadius = 1 / Math.PI;

    static readonly Dictionary<GratingPattern, Rule> Rules = new()
    {
        [GratingPattern.Plain] = (_, _) => false,
        [GratingPattern.Stripes] = (x, _) => IsOdd(x),
        [GratingPattern.Checks] = (x, y) => IsOdd(x) != IsOdd(y),
        [GratingPattern.Dots] = (x, y) => Square(OffsetInCell(x)) + Square(OffsetInCell(y)) < SquaredDotRadius,
        [GratingPattern.Diamonds] = (x, y) => IsOdd(x + y / 1.5) != IsOdd(x - y / 1.5), // 1.5 times as tall as wide
        [GratingPattern.Rays] = (x, y) => IsOdd(Math.Atan2(y, x) / Math.PI * 16), // 32 rays, 16 of each colour
        [GratingPattern.Circles] = (x, y) => IsOdd(Math.Sqrt(x * x + y * y)),
        [GratingPattern.Squares] = (x, y) => Math.Max(OffsetInCell(x), OffsetInCell(y)) < 0.5,
    };

    /// <summary>Returns the rule of a pattern.</summary>
    /// <param name="pattern">
    /// The exercises have two numbers for most patterns, one for each pair of colours. For example, 6 and 7 both mean stripes. The enum has
    /// only the first number, but this method accepts both.
    /// </param>
    public static Rule Of(GratingPattern pattern)
    {
        // The second number lies between the first number of its pattern and that of the next pattern.
        var firstNumber = Rules.Keys.Where(number => number <= pattern).Max();
        return Rules[firstNumber];
    }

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
        var movesDiagonally = grating.Motion == GratingMotion.SlideDiagonally;
        var movesRight = grating.Motion == GratingMotion.Slide || movesDiagonally;
        if (movesRight) x -= distance;
        if (movesDiagonally) y -= distance;
        return (x, y);
    }

    /// <summary>Returns whether a blinking grating now shows its two colours in each other's places.</summary>
    public static bool AreColorsSwapped(Grating grating)
    {
        var cycles = grating.Speed * grating.MotionTime;
        var halfCycles = cycles * 2; // The colours are swapped in the second half of each cycle.
        return grating.Motion == GratingMotion.Blink && IsOdd(halfCycles);
    }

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
