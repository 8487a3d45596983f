namespace Whale.LinePuzzles.PathConnect;

/// <summary>The board on which the child connects the lamps with cables.</summary>
public sealed class jgdGameBoard : jgdBoard
{
    readonly record struct UndoCommand(jgdPath? CreatedPath, jgdPath[] DestroyedPaths);

    readonly Stack<UndoCommand> undoStack = [];
    readonly List<jgdPath> removed = [];

    public Signal Completed { get; } = new();
    public bool IsCompleted { get; private set; }

    /// <summary>Fraction of lamps that are lit, or 0.5 before a level begins.</summary>
    public float Light => Lamps.Any() ? (float)Lamps.Count(lamp => lamp.IsLit) / Lamps.Count() : 0.5f;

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
        removed.Clear();
        IsCompleted = false;
    }

    protected override void OnDragStart(Cell cell)
    {
        if (IsCompleted || TileAt(cell) is not { } lamp) return;
        Cut(cell);
        CurrentPath = new(lamp.color, [cell]);
        lamp.PunchScale();
        Sound.Play(Sounds.Click);
    }

    protected override void OnDragChangedGridTile(Cell cell)
    {
        if (CurrentPath is not { } path || TileAt(cell) is { } lamp && lamp.color != path.color) return;
        Cut(cell);
        if (!path.Tiles[^1].IsBeside(cell) || path.IsClosed && !path.Tiles.Contains(cell)) return;
        path.Tiles.ExtendTo(cell);
        Sound.Play(Sounds.Combo(path.Tiles.Count));
        var wasClosed = path.IsClosed;
        path.IsClosed = path.Tiles.Count > 1 && TileAt(cell);
        if (path.IsClosed && !wasClosed) Sound.Play(Sounds.Right);
        ShowLight();
    }

    protected override void OnDragEnd()
    {
        if (CurrentPath is not { } path) return;
        if (path.IsClosed) Paths.Add(path);
        else ShowEnds(path.color);
        if (path.IsClosed || removed.Count > 0) undoStack.Push(new(path.IsClosed ? path : null, [.. removed]));
        removed.Clear();
        CurrentPath = null;
        ShowLight();
        if (Paths.Count * 2 != Lamps.Count()) return;
        IsCompleted = Paths.Sum(kept => kept.Tiles.Count) == GridSize * GridSize;
        if (IsCompleted) Completed.Raise();
        else ShowFreeCells();
    }

    public void Undo()
    {
        if (!HasUndo) return;
        var (created, destroyed) = undoStack.Pop();
        if (created != null) Paths.RemoveAll(path => path.color == created.color);
        Paths.AddRange(destroyed);
        ShowLight();
    }

    /// <summary>Makes the two lamps of this colour pulse, to show that they still have to be connected.</summary>
    void ShowEnds(int color)
    {
        foreach (var lamp in Lamps.Where(lamp => lamp.color == color)) lamp.PunchScale(1.3f).Repeat(2);
    }

    /// <summary>Removes the cables that lie on a cell.</summary>
    void Cut(Cell cell)
    {
        foreach (var path in Paths.FindAll(path => path.Tiles.Contains(cell)))
        {
            Paths.Remove(path);
            removed.Add(path);
            ShowCut(cell);
        }
        ShowLight();
    }

    void ShowLight()
    {
        foreach (var lamp in Lamps)
            lamp.IsLit = CurrentPath is { IsClosed: true } path && path.color == lamp.color || Paths.Exists(path => path.color == lamp.color);
    }
}
