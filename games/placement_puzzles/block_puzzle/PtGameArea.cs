namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Shows the grid and the tray. The child drags shapes from the tray to the grid.</summary>
public sealed class PtGameArea : Drawable
{
    /// <summary>
    /// Maximum width of a triangular cell, relative to <see cref="maxCellSize"/>. Triangles can be wider than other cells, because they
    /// have less area at the same width.
    /// </summary>
    const float TriangleZoom = 29f / 19;

    /// <summary>Width of the frame around a cell, relative to the cell. The frames of neighbouring cells overlap.</summary>
    const float FrameZoom = 1.22f;

    /// <summary>Scale of the tiles of a hint. They are small, so that the shapes below them stay visible.</summary>
    const float HintZoom = 0.55f;

    const float MoveSeconds = 0.15f;

    /// <summary>Area of the cells. The frame around them extends further, up to the stripe of the rug.</summary>
    static readonly Rect GridArea = Rect.Around(new(-443, -65), new(900, 790));

    /// <summary>Area where a shape can be dropped. It extends above the grid, because a dragged shape floats above the finger.</summary>
    static readonly Rect DropArea = new(GridArea.Min, GridArea.Max + new Vector2(0, 500));

    /// <summary>Maximum width of a square or hexagonal cell, in screen points. Triangles can be wider.</summary>
    public float maxCellSize = 190;

    /// <summary>Opacity of the preview that shows where a dragged shape would land.</summary>
    public float shapePlacementAlpha = 0.7f;

    /// <summary>Colours of the shapes. If there are more shapes than colours, some shapes have the same colour.</summary>
    public Color[] shapeColors = Props.Colors;

    /// <summary>Opacity of a hint. If it differs from <see cref="hintMaxAlpha"/>, the hint pulses between the two.</summary>
    public float hintMinAlpha = 1;

    public float hintMaxAlpha = 1;

    /// <summary>
    /// Seconds in which a hint changes from one opacity to the other. Below 0.17, a pulsing hint flashes more than three times per second.
    /// </summary>
    public float hintAnimDuration = 1;

    readonly List<ShapeObject> shapeObjects = [];

    /// <summary>The hints that the child has seen, each with its shape.</summary>
    readonly List<(ShapeObject Hint, ShapeObject Shape)> hints = [];

    PtLevelData? activeLevelData;
    bool isPlayable;

    /// <summary>The shape that the child is dragging, or null.</summary>
    ShapeObject? draggedShape;

    /// <summary>Shows where <see cref="draggedShape"/> would land.</summary>
    ShapeObject? preview;

    float tileWidth;

    /// <summary>Position of the cell in the first column and row.</summary>
    Vector2 gridOrigin;

    /// <summary>
    /// Called when the child puts down a shape, with the shape's index and its cell on the grid, or null if it is in the tray.
    /// </summary>
    public required Action<int, Cell?> Placed;

    public IReadOnlyList<ShapeObject> Shapes => shapeObjects;

    /// <summary>A shape that isn't where it belongs, but could be dragged there. Null while the child drags a shape.</summary>
    public ShapeObject? Next
    {
        get
        {
            if (draggedShape) return null;
            return shapeObjects.Find(shape => shape.PlacedCell != shape.Goal && Fits(shape, shape.Goal));
        }
    }

