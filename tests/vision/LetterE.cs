namespace Whale.Tests.Vision;

/// <summary>Measures a black letter E on a white background, in the centre of a screenshot.</summary>
static class LetterE
{
    /// <summary>
    /// The E fills a grid of 5 x 5 squares. This many of them are black: 5 for its back, 4 for each outer arm, and 2 for the arm in the
    /// middle, which is shorter.
    /// </summary>
    const int BlackSquares = 15;

    /// <summary>The E is searched within this many pixels of the centre.</summary>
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
        var openSide = Arrows.MinBy(arrow => DarknessOfSide(arrow.Direction));
        return (height, openSide.Key);

        // Looks at two points near a side of the letter E. On the open side, both lie in the gaps between the arms and are white. On the
        // other sides, both lie in a stroke and are black.
        double DarknessOfSide(Vector2 direction)
        {
            var towardsSide = direction * height * 0.4f;
            var alongSide = new Vector2(direction.Y, direction.X) * height * 0.2f; // at a right angle, because X or Y is 0
            return DarknessBeside(towardsSide + alongSide) + DarknessBeside(towardsSide - alongSide);
        }

        double DarknessBeside(Vector2 offset)
        {
            var position = center + offset;
            return DarknessAt((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y));
        }

        // Returns how black a pixel is, from 0 to 1. For a grey pixel at an edge, this is the fraction that the E covers.
        double DarknessAt(int x, int y)
        {
            var color = screenshot[screenshot.Width / 2 + x, screenshot.Height / 2 + y];
            const double gamma = 2.2;
            return 1 - Math.Pow(color.G, gamma);
        }
    }
}
