namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Shows the grid and the tray. The child drags shapes from the tray to the grid.</summary>
public sealed class PtGameArea : Drawable
{
    /// <summary>Maximum width of a square or hexagonal cell.</summary>
    const float maxCellSize = 190;

    /// <summary>
    /// Maximum width of a triangular cell. Triangles can be wider than squares, because they have less area at the same width.
    /// </summary>
    const float MaxTriangleWidth = 290;

    /// <summary>Largest scale of the shapes in the tray, and gap between two shapes.</summary>
    const float MaxTrayZoom = 0.9f, TrayGap = 26;

    const float shapePlacementAlpha = 0.7f;

    /// <summary>Scale of the tiles of a hint. They are small, so that the shapes below them stay visible.</summary>
    const float HintZoom = 0.55f;

    const float MoveSeconds = 0.15f;
    static readonly Rect Grid = Rect.Around(new(-455, -65), new(950, 810)), Tray = Rect.Around(new(505, 10), new(800, 620));

    /// <summary>Area where a shape can be dropped. It extends above the grid, because a dragged shape floats above the finger.</summary>
    static readonly Rect Landing = new(Grid.Min, Grid.Max + new Vector2(0, 500));
    static readonly Color Empty = Color.Hex("#FFF6E3"), Wood = Color.Hex("#B9793F"), DarkWood = Color.Hex("#8F5A2B");

    /// <summary>Width of the frame around a cell, relative to the cell. The frames of neighbouring cells overlap.</summary>
    const float FrameWidth = 1.22f;

    readonly List<ShapeObject> shapeObjects = [], hints = [];
    PtLevelData? activeLevelData;
    bool isPlayable;
    ShapeObject? carried, preview;
    float tileWidth;
    Vector2 origin;

    /// <summary>
    /// Called when the child puts down a shape, with the shape's index and its cell on the grid, or null if it is in the tray.
    /// </summary>
    public required Action<int, Cell?> Placed;

    public IReadOnlyList<ShapeObject> Shapes => shapeObjects;

    public void SetupLevel(PtLevelData level, PtLevelSaveData state)
    {
        Clear();
        (activeLevelData, isPlayable) = (level, true);
        var cover = level.Tiling.Around(level.Cells);
        var fit = Grid.Size / cover.Size;
        tileWidth = MathF.Min(level.Tiling.Type == LevelType.Triangle ? MaxTriangleWidth : maxCellSize, MathF.Min(fit.X, fit.Y));
        origin = Grid.Center - cover.Center * tileWidth;
        for (var i = 0; i < level.Shapes.Count; i++) shapeObjects.Add(Make(i));
        FillTray();
        for (var i = 0; i < shapeObjects.Count; i++)
        {
            if (state.placedCellPositions[i] is not { } cell) continue;
            if (Fits(shapeObjects[i], cell))
            {
                shapeObjects[i].StopTweens();
                PutOnGrid(shapeObjects[i], cell);
            }
            else state.placedCellPositions[i] = null;
        }
        foreach (var hint in state.hintsPlaced) DisplayHint(hint);
    }

    public void Clear()
    {
        foreach (var shape in Node.Children) shape.Destroy();
        shapeObjects.Clear();
        hints.Clear();
        (isPlayable, carried, preview) = (false, null, null);
    }

    /// <summary>Makes the area ignore all further touches.</summary>
    public void Finish() => isPlayable = false;

    /// <summary>Shows small tiles where a shape belongs, on top of everything else, until the child puts the shape there.</summary>
    public void DisplayHint(int index)
    {
        var hint = Make(index);
        hint.MarkZoom = HintZoom;
        PutOnGrid(hint, hint.Cells[0]);
        hint.PunchScale(1.08f);
        hints.Add(hint);
        ShowHints();
    }

    void ShowHints()
    {
        foreach (var hint in hints)
        {
            hint.Node.BringToFront();
            hint.Node.IsActive = !shapeObjects.Exists(shape => shape.Cells == hint.Cells && shape.Cell == hint.Cell);
        }
    }

