namespace Whale.Tests.Vision;

/// <summary>Measures a black letter E on a white background, in the centre of a screenshot.</summary>
static class LetterE
{
    /// <summary>The E fills a grid of 5 x 5 squares.</summary>
    const int SquaresPerSide = 5;

    /// <summary>
    /// Number of squares that are black: 5 for the back of the letter, 4 for each outer arm, and 2 for the arm in the middle, which is
    /// shorter.
    /// </summary>
    const int BlackSquares = 15;

    /// <summary>The E is searched within this many pixels of the screenshot's centre.</summary>
    const int SearchDistance = 160;

    /// <summary>The arrow keys, with the direction on the screenshot in which each of them points. There, y points down.</summary>
    static readonly (Key Key, Vector2 Direction)[] Arrows =
    [
        (Key.Up, new(0, -1)),
        (Key.Down, new(0, 1)),
        (Key.Left, new(-1, 0)),
        (Key.Right, new(1, 0)),
    ];

    /// <summary>Returns the height of the E in pixels, and the arrow key for the direction in which its arms point.</summary>
    public static (float Height, Key ArrowKey) Measure(Screenshot screenshot)
    {
        // All positions are relative to the centre of the screenshot.
        var blackArea = 0.0;
        var min = new Vector2(SearchDistance);
        var max = new Vector2(-SearchDistance);
        for (var y = -SearchDistance; y < SearchDistance; y++)
        {
            for (var x = -SearchDistance; x < SearchDistance; x++)
            {
                var darkness = DarknessAt(x, y, screenshot);
                blackArea += darkness;
                if (darkness <= 0.5) continue;
                min = Vector2.Min(min, new(x, y));
                max = Vector2.Max(max, new(x + 1, y + 1));
            }
        }
        var center = (min + max) / 2; // A small E can be half a pixel off the centre of the screenshot.

        // The area gives the height of a small E more exactly than its edges, which lie within pixels.
        var squareSide = Math.Sqrt(blackArea / BlackSquares);
        var height = (float)(squareSide * SquaresPerSide);
        var openSide = Arrows.MinBy(arrow => DarknessOfSide(arrow.Direction, center, height, screenshot));
        return (height, openSide.Key);
    }

    /// <summary>
    /// Returns how dark the E is at two points near one of its sides. On the open side, both points lie in the gaps between the arms and
    /// are white. On the other sides, both lie in a stroke and are black.
    /// </summary>
    static double DarknessOfSide(Vector2 direction, Vector2 center, float height, Screenshot screenshot)
    {
        var square = height / SquaresPerSide;
        var sideCenter = center + direction * square * 2;
        var alongSide = new Vector2(direction.Y, direction.X); // Swapping X and Y turns up and down into left and right.
        var firstPoint = sideCenter + alongSide * square;
        var secondPoint = sideCenter - alongSide * square;
        return DarknessAt(firstPoint.X, firstPoint.Y, screenshot) + DarknessAt(secondPoint.X, secondPoint.Y, screenshot);
    }

    /// <summary>Returns how black a pixel is, from 0 to 1. For a grey pixel at an edge, this is the fraction that the E covers.</summary>
    static double DarknessAt(float x, float y, Screenshot screenshot)
    {
        var column = screenshot.Width / 2 + (int)MathF.Floor(x);
        var row = screenshot.Height / 2 + (int)MathF.Floor(y);
        const double gamma = 2.2;
        return 1 - Math.Pow(screenshot[column, row].G, gamma);
    }
}
