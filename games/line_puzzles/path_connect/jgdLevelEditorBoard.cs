namespace Whale.LinePuzzles.PathConnect;

/// <summary>The board on which the child draws the cables of a level. Each cable gets the first unused colour.</summary>
public sealed class jgdLevelEditorBoard : jgdBoard
{
    /// <summary>A cable that covers fewer cells than this is removed when the child lifts the finger.</summary>
    const int MinPathLength = 3;

    /// <summary>An invisible object on the lower left cell, where the guide hand begins to draw.</summary>
    Node firstCell = null!;

    /// <summary>Raised when the child has drawn or removed a cable.</summary>
    public Signal Changed { get; } = new();

    public Level Level
    {
        get
        {
            // Removed cables leave gaps between the colours of this board. A level numbers its colours without gaps.
            var paths = Paths.Select((path, index) => new PathData([.. path.Cells], color: index));
            return new(GridSize, [.. paths]);
        }
    }

    protected override void OnCreate() => firstCell = Node.AddChild("First cell");

    public void SetUp(Level level)
    {
        SetUp(level.grid);
        firstCell.Position2D = PositionOf(new(0, 0));
        foreach (var path in level.paths) AddPath(new(path.color, path.points));
    }

    /// <summary>Lets the guide hand draw a cable through the lowest row. Call this in every update for as long as it should.</summary>
    /// <param name="idleSeconds">Seconds without input until the hand appears.</param>
    public void ShowHowToDraw(float idleSeconds)
    {
        var lastCell = new Cell(GridSize - 1, 0);
        var drag = PositionOf(lastCell) - firstCell.Position2D;
        firstCell.ShowGuideHand(drag: drag, idleSeconds: idleSeconds);
    }

    protected override void OnDragStart(Cell cell)
    {
        RemoveFinishedCable(cell);
        var color = FirstUnusedColor();
        CurrentPath = new(color, [cell]);
        AddLamp(cell, color);
        Sound.Play(Sounds.Click);
    }

    int FirstUnusedColor()
    {
        var color = 0;
        while (Paths.Exists(path => path.color == color)) color++;
        return color;
    }

    protected override void OnDragChangedGridTile(Cell cell)
    {
        if (CurrentPath is not { } path) return;
        // The finger removes each finished cable that it touches, even where its own cable can't follow.
        RemoveFinishedCable(cell);
        if (path.Cells[^1].IsBeside(cell) && path.Cells.ExtendOrShortenTo(cell)) Sound.Play(Sounds.Combo(path.Cells.Count));
    }

    protected override void OnDragEnd()
    {
        if (CurrentPath is not { } path) return;
        CurrentPath = null;
        // A finished cable gets both of its lamps from AddPath.
        RemoveLamp(path.Cells[0]);
        if (path.Cells.Count >= MinPathLength) AddPath(path);
        Changed.Raise();
    }

    void AddPath(jgdPath path)
    {
        Paths.Add(path);
        AddLamp(path.Cells[0], path.color);
        AddLamp(path.Cells[^1], path.color);
    }

    /// <summary>Removes the finished cable that covers this cell, and the lamps at both ends of the cable.</summary>
    void RemoveFinishedCable(Cell cell)
    {
        if (Paths.Find(path => path.Cells.Contains(cell)) is not { } path) return;
        Paths.Remove(path);
        RemoveLamp(path.Cells[0]);
        RemoveLamp(path.Cells[^1]);
    }
}
