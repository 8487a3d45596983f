namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A shape with a face, which the child drags to the grid.</summary>
public sealed class ShapeObject : Drawable
{
    /// <summary>Seconds from one blink to the next.</summary>
    const float BlinkInterval = 3.4f;

    const float BlinkSeconds = 0.14f;

    /// <summary>Bounding box of the cells, relative to the width of a tile.</summary>
    Rect bounds;

    /// <summary>The cell with the face. It is the one nearest to the middle of the shape.</summary>
    Cell faceCell;

    public required Tiling Tiling;

    /// <summary>The cells that the shape covers in the solution. Set <see cref="Tiling"/> first, because the setter uses it.</summary>
    public required Cell[] Cells
    {
        get;
        set
        {
            field = value;
            bounds = Tiling.BoundsOf(value);
            faceCell = value.MinBy(cell => Vector2.DistanceSquared(Tiling.PositionOf(cell), bounds.Center));
        }
    }

    public required float TileWidth;
    public required Color Color;

    /// <summary>The cell on which the shape's first tile lies now, or null if the shape isn't on the grid.</summary>
    public Cell? PlacedCell;

    /// <summary>Position of the shape when it lies in the tray.</summary>
    public Vector2 TrayPosition;

    /// <summary>Scale of the shape when it lies in the tray.</summary>
    public float TrayZoom;

    /// <summary>Whether to draw a face. Hints and previews have none.</summary>
    public bool HasFace = true;

    /// <summary>Scale of each tile. Below 1, there are gaps between the tiles.</summary>
    public float TileZoom = 1;

    /// <summary>The cell on which the shape's first tile lies in the solution.</summary>
    public Cell Goal => Cells[0];

    public Vector2 CoveredSize => bounds.Size * TileWidth;

    /// <summary>The cells of the grid on which the shape lies now.</summary>
    public IEnumerable<Cell> CoveredCells => PlacedCell is { } firstCell ? CellsAt(firstCell) : [];

    /// <summary>
    /// The point by which the shape is placed on the grid: the middle of its first tile, as an offset from the middle of the shape.
    /// </summary>
    public Vector2 Anchor => OffsetOf(Cells[0]);

    /// <summary>Returns the cells that the shape covers if its first tile lies on a cell.</summary>
    public IEnumerable<Cell> CellsAt(Cell firstCell) => Cells.Select(cell => Tiling.Moved(cell, from: Cells[0], to: firstCell));

    /// <summary>
    /// Returns the distance from a point to the shape's place in the tray. The nearest tile counts, not the middle of the shape, because
    /// children also touch the end of a long shape.
    /// </summary>
    public float DistanceInTray(Vector2 point)
    {
        var tilePositions = Cells.Select(cell => TrayPosition + OffsetOf(cell) * TrayZoom);
        return tilePositions.Min(position => Vector2.Distance(position, point));
    }

    /// <summary>Returns the offset from the middle of the shape to the middle of one of its tiles.</summary>
    Vector2 OffsetOf(Cell cell) => (Tiling.PositionOf(cell) - bounds.Center) * TileWidth;

    protected override void Draw(Painter painter)
    {
        foreach (var cell in Cells) DrawTile(painter, Tiling, cell, OffsetOf(cell), TileWidth, Color, TileZoom);
        if (HasFace) DrawFace(painter, Tiling, faceCell, OffsetOf(faceCell), TileWidth, CurrentFace());
    }

    Art CurrentFace()
    {
        if (PlacedCell != null) return Props.GladFace;
        // The shapes blink at different times.
        var delay = Cells[0].X * 0.9f + Cells[0].Y * 1.7f;
        var isBlinking = (Time.AnimationNow + delay) % BlinkInterval < BlinkSeconds;
        return isBlinking ? Props.BlinkingFace : Props.Face;
    }

    /// <summary>Draws an upright face on a tile. On a triangle the face is near the base, where there is more room.</summary>
    public static void DrawFace(Painter painter, Tiling tiling, Cell cell, Vector2 tileCenter, float tileWidth, Art face)
    {
        var offsetY = 0f;
        var faceWidth = tileWidth * 0.68f;
        if (tiling.Type == LevelType.Triangle)
        {
            offsetY = tiling.IsFlipped(cell) ? tileWidth * 0.13f : tileWidth * -0.13f;
            faceWidth = tileWidth * 0.44f;
        }
        painter.SetOrigin(tileCenter + new Vector2(0, offsetY));
        painter.Draw(face, Rect.Around(default, new(faceWidth)));
        painter.SetOrigin(default);
    }

    public static void DrawTile(Painter painter, Tiling tiling, Cell cell, Vector2 tileCenter, float tileWidth, Color color, float zoom = 1)
    {
        var angle = 0;
        var pictureSize = tiling.TileSize;
        if (tiling.IsFlipped(cell))
        {
            angle = 180;
        }
        else if (tiling.HasFlatTop)
        {
            // The picture shows a hexagon with a pointed top. Its rotation by 90 degrees swaps width and height.
            angle = 90;
            pictureSize = new(tiling.TileSize.Y, tiling.TileSize.X);
        }
        painter.SetOrigin(tileCenter, angle);
        painter.Draw(Props.Tiles[(int)tiling.Type], Rect.Around(default, pictureSize * tileWidth * zoom), color: color);
        painter.SetOrigin(default);
    }
}