    /// <summary>Returns the offset from the middle of the screen to the middle of a cell.</summary>
    public Vector2 PositionOf(Cell cell) => origin + activeLevelData!.Tiling.PositionOf(cell) * tileWidth;

    /// <summary>A shape that isn't where it belongs, but could be dragged there. Null while the child holds a shape.</summary>
    public ShapeObject? Next => carried ? null : shapeObjects.Find(shape => shape.Cell != shape.Cells[0] && Fits(shape, shape.Cells[0]));

    /// <summary>Returns the drag that moves a shape to where it belongs, as an offset in screen points.</summary>
    public Vector2 DragToGoal(ShapeObject shape) => PositionOn(shape, shape.Cells[0]) - new Vector2(0, shape.Covered.Y / 2) - shape.Node.LocalPosition2D;

    ShapeObject Make(int index)
    {
        var shape = new ShapeObject
        {
            Tiling = activeLevelData!.Tiling,
            Cells = activeLevelData.Shapes[index],
            TileWidth = tileWidth,
            Color = Props.Colors[index % Props.Colors.Length],
        };
        Node.AddChild("Shape").Add(shape);
        return shape;
    }

    /// <summary>
    /// Arranges the shapes in rows, the tallest shapes first. All have the same scale, which is as large as the tray allows.
    /// </summary>
    void FillTray()
    {
        var (shapes, zoom) = (shapeObjects.ToArray(), MaxTrayZoom);
        Random.Shuffle(shapes);
        shapes = [.. shapes.OrderByDescending(shape => shape.Covered.Y)];
        var rows = Rows();
        while (rows.Sum(HeightOf) > Tray.Size.Y || rows.Exists(row => row.Sum(WidthOf) > Tray.Size.X))
        {
            zoom *= 0.97f;
            rows = Rows();
        }

        var (top, spareHeight) = (Tray.Max.Y, (Tray.Size.Y - rows.Sum(HeightOf)) / rows.Count);
        foreach (var row in rows)
        {
            var (left, spareWidth) = (Tray.Min.X, (Tray.Size.X - row.Sum(WidthOf)) / row.Count);
            var height = HeightOf(row) + spareHeight;
            foreach (var shape in row)
            {
                var width = WidthOf(shape) + spareWidth;
                (shape.Slot, shape.SlotZoom) = (new(left + width / 2, top - height / 2), zoom);
                (shape.Node.LocalPosition2D, shape.Node.UniformScale) = (shape.Slot, 0);
                shape.ScaleTo(zoom, 0.3f).Ease(Ease.OutBack).Delay(Array.IndexOf(shapes, shape) * 0.05f);
                left += width;
            }
            top -= height;
        }

        List<List<ShapeObject>> Rows()
        {
            var (rows, free) = (new List<List<ShapeObject>>(), 0f);
            foreach (var shape in shapes)
            {
                if (WidthOf(shape) > free)
                {
                    rows.Add([]);
                    free = Tray.Size.X;
                }
                rows[^1].Add(shape);
                free -= WidthOf(shape);
            }
            return rows;
        }

        float WidthOf(ShapeObject shape) => shape.Covered.X * zoom + TrayGap;
        float HeightOf(List<ShapeObject> row) => row.Max(shape => shape.Covered.Y) * zoom + TrayGap;
    }

    // ---- Dragging ----

    protected override void OnPointerPress()
    {
        if (!isPlayable || Picked(Finger) is not { } shape) return;
        carried = shape;
        preview = Make(shapeObjects.IndexOf(shape));
        preview.MarkZoom = 1;
        preview.Node.Add(new Group { Alpha = shapePlacementAlpha });
        preview.Node.Hide();
        shape.Cell = null;
        shape.StopTweens();
        shape.Node.BringToFront();
        shape.ScaleTo(1, MoveSeconds);
        Sound.Play(Sounds.Pop);
        Follow();
    }

    protected override void OnPointerDrag() => Follow();

