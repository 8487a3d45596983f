namespace Whale.LinePuzzles.OneStroke;

/// <summary>The board. The child leads an animal over every open cell exactly once.</summary>
public sealed class ybhcOneLineGameplayControl : Component
{
    /// <summary>Each hint shows this many more steps than the previous one.</summary>
    const int hintStep = 3;

    /// <summary>Largest width and height of the board including its frame, in world units.</summary>
    static readonly Vector2 Room = new(14, 8.5f);

    /// <summary>Space that the frame adds to the width and to the height of the board, in cells.</summary>
    const float Frame = 0.28f;

    /// <summary>When the child taps a neighbouring cell, the animal leans towards it by this fraction of a cell's width.</summary>
    const float Lean = 0.4f;

    /// <summary>Seconds that the animal takes to lean towards a cell and back.</summary>
    const float LeanSeconds = 0.6f;

    static readonly (Key Key, Cell Step)[] Arrows = [(Key.Left, Cell.Left), (Key.Right, Cell.Right), (Key.Up, Cell.Up), (Key.Down, Cell.Down)];

    public Template blockPrefap;
    public ybhcGameColorManager colors;
    public Button restartButton;

    readonly List<Cell> path = [];
    Board<ybhcOneLineBlock> board = null!;
    Line line = null!;
    Node animal = null!;
    Level level = null!;
    int currentBlockColor;
    int hintCount;
    bool isPlaying, isDraging;

    /// <summary>Called when all cells are filled.</summary>
    public Action won = null!;

    public bool IsStuck => isPlaying && path.Count < level.Path.Count && !board.Cells.Any(cell => cell.IsBeside(path[^1]) && IsOpen(cell));

    /// <summary>The animal while nobody is dragging it, otherwise null.</summary>
    public Node? Waiting => isPlaying && !isDraging ? animal : null;

    /// <summary>
    /// Offset from the animal to the next corner of the path that solves the level, in screen points. Assumes that the child has followed
    /// this path so far.
    /// </summary>
    public Vector2 NextDrag
    {
        get
        {
            if (!isPlaying) return default;
            Cell[] route = [.. level.Path.Skip(path.Count - 1)];
            var bend = route.Skip(1).TakeWhile((cell, i) => cell - route[i] == route[1] - route[0]).Last();
            return OnScreen(bend) - OnScreen(route[0]);

            Vector2 OnScreen(Cell cell) => World.Pointer.WorldToScreen(new(board.PositionOf(cell), 0));
        }
    }

    protected override void OnCreate() => colors.onColorChange.Add(Paint);

    public void StartNewGame(Level next, bool isFirst)
    {
        Clear();
        (level, hintCount, isPlaying, isDraging) = (next, 0, true, false);
        currentBlockColor = Random.Range(0, colors.currentColorModeDefine.Paths.Length);
        var size = MathF.Min(Room.X / (level.Columns + Frame), Room.Y / (level.Rows + Frame));
        board = Node.AddChild("Board").Add(new Board<ybhcOneLineBlock>(level.Columns, level.Rows, size) { Order = -1 });
        board.Pressed.Add(Press);
        board.Entered.Add(Enter);
        board.Released.Add(() => isDraging = false);
        foreach (var cell in board.Cells)
        {
            var block = blockPrefap.Instantiate(board.Node).Get<ybhcOneLineBlock>()!;
            block.Node.LocalScale = new(size);
            block.isWall = !level.Path.Contains(cell);
            board.Put(block, cell);
        }
        line = board.Node.AddChild("Way").Add(new Line { Width = size * 0.42f, Order = 1 });
        Paint();
        animal = board.Node.AddChild("Animal");
        var look = animal.AddChild("Look").AddPicture(isFirst ? Props.Animals[0] : Random.Pick(Props.Animals), size * 0.86f);
        look.Order = 2;
        look.ScaleTo(1.07f, 0.7f).PingPong().Repeat();
        path.Clear();
        Step(level.Path[0]);
        animal.PunchScale(1.3f);
    }

