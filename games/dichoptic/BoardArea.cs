namespace Whale.Dichoptic;

/// <summary>The area for a board: the whole screen below the row with the back button, the clock and the score.</summary>
static class BoardArea
{
    /// <summary>Distance from the area to the edges of the screen and to the row at the top.</summary>
    const float Margin = 20;

    /// <summary>The area, relative to the centre of the screen.</summary>
    public static Rect Bounds => VisibleArea.ScreenBelowCounters.Grown(-Margin).Moved(-Screen.Size / 2);

    /// <summary>Arranges squares in rows, so that they fill the area and are as large as possible.</summary>
    /// <returns>The number of rows, and the side length of the squares.</returns>
    public static (int Rows, float Side) Fit(int squareCount)
    {
        var best = (Rows: 0, Side: 0f);
        for (var rows = 1; rows <= squareCount; rows++)
        {
            var columns = MathF.Ceiling((float)squareCount / rows);
            var side = MathF.Min(Bounds.Size.X / columns, Bounds.Size.Y / rows);
            if (side > best.Side) best = (rows, side);
        }
        return best;
    }
}
