namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>The ground, with the paths that cross at the house.</summary>
sealed class Meadow : Drawable
{
    const float PathWidth = 2;

    static readonly Color Grass = Color.Hex("#8FD36A"), Sand = Color.Hex("#F4DFAE"), Edge = Color.Hex("#7CC158");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        painter.Fill(window, Grass);
        DrawPaths(painter, window, PathWidth + 0.3f, Edge);
        DrawPaths(painter, window, PathWidth, Sand);
    }

    static void DrawPaths(Painter painter, Rect window, float width, Color color)
    {
        painter.Fill(new Rect(window.Min with { Y = -width / 2 }, window.Max with { Y = width / 2 }), color);
        painter.Fill(new Rect(window.Min with { X = -width / 2 }, window.Max with { X = width / 2 }), color);
    }
}
