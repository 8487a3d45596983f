namespace Whale.LinePuzzles.PathConnect;

/// <summary>The board on which the child connects the lamps with cables.</summary>
public sealed class jgdGameBoard : jgdBoard
{
    /// <summary>The changes that one stroke of the finger has made.</summary>
    /// <param name="CreatedPath">The new cable, or null if the child has only cut others.</param>
    readonly record struct UndoCommand(jgdPath? CreatedPath, jgdPath[] DestroyedPaths);

    readonly Stack<UndoCommand> undoStack = [];

    /// <summary>Cables that the child has cut since the finger came down.</summary>
    readonly List<jgdPath> cutPaths = [];

    /// <summary>Raised when all lamps are connected and the cables cover all cells.</summary>
    public Signal Completed { get; } = new();

    public bool IsCompleted { get; private set; }

    /// <summary>
    /// Fraction of lamps that are lit. The same fraction of windows is lit in the <see cref="Town"/>. Before a level there are no lamps, so
    /// half of the windows are lit.
    /// </summary>
    public float LitFraction => Lamps.Any() ? (float)Lamps.Count(lamp => lamp.IsLit) / Lamps.Count() : 0.5f;

    public bool HasUndo => undoStack.Count > 0 && !IsCompleted;

    public void SetUp(Level level)
    {
        SetUp(level.grid);
        foreach (var path in level.paths)
        {
            AddLamp(path.points[0], path.color);
            AddLamp(path.points[^1], path.color);
        }
    }

    public override void Clear()
    {
        base.Clear();
        undoStack.Clear();
        cutPaths.Clear();
        IsCompleted = false;
    }

    // ---- Drawing a cable ----

    protected override void OnDragStart(Cell cell)
    {
        if (IsCompleted || LampAt(cell) is not { } lamp) return;
        CutPaths(cell);
        CurrentPath = new(lamp.color, [cell]);
        lamp.PunchScale();
        Sound.Play(Sounds.Click);
    }

    protected override void OnDragChangedGridTile(Cell cell)
    {
        if (CurrentPath is not { } path) return;
        var lamp = LampAt(cell);
        if (lamp && lamp.color != path.color) return;

        // The finger cuts each cable that it touches, even where its own cable can't follow.
        CutPaths(cell);
        if (!path.Cells[^1].IsBeside(cell)) return;
        // A cable that connects two lamps can only be shortened.
        if (path.JoinsLamps && !path.Cells.Contains(cell)) return;

        path.Cells.ExtendOrShortenTo(cell);
        Sound.Play(Sounds.Combo(path.Cells.Count));
        var joinedLampsBefore = path.JoinsLamps;
        // A lamp on this cell has the colour of the cable, because the cable can't enter cells with other lamps.
        path.JoinsLamps = path.Cells.Count > 1 && LampAt(cell) is not null;
        if (path.JoinsLamps && !joinedLampsBefore) Sound.Play(Sounds.Right);
        UpdateLamps();
    }

    protected override void OnDragEnd()
    {
        if (CurrentPath is not { } path) return;
        if (path.JoinsLamps) Paths.Add(path);
        else HighlightLamps(path.color);

        var hasChangedPaths = path.JoinsLamps || cutPaths.Count > 0;
        if (hasChangedPaths) undoStack.Push(new(path.JoinsLamps ? path : null, [.. cutPaths]));
        cutPaths.Clear();
        CurrentPath = null;
        UpdateLamps();
        CheckCompletion();
    }

    /// <summary>Removes the cables that lie on a cell.</summary>
    void CutPaths(Cell cell)
    {
        foreach (var path in Paths.FindAll(path => path.Cells.Contains(cell)))
        {
            Paths.Remove(path);
            cutPaths.Add(path);
            ShowCut(cell);
        }
        UpdateLamps();
    }

    /// <summary>Makes the two lamps of this colour pulse, to show that they still have to be connected.</summary>
    void HighlightLamps(int color)
    {
        foreach (var lamp in Lamps.Where(lamp => lamp.color == color)) lamp.PunchScale(1.3f).Repeat(2);
    }

    void CheckCompletion()
    {
        var areAllLampsConnected = Paths.Count * 2 == Lamps.Count();
        if (!areAllLampsConnected) return;
        IsCompleted = Paths.Sum(path => path.Cells.Count) == GridSize * GridSize;
        if (IsCompleted) Completed.Raise();
        else ShowFreeCells();
    }

    /// <summary>Switches the lamps on that are connected, and the others off.</summary>
    void UpdateLamps()
    {
        foreach (var lamp in Lamps) lamp.IsLit = IsConnected(lamp.color);
    }

    bool IsConnected(int color)
    {
        if (CurrentPath is { JoinsLamps: true } current && current.color == color) return true;
        return Paths.Exists(path => path.color == color);
    }

    public void Undo()
    {
        var isDrawing = CurrentPath != null; // with another finger
        if (!HasUndo || isDrawing) return;
        var (createdPath, destroyedPaths) = undoStack.Pop();
        if (createdPath != null) Paths.Remove(createdPath);
        Paths.AddRange(destroyedPaths);
        UpdateLamps();
    }
}