    protected override void OnPointerRelease()
    {
        if (!carried || !preview) return;
        var (shape, cell) = (carried, DropCell(carried));
        preview.Node.Destroy();
        (carried, preview) = (null, null);
        shape.Cell = cell;
        shape.StopTweens();
        shape.MoveToLocal(cell is { } target ? PositionOn(shape, target) : shape.Slot, MoveSeconds);
        shape.ScaleTo(cell == null ? shape.SlotZoom : 1, MoveSeconds);
        Sound.Play(cell == null ? Sounds.Whoosh : Sounds.Place);
        ShowHints();
        Placed(shapeObjects.IndexOf(shape), cell);
    }

    Vector2 Finger => Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);

    /// <summary>
    /// Returns the shape at the finger, or null. In the tray the nearest shape counts, because children often miss small shapes.
    /// </summary>
    ShapeObject? Picked(Vector2 finger)
    {
        if (Grid.Contains(finger)) return shapeObjects.Find(shape => Cover(shape).Contains(Nearest(finger, activeLevelData!.Cells)));
        var nearest = shapeObjects.MinBy(shape => Vector2.Distance(shape.Slot, finger))!;
        return nearest.Cell == null && Vector2.Distance(nearest.Slot, finger) < Tray.Size.Y / 3 ? nearest : null;
    }

    /// <summary>Moves the dragged shape with the finger. The shape floats above the finger, so that it stays visible.</summary>
    void Follow()
    {
        if (!carried || !preview) return;
        carried.Node.LocalPosition2D = Finger + new Vector2(0, carried.Covered.Y / 2);
        var cell = DropCell(carried);
        preview.Node.IsActive = cell != null;
        if (cell is { } target) preview.Node.LocalPosition2D = PositionOn(preview, target);
    }

    Cell? DropCell(ShapeObject shape)
    {
        var anchor = shape.Node.LocalPosition2D + shape.Anchor;
        if (!Landing.Contains(anchor)) return null;
        var tiling = shape.Tiling;
        var cell = Nearest(anchor, activeLevelData!.Cells.Where(cell => tiling.IsFlipped(cell) == tiling.IsFlipped(shape.Cells[0])));
        return Fits(shape, cell) ? cell : null;
    }

    Cell Nearest(Vector2 point, IEnumerable<Cell> cells) => cells.MinBy(cell => Vector2.DistanceSquared(PositionOf(cell), point));

    bool Fits(ShapeObject shape, Cell anchor) => CellsAt(shape, anchor).All(cell =>
        activeLevelData!.TypeOf(cell) == CellType.Normal && !shapeObjects.Exists(other => other != shape && Cover(other).Contains(cell)));

    static IEnumerable<Cell> CellsAt(ShapeObject shape, Cell anchor) => shape.Cells.Select(cell => shape.Tiling.Moved(cell, shape.Cells[0], anchor));
    static IEnumerable<Cell> Cover(ShapeObject shape) => shape.Cell is { } anchor ? CellsAt(shape, anchor) : [];

    Vector2 PositionOn(ShapeObject shape, Cell anchor) => PositionOf(anchor) - shape.Anchor;

    void PutOnGrid(ShapeObject shape, Cell anchor) =>
        (shape.Cell, shape.Node.LocalPosition2D, shape.Node.UniformScale) = (anchor, PositionOn(shape, anchor), 1);

    // ---- Drawing the tray and the grid ----

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Tray.Grown(34), Theme.Radius, DarkWood);
        painter.RoundedRect(new Rect(Tray.Min - new Vector2(34, 22), Tray.Max + new Vector2(34)), Theme.Radius, Wood);
        painter.RoundedRect(Tray.Grown(10), Theme.Radius / 2, Empty);
        if (activeLevelData is not { } level) return;
        foreach (var (drop, color) in (ReadOnlySpan<(float, Color)>)[(10, DarkWood), (0, Wood)])
            foreach (var cell in level.Cells) ShapeObject.DrawTile(painter, level.Tiling, cell, PositionOf(cell) - new Vector2(0, drop), tileWidth, color, FrameWidth);
        foreach (var cell in level.Cells)
            if (level.TypeOf(cell) == CellType.Normal) ShapeObject.DrawTile(painter, level.Tiling, cell, PositionOf(cell), tileWidth, Empty);
        painter.SetOrigin(default);
    }
}