    void Paint()
    {
        var mode = colors.currentColorModeDefine;
        var color = mode.Paths[currentBlockColor];
        board.Color = mode.Cell;
        line.Colors = [Color.Lerp(color, Theme.White, 0.55f)];
        foreach (var block in board.Pieces) block.Paint(color, mode.Wall);
    }

    public void Clear()
    {
        foreach (var old in Node.Children) old.Destroy();
        isPlaying = false;
    }

    // ---- The path ----

    void Press(Cell cell)
    {
        if (!isPlaying) return;
        isDraging = cell == path[^1];
        animal.PunchScale(isDraging ? 1.15f : 1.3f);
        Sound.Play(isDraging ? Sounds.Pop : Sounds.Tick);
        if (!isDraging && cell.IsBeside(path[^1]) && IsOpen(cell)) LeanTowards(cell);
    }

    /// <summary>Makes the animal lean towards a tapped cell, to show that the child can drag the animal there.</summary>
    void LeanTowards(Cell cell)
    {
        var offset = board.PositionOf(cell) - board.PositionOf(path[^1]);
        animal.Animate(0, MathF.PI, LeanSeconds, fraction => animal.EffectOffset = offset * Lean * MathF.Sin(fraction));
    }

    void Enter(Cell cell)
    {
        if (isDraging) GoTo(cell);
    }

    /// <summary>Moves the animal to a free cell beside it, or one step back on its path.</summary>
    void GoTo(Cell cell)
    {
        if (!isPlaying) return;
        if (path.Count > 1 && cell == path[^2])
        {
            board.PieceAt(path[^1])!.Empty();
            path.ExtendTo(cell);
            line.Points.RemoveAt(line.Points.Count - 1);
            ShowHead();
            Sound.Play(Sounds.Tick);
        }
        else if (cell.IsBeside(path[^1]) && IsOpen(cell))
        {
            Step(cell);
            Sound.Play(Sounds.Combo(path.Count * 10 / level.Path.Count));
            CheckWin();
        }
    }

    bool IsOpen(Cell cell) => board.PieceAt(cell) is { isWall: false, isFilled: false };

    /// <summary>Shows that the animal is stuck, and highlights the cells that the path has missed.</summary>
    void ShowStuck()
    {
        animal.MarkWrong();
        foreach (var cell in board.Cells.Where(IsOpen)) board.PieceAt(cell)!.PunchScale(1.2f).Repeat(2);
    }

    void Step(Cell cell)
    {
        path.Add(cell);
        line.Points.Add(board.PositionOf(cell));
        board.PieceAt(cell)!.Fill();
        ShowHead();
    }

    /// <summary>Moves the animal to the end of the path, and turns it in the direction of its last step.</summary>
    void ShowHead()
    {
        var direction = path.Count > 1 ? path[^1] - path[^2] : Cell.Down;
        animal.LocalAngle = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees + 90;
        animal.MoveToLocal(board.PositionOf(path[^1]), 0.08f);
    }

    protected override void OnUpdate()
    {
        foreach (var (key, step) in Arrows)
            if (isPlaying && Input.WasPressed(key)) GoTo(path[^1] + step);
    }

    void CheckWin()
    {
        if (IsStuck) ShowStuck();
        if (path.Count < level.Path.Count) return;
        isPlaying = false;
        animal.TurnBy(360, 0.6f).Repeat(2);
        var delay = 0f;
        foreach (var block in board.Pieces)
            if (block.isWall) block.wallRender.PunchScale(1.4f).Delay(delay += 0.05f);
        won();
    }

    // ---- Help ----

    /// <summary>Replaces the child's path with the first steps of the solution.</summary>
    public void Hint()
    {
        foreach (var cell in path) board.PieceAt(cell)!.Empty();
        path.Clear();
        line.Points.Clear();
        hintCount++;
        foreach (var cell in level.Path.Take(hintStep * hintCount + 1)) Step(cell);
        CheckWin();
    }
}
