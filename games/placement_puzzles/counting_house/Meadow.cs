namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>
/// A meadow with a path from left to right, on which the house stands. Another path leads down from the house. A third one branches off to
/// the right of the house, and leads up.
/// </summary>
sealed class Meadow : Drawable
{
    /// <summary>Horizontal position of the path that leads up. The house is at 0.</summary>
    public const float UpwardPathX = 4;

    const float PathWidth = 2;

    public static readonly Color Grass = Color.Hex("#8FD36A");
    public static readonly Color Sand = Color.Hex("#F4DFAE");
    static readonly Color Edge = Color.Hex("#7CC158");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        DrawPaths(painter, window, PathWidth + 0.3f, Edge);
        DrawPaths(painter, window, PathWidth, Sand);
    }

    static void DrawPaths(Painter painter, Rect window, float width, Color color)
    {
        painter.Fill(new Rect(window.Min with { Y = -width / 2 }, window.Max with { Y = width / 2 }), color);
        painter.Fill(new Rect(new(-width / 2, window.Min.Y), new(width / 2, 0)), color);
        painter.Fill(new Rect(new(UpwardPathX - width / 2, 0), new(UpwardPathX + width / 2, window.Max.Y)), color);
    }
}
