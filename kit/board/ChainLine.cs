using System.Runtime.InteropServices;

namespace Whale.Kit;

/// <summary>
/// Draws a line through the linked pieces to the pointer. The line is white with a dark outline, so it is visible on any background.
/// </summary>
public sealed class ChainLine : Drawable
{
    /// <summary>Width of the white line, as a fraction of a cell.</summary>
    const float LineWidth = 0.13f;

    /// <summary>Width of the dark outline on each side of the line, as a fraction of a cell.</summary>
    const float OutlineWidth = 0.045f;

    public required float CellSize { get; init; }
    public List<Vector2> Points { get; } = [];

    protected override void Draw(Painter painter) => Draw(painter, CellSize, CollectionsMarshal.AsSpan(Points));

    public static void Draw(Painter painter, float cellSize, params ReadOnlySpan<Vector2> points)
    {
        // Draws the whole outline first, so that it doesn't cover the white line at the corners.
        var outerWidth = (LineWidth + OutlineWidth * 2) * cellSize;
        for (var i = 1; i < points.Length; i++) painter.Line(points[i - 1], points[i], outerWidth, Theme.Ink);
        for (var i = 1; i < points.Length; i++) painter.Line(points[i - 1], points[i], LineWidth * cellSize, Theme.White);
    }
}
