namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A shape with a face, which the child drags to the grid.</summary>
public sealed class ShapeObject : Drawable
{
    /// <summary>Seconds between two blinks, and duration of a blink in seconds.</summary>
    const float BlinkEvery = 3.4f, BlinkSeconds = 0.14f;

    Rect cover;
    Cell face;

    public required Tiling Tiling;
    public required Cell[] Cells
    {
        get;
        set
        {
            field = value;
            cover = Tiling.Around(value);
            face = value.MinBy(cell => Vector2.DistanceSquared(Tiling.PositionOf(cell), cover.Center));
        }
    }

    public required float TileWidth;
    public required Color Color;

    /// <summary>Position of the shape's first tile on the grid, or null if the shape isn't on the grid.</summary>
    public Cell? Cell;

    /// <summary>Position of the shape in the tray.</summary>
    public Vector2 Slot;
    public float SlotZoom;

    public Vector2 Covered => cover.Size * TileWidth;

    /// <summary>Scale of the tiles in a hint or a preview. Null for a shape that the child can drag.</summary>
    public float? MarkZoom;

    /// <summary>Offset from the middle of the shape to the middle of its first tile.</summary>
    public Vector2 Anchor => (Tiling.PositionOf(Cells[0]) - cover.Center) * TileWidth;

    protected override void Draw(Painter painter)
    {
        foreach (var cell in Cells) DrawTile(painter, Tiling, cell, (Tiling.PositionOf(cell) - cover.Center) * TileWidth, TileWidth, Color, MarkZoom ?? 1);
        painter.SetOrigin(default);
        if (MarkZoom != null) return;
        var blinks = ((float)Time.Now + Cells[0].X * 0.9f + Cells[0].Y * 1.7f) % BlinkEvery < BlinkSeconds;
        DrawFace(painter, Tiling, face, (Tiling.PositionOf(face) - cover.Center) * TileWidth, TileWidth, Cell != null ? Props.GladFace : blinks ? Props.BlinkingFace : Props.Face);
        painter.SetOrigin(default);
    }

    /// <summary>Draws an upright face on a tile. On a triangle the face is near the base, where there is more room.</summary>
    public static void DrawFace(Painter painter, Tiling tiling, Cell cell, Vector2 at, float width, Art face)
    {
        var isTriangle = tiling.Type == LevelType.Triangle;
        painter.SetOrigin(at + new Vector2(0, !isTriangle ? 0 : tiling.IsFlipped(cell) ? width * 0.13f : width * -0.13f));
        painter.Draw(face, Rect.Around(default, new(width * (isTriangle ? 0.44f : 0.68f))));
    }

    public static void DrawTile(Painter painter, Tiling tiling, Cell cell, Vector2 at, float width, Color color, float zoom = 1)
    {
        painter.SetOrigin(at, tiling.IsFlipped(cell) ? 180 : tiling.IsLying ? 90 : 0);
        var size = tiling.IsLying ? new(tiling.TileSize.Y, tiling.TileSize.X) : tiling.TileSize;
        painter.Draw(Props.Tiles[(int)tiling.Type], Rect.Around(default, size * width * zoom), color: color);
    }
}
