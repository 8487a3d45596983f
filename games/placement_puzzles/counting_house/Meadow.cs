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

    /// <summary>Colour of the scene's background. This class only draws the paths on it.</summary>
    public static readonly Color Grass = Color.Hex("#8FD36A");
    public static readonly Color Sand = Color.Hex("#F4DFAE");
    static readonly Color Edge = Color.Hex("#7CC158");

    protected override void Draw(Painter painter)
    {
        var visibleArea = painter.Window;
        DrawPaths(painter, visibleArea, PathWidth + 0.3f, Edge);
        DrawPaths(painter, visibleArea, PathWidth, Sand);
    }

    static void DrawPaths(Painter painter, Rect visibleArea, float width, Color color)
    {
        painter.Fill(new Rect(visibleArea.Min with { Y = -width / 2 }, visibleArea.Max with { Y = width / 2 }), color);
        painter.Fill(new Rect(new(-width / 2, visibleArea.Min.Y), new(width / 2, 0)), color);
        painter.Fill(new Rect(new(UpwardPathX - width / 2, 0), new(UpwardPathX + width / 2, visibleArea.Max.Y)), color);
    }
}
