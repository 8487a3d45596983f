namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A shape in the tray, under the finger or on the grid. Its node is at the middle of what it covers.</summary>
public sealed class ShapeObject : Drawable
{
    Rect cover;

    public required Tiling Tiling;
    public required Cell[] Cells
    {
        get;
        set
        {
            field = value;
            cover = Tiling.Around(value);
        }
    }

    /// <summary>The width of a tile on the grid.</summary>
    public required float TileWidth;

    public required Color Color;

    /// <summary>Where its first cell lies on the grid.</summary>
    public Cell? Cell;

    /// <summary>Where it waits in the tray, and how large.</summary>
    public Vector2 Slot;
    public float SlotZoom;

    public Vector2 Covered => cover.Size * TileWidth;

    /// <summary>From its node to its first tile.</summary>
    public Vector2 Anchor => (Tiling.PlaceOf(Cells[0]) - cover.Middle) * TileWidth;

    protected override void Draw(Painter painter)
    {
        foreach (var cell in Cells) DrawTile(painter, Tiling, cell, (Tiling.PlaceOf(cell) - cover.Middle) * TileWidth, TileWidth, Color);
        painter.MoveTo(default);
    }

    public static void DrawTile(Painter painter, Tiling tiling, Cell cell, Vector2 at, float width, Color color)
    {
        painter.MoveTo(at, tiling.IsFlipped(cell) ? 180 : tiling.IsLying ? 90 : 0);
        var size = tiling.IsLying ? new(tiling.TileSize.Y, tiling.TileSize.X) : tiling.TileSize;
        painter.Draw(Props.Tiles[(int)tiling.Type], Rect.Around(default, size * width), color: color);
    }
}
