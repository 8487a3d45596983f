namespace Whale.Tests.Vision;

/// <summary>Measures a black letter E on a white background, in the centre of a screenshot.</summary>
static class SeenE
{
    /// <summary>The E fills a grid of 5 x 5 squares. This many of them are black.</summary>
    const int BlackSquares = 15;

    /// <summary>The E is searched within this many pixels of the centre.</summary>
    const int SearchDistance = 160;

    /// <summary>The keys, with the direction on the screenshot in which each of them points.</summary>
    static readonly (Key Key, int X, int Y)[] Arrows = [(Key.Up, 0, -1), (Key.Down, 0, 1), (Key.Left, -1, 0), (Key.Right, 1, 0)];

    /// <summary>Returns the height of the E in pixels, and the arrow key for the direction in which its arms point.</summary>
    public static (float Height, Key Open) Measure(Screenshot screenshot)
    {
        var blackPixels = 0.0;
        var min = new Vector2(SearchDistance);
        var max = new Vector2(-SearchDistance);
        for (var y = -SearchDistance; y < SearchDistance; y++)
        {
            for (var x = -SearchDistance; x < SearchDistance; x++)
            {
                var darkness = DarknessAt(x, y);
                blackPixels += darkness;
                if (darkness <= 0.5) continue;
                min = Vector2.Min(min, new(x, y));
                max = Vector2.Max(max, new(x + 1, y + 1));
            }
        }
        // The area of the whole grid is the square of its height.
        var height = (float)Math.Sqrt(blackPixels * 25 / BlackSquares);
        var center = (min + max) / 2; // A small E can be half a pixel off the centre of the screen.
        var open = Arrows.MinBy(arrow => DarknessOfSide(arrow.X, arrow.Y)).Key;
        return (height, open);

        // Looks at two points near a side of the letter E. Both points are white only on the open side.
        double DarknessOfSide(int x, int y)
        {
            var outwards = height * 0.4f;
            var sideways = height * 0.2f;
            var first = DarknessBeside(x * outwards + y * sideways, y * outwards + x * sideways);
            var second = DarknessBeside(x * outwards - y * sideways, y * outwards - x * sideways);
            return first + second;
        }

        double DarknessBeside(float x, float y) => DarknessAt((int)MathF.Floor(center.X + x), (int)MathF.Floor(center.Y + y));

        // Returns how black a pixel is, from 0 to 1.
        double DarknessAt(int x, int y)
        {
            var color = screenshot[screenshot.Width / 2 + x, screenshot.Height / 2 + y];
            return 1 - Math.Pow(color.G, 2.2);
        }
    }
}