    Vector2 FingerPosition => Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);

    // ---- Starting and ending a level ----

    public void SetupLevel(PtLevelData level, PtLevelSaveData state)
    {
        Clear();
        activeLevelData = level;
        isPlayable = true;
        FitGrid(level);
        for (var i = 0; i < level.Shapes.Count; i++) shapeObjects.Add(AddShape(i));
        FillTray();
        RestorePlacedShapes(state);
        foreach (var hint in state.hintsPlaced) DisplayHint(hint);
    }

    public void Clear()
    {
        foreach (var shape in Node.Children) shape.Destroy();
        shapeObjects.Clear();
        hints.Clear();
        isPlayable = false;
        draggedShape = null;
        preview = null;
    }

    /// <summary>Makes the area ignore all further touches.</summary>
    public void Finish() => isPlayable = false;

    /// <summary>Makes the cells as large as possible, and centres them in <see cref="GridArea"/>.</summary>
    void FitGrid(PtLevelData level)
    {
        var bounds = level.Tiling.BoundsOf(level.Cells);
        // The bounds are measured in tiles. Each quotient is the width of a tile at which the cells fill the area in one direction.
        var largestWidths = GridArea.Size / bounds.Size;
        var maxWidth = level.Tiling.Type == LevelType.Triangle ? maxCellSize * TriangleZoom : maxCellSize;
        tileWidth = MathF.Min(maxWidth, MathF.Min(largestWidths.X, largestWidths.Y));
        gridOrigin = GridArea.Center - bounds.Center * tileWidth;
    }

    ShapeObject AddShape(int index)
    {
        var shape = new ShapeObject
        {
            Tiling = activeLevelData!.Tiling,
            Cells = activeLevelData.Shapes[index],
            TileWidth = tileWidth,
            Color = shapeColors[index % shapeColors.Length],
        };
        Node.AddChild("Shape").Add(shape);
        return shape;
    }

    /// <summary>Puts all shapes into the tray. They appear one after the other, the tallest first.</summary>
    void FillTray()
    {
        var shapes = shapeObjects.ToArray();
        Random.Shuffle(shapes); // so that shapes of the same height are in random order
        shapes = [.. shapes.OrderByDescending(shape => shape.CoveredSize.Y)];
        Tray.Arrange(shapes);
        foreach (var (index, shape) in shapes.Index())
        {
            shape.Node.LocalPosition2D = shape.TrayPosition;
            shape.Node.UniformScale = 0;
            shape.ScaleTo(shape.TrayZoom, 0.3f).Ease(Ease.OutBack).Delay(index * 0.05f);
        }
    }

    /// <summary>Puts shapes back where the child left them. Positions that aren't possible are removed from the saved progress.</summary>
    void RestorePlacedShapes(PtLevelSaveData state)
    {
        for (var i = 0; i < shapeObjects.Count; i++)
        {
            if (state.placedCellPositions[i] is not { } cell) continue;
            var shape = shapeObjects[i];
            if (Fits(shape, cell))
            {
                // Stops the shape from growing to its size in the tray.
                shape.StopTweens();
                PutOnGrid(shape, cell);
            }
            else
            {
                state.placedCellPositions[i] = null;
            }
        }
    }

    // ---- Hints ----

    /// <summary>Shows small tiles where a shape belongs, on top of everything else, until the child puts the shape there.</summary>
    public void DisplayHint(int index)
    {
        var hint = AddShape(index);
        hint.HasFace = false;
        hint.TileZoom = HintZoom;
        PutOnGrid(hint, hint.Goal);
        hint.PunchScale(1.08f);
        hint.Node.Add(new FadeGroup { Alpha = hintMinAlpha });
        hint.FadeTo(hintMaxAlpha, hintAnimDuration).PingPong().Repeat();
        hints.Add((hint, shapeObjects[index]));
        UpdateHints();
    }

    /// <summary>Hides the hints that the child has followed, and shows the others on top of everything else.</summary>
    void UpdateHints()
    {
        foreach (var (hint, shape) in hints)
        {
            var isFollowed = shape.PlacedCell == shape.Goal;
            hint.Node.BringToFront();
            hint.Node.IsActive = !isFollowed;
        }
    }

    /// <summary>Returns the drag that moves a shape to where it belongs, as an offset in screen points.</summary>
    public Vector2 DragToGoal(ShapeObject shape)
    {
        // The finger touches the middle of the shape, which then rises and floats above the finger.
        var fingerStart = shape.Node.LocalPosition2D;
        var fingerEnd = PositionOn(shape, shape.Goal) - new Vector2(0, FloatingHeight(shape));
        return fingerEnd - fingerStart;
    }

    // ---- Dragging ----

    protected override void OnPointerPress()
    {
        if (!isPlayable || ShapeAt(FingerPosition) is not { } shape) return;
        draggedShape = shape;
        preview = AddShape(shapeObjects.IndexOf(shape));
        preview.HasFace = false;
        preview.Node.Add(new FadeGroup { Alpha = shapePlacementAlpha });
        preview.Node.Hide();
        shape.PlacedCell = null;
        shape.StopTweens();
        shape.Node.BringToFront();
        shape.ScaleTo(1, MoveSeconds);
        Sound.Play(Sounds.Pop);
        FollowFinger();
    }

    protected override void OnPointerDrag() => FollowFinger();

    protected override void OnPointerRelease()
    {
        if (!draggedShape || !preview) return;
        var shape = draggedShape;
        var cell = DropCell(shape);
        preview.Node.Destroy();
        draggedShape = null;
        preview = null;

        shape.PlacedCell = cell;
        shape.StopTweens();
        if (cell is { } target)
        {
            shape.MoveToLocal(PositionOn(shape, target), MoveSeconds);
            shape.ScaleTo(1, MoveSeconds);
            Sound.Play(Sounds.Place);
        }
        else
        {
            shape.MoveToLocal(shape.TrayPosition, MoveSeconds);
            shape.ScaleTo(shape.TrayZoom, MoveSeconds);
            Sound.Play(Sounds.Whoosh);
        }
        UpdateHints();
        Placed(shapeObjects.IndexOf(shape), cell);
    }

    ShapeObject? ShapeAt(Vector2 finger)
    {
        if (!GridArea.Contains(finger)) return Tray.ShapeAt(finger, shapeObjects);
        var touchedCell = NearestCell(finger, activeLevelData!.Cells);
        return shapeObjects.Find(shape => shape.CoveredCells.Contains(touchedCell));
    }

    void FollowFinger()
    {
        if (!draggedShape || !preview) return;
        draggedShape.Node.LocalPosition2D = FingerPosition + new Vector2(0, FloatingHeight(draggedShape));
        var cell = DropCell(draggedShape);
        preview.Node.IsActive = cell != null;
        if (cell is { } target) preview.Node.LocalPosition2D = PositionOn(preview, target);
    }

    /// <summary>Returns how far the middle of a dragged shape floats above the finger, so that the whole shape stays visible.</summary>
    static float FloatingHeight(ShapeObject shape) => shape.CoveredSize.Y / 2;

    /// <summary>Returns the cell on which the shape's first tile would land, or null if the shape would return to the tray.</summary>
    Cell? DropCell(ShapeObject shape)
    {
        var firstTilePosition = shape.Node.LocalPosition2D + shape.Anchor; // The anchor is the offset to the first tile.
        if (!DropArea.Contains(firstTilePosition)) return null;

        var tiling = shape.Tiling;
        // A triangle that points up can't lie on one that points down.
        var possibleCells = activeLevelData!.Cells.Where(cell => tiling.IsFlipped(cell) == tiling.IsFlipped(shape.Cells[0]));
        var cell = NearestCell(firstTilePosition, possibleCells);
        return Fits(shape, cell) ? cell : null;
    }

    // ---- Positions on the grid ----

    /// <summary>Returns the offset from the middle of the screen to the middle of a cell.</summary>
    public Vector2 PositionOf(Cell cell) => gridOrigin + activeLevelData!.Tiling.PositionOf(cell) * tileWidth;

    /// <summary>Returns the position of a shape whose first tile lies on a cell.</summary>
    Vector2 PositionOn(ShapeObject shape, Cell firstCell) => PositionOf(firstCell) - shape.Anchor;

    Cell NearestCell(Vector2 position, IEnumerable<Cell> cells) => cells.MinBy(cell => Vector2.DistanceSquared(PositionOf(cell), position));

    /// <summary>Returns whether a shape has room on the grid if its first tile lies on a cell.</summary>
    bool Fits(ShapeObject shape, Cell firstCell)
    {
        return shape.CellsAt(firstCell).All(IsFree);

        bool IsFree(Cell cell)
        {
            var isCovered = shapeObjects.Exists(other => other != shape && other.CoveredCells.Contains(cell));
            return activeLevelData!.TypeOf(cell) == CellType.Normal && !isCovered;
        }
    }

    void PutOnGrid(ShapeObject shape, Cell firstCell)
    {
        shape.PlacedCell = firstCell;
        shape.Node.LocalPosition2D = PositionOn(shape, firstCell);
        shape.Node.UniformScale = 1;
    }

    // ---- Drawing ----

    protected override void Draw(Painter painter)
    {
        Tray.Draw(painter);
        if (activeLevelData is not { } level) return;
        foreach (var cell in level.Cells) DrawTile(cell, Props.DarkWoodColor, FrameZoom, offsetY: -10);
        foreach (var cell in level.Cells) DrawTile(cell, Props.WoodColor, FrameZoom);
        foreach (var cell in level.Cells)
        {
            if (level.TypeOf(cell) == CellType.Normal) DrawTile(cell, Props.EmptyColor);
        }

        void DrawTile(Cell cell, Color color, float zoom = 1, float offsetY = 0) =>
            ShapeObject.DrawTile(painter, level.Tiling, cell, PositionOf(cell) + new Vector2(0, offsetY), tileWidth, color, zoom);
    }
}
