namespace Whale.LinePuzzles.OneStroke;

/// <summary>The board. The child leads an animal over every open cell exactly once.</summary>
public sealed class ybhcOneLineGameplayControl : Component
{
    /// <summary>Space that the frame adds to the width and to the height of the board, in cells.</summary>
    const float FrameSize = 0.28f;

    /// <summary>When the child taps a neighbouring cell, the animal leans towards it by this fraction of a cell's width.</summary>
    const float LeanFraction = 0.4f;

    /// <summary>Seconds that the animal takes to lean towards a cell and back.</summary>
    const float LeanSeconds = 0.6f;

    /// <summary>Largest width and height of the board including its frame, in world units.</summary>
    static readonly Vector2 MaxBoardSize = new(14, 8.5f);

    static readonly (Key Key, Cell Step)[] Arrows =
        [(Key.Left, Cell.Left), (Key.Right, Cell.Right), (Key.Up, Cell.Up), (Key.Down, Cell.Down)];

    /// <summary>Each hint shows this many more steps than the previous one.</summary>
    public int hintStep = 3;

    public Template blockPrefap;
    public ybhcGameColorManager colors;
    public Button restartButton;

    /// <summary>Called when all cells are filled.</summary>
    public Action onWon = null!;

    /// <summary>The cells that the animal has visited. It stands on the last one.</summary>
    readonly List<Cell> path = [];

    Board<ybhcOneLineBlock> board = null!;
    Line line = null!;
    Node animal = null!;
    Level level = null!;

    /// <summary>Index of the path's colour in the current colour theme.</summary>
    int pathColorIndex;

    /// <summary>Number of hints that the child has used in this level.</summary>
    int hintCount;

    bool isPlaying;
    bool isDraging;

    /// <summary>Whether the child is drawing a new level. All cells are open then, and the path may begin on any of them.</summary>
    bool isLevelEditor;

    /// <summary>Whether the animal has missed some cells and can't go on.</summary>
    public bool IsStuck
    {
        get
        {
            if (!isPlaying || path.Count == level.Path.Count) return false;
            return !board.Cells.Any(cell => cell.IsBeside(path[^1]) && IsOpen(cell));
        }
    }

    /// <summary>The level that the child has drawn so far: the animal's path, and walls on all other cells.</summary>
    public Level DrawnLevel => new(level.Columns, level.Rows, [.. path]);

    /// <summary>Raised when the child has changed the drawing of a new level.</summary>
    public Signal DrawingChanged { get; } = new();

    /// <summary>The animal while nobody is dragging it, otherwise null.</summary>
    public Node? WaitingAnimal => isPlaying && !isDraging ? animal : null;

    /// <summary>
    /// Offset from the animal to the next corner of the path that solves the level, in screen points. Assumes that the child has followed
    /// this path so far.
    /// </summary>
    public Vector2 NextDrag
    {
        get
        {
            if (!isPlaying) return default;
            // There is always a next cell, because the round ends when the animal reaches the last one.
            var solution = level.Path;
            var start = path.Count - 1;
            var direction = solution[start + 1] - solution[start];
            var corner = start + 1;
            while (corner + 1 < solution.Count && solution[corner + 1] - solution[corner] == direction) corner++;
            return ScreenPositionOf(solution[corner]) - ScreenPositionOf(solution[start]);
        }
    }

    // Paint needs a board. There is one, because the child can change the colours only during a level.
    protected override void OnCreate() => colors.onColorChange.Add(Paint);

    protected override void OnUpdate()
    {
        foreach (var (key, step) in Arrows)
        {
            // An earlier key of the same frame may have finished the level.
            if (isPlaying && Input.WasPressed(key)) GoTo(path[^1] + step);
        }
    }

    Vector2 ScreenPositionOf(Cell cell) => World.Viewport.WorldToScreen(new(board.PositionOf(cell), 0));

    // ---- A new level ----

    /// <param name="hasLadybird">Whether the animal is a ladybird, as in the <see cref="StrokeDemo"/>, and not a random one.</param>
    public void StartNewGame(Level newLevel, bool hasLadybird)
    {
        isLevelEditor = false;
        SetUp(newLevel, hasLadybird);
        Step(level.Path[0]);
        animal.PunchScale(1.3f);
    }

    /// <summary>Shows a board without walls, on which the child draws a new level.</summary>
    /// <param name="drawing">What the child has drawn before.</param>
    public void CreateLevelEditorBoard(Level drawing)
    {
        isLevelEditor = true;
        // A path through all cells leaves no walls.
        var openBoard = drawing with { Path = Level.Zigzag(drawing.Columns, drawing.Rows) };
        SetUp(openBoard, hasLadybird: true);
        foreach (var cell in drawing.Path) Step(cell);
    }

    void SetUp(Level newLevel, bool hasLadybird)
    {
        Clear();
        level = newLevel;
        hintCount = 0;
        isPlaying = true;
        isDraging = false;
        var theme = colors.currentColorModeDefine;
        pathColorIndex = Random.Range(0, theme.PathColors.Length);
        var cellSize = MathF.Min(MaxBoardSize.X / (level.Columns + FrameSize), MaxBoardSize.Y / (level.Rows + FrameSize));
        AddBoard(cellSize);
        line = board.Node.AddChild("Way").Add(new Line { Width = cellSize * 0.42f, Order = 1 });
        Paint();
        AddAnimal(hasLadybird ? Props.Animals[0] : Random.Pick(Props.Animals), cellSize * 0.86f);
        path.Clear();
    }

    void AddBoard(float cellSize)
    {
        board = Node.AddChild("Board").Add(new Board<ybhcOneLineBlock>(level.Columns, level.Rows, cellSize) { Order = -1 });
        board.Pressed.Add(Press);
        board.Entered.Add(Enter);
        board.Released.Add(() => isDraging = false);
        foreach (var cell in board.Cells)
        {
            var block = blockPrefap.Instantiate(board.Node).Get<ybhcOneLineBlock>()!;
            block.Node.LocalScale = new(cellSize);
            block.isWall = !level.Path.Contains(cell);
            board.Put(block, cell);
        }
    }

    void AddAnimal(Art art, float size)
    {
        animal = board.Node.AddChild("Animal");
        var picture = animal.AddChild("Look").AddPicture(art, size);
        picture.Order = 2;
        picture.ScaleTo(1.07f, 0.7f).PingPong().Repeat();
    }

    /// <summary>Shows the board in the colours of the current theme.</summary>
    void Paint()
    {
        var theme = colors.currentColorModeDefine;
        var pathColor = theme.PathColors[pathColorIndex];
        board.Color = theme.CellColor;
        line.Colors = [Color.Lerp(pathColor, Theme.White, 0.55f)];
        foreach (var block in board.Pieces) block.Paint(pathColor, theme.Wall);
    }

    public void Clear()
    {
        foreach (var child in Node.Children) child.Destroy();
        isPlaying = false;
    }

    // ---- The path ----

    void Press(Cell cell)
    {
        if (!isPlaying) return;
        // Before the first step of a new level, the child can put the animal on any cell.
        var isChoosingStart = isLevelEditor && path.Count == 1;
        if (isChoosingStart && cell != path[0])
        {
            ClearPath();
            Step(cell);
        }
        var isAnimalPressed = cell == path[^1];
        isDraging = isAnimalPressed;
        if (isAnimalPressed)
        {
            animal.PunchScale(1.15f);
            Sound.Play(Sounds.Pop);
            return;
        }

        animal.PunchScale(1.3f);
        Sound.Play(Sounds.Tick);
        if (cell.IsBeside(path[^1]) && IsOpen(cell)) LeanTowards(cell);
    }

    /// <summary>Makes the animal lean towards a tapped cell, to show that the child can drag the animal there.</summary>
    void LeanTowards(Cell cell)
    {
        var offset = board.PositionOf(cell) - board.PositionOf(path[^1]);
        animal.Animate(0, MathF.PI, LeanSeconds, angle => animal.EffectOffset = offset * LeanFraction * MathF.Sin(angle));
    }

    void Enter(Cell cell)
    {
        if (isDraging) GoTo(cell);
    }

    /// <summary>Moves the animal to a free cell beside it, or one step back on its path.</summary>
    void GoTo(Cell cell)
    {
        if (!isPlaying) return;
        var isStepBack = path.Count > 1 && cell == path[^2];
        if (isStepBack)
        {
            board.PieceAt(path[^1])!.Empty();
            path.RemoveAt(path.Count - 1);
            line.Points.RemoveAt(line.Points.Count - 1);
            MoveAnimal();
            Sound.Play(Sounds.Tick);
            if (isLevelEditor) DrawingChanged.Raise();
        }
        else if (cell.IsBeside(path[^1]) && IsOpen(cell))
        {
            Step(cell);
            // The sound gets higher with each tenth of the path, however long the path is.
            var walkedTenths = path.Count * 10 / level.Path.Count;
            Sound.Play(Sounds.Combo(walkedTenths));
            if (isLevelEditor) DrawingChanged.Raise();
            else CheckWin();
        }
    }

    /// <summary>Whether the cell is neither a wall nor filled.</summary>
    bool IsOpen(Cell cell) => board.PieceAt(cell) is { isWall: false, isFilled: false };

    void Step(Cell cell)
    {
        path.Add(cell);
        line.Points.Add(board.PositionOf(cell));
        board.PieceAt(cell)!.Fill();
        MoveAnimal();
    }

    /// <summary>Moves the animal to the end of the path, and turns it in the direction of its last step.</summary>
    void MoveAnimal()
    {
        var direction = path.Count > 1 ? path[^1] - path[^2] : Cell.Down;
        // The pictures of the animals look down.
        animal.LocalAngle = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees + 90;
        animal.MoveToLocal(board.PositionOf(path[^1]), 0.08f);
    }

    /// <summary>Ends the level if the path is complete. If the animal is stuck instead, shows that.</summary>
    void CheckWin()
    {
        if (IsStuck) ShowStuck();
        if (path.Count < level.Path.Count) return;
        isPlaying = false;
        animal.TurnBy(360, 0.6f).Repeat(2);
        // The walls bounce one after another.
        var delay = 0f;
        foreach (var block in board.Pieces)
        {
            if (!block.isWall) continue;
            delay += 0.05f;
            block.wallRender.PunchScale(1.4f).Delay(delay);
        }
        onWon();
    }

    /// <summary>Shows that the animal is stuck, and highlights the cells that the path has missed.</summary>
    void ShowStuck()
    {
        animal.MarkWrong();
        foreach (var cell in board.Cells.Where(IsOpen)) board.PieceAt(cell)!.PunchScale(1.2f).Repeat(2);
    }

    /// <summary>Replaces the child's path with the first steps of the solution.</summary>
    public void Hint()
    {
        ClearPath();
        hintCount++;
        var shownSteps = hintStep * hintCount;
        var shownCells = level.Path.Take(1 + shownSteps); // the start, and one cell for each step
        foreach (var cell in shownCells) Step(cell);
        CheckWin();
    }

    void ClearPath()
    {
        foreach (var cell in path) board.PieceAt(cell)!.Empty();
        path.Clear();
        line.Points.Clear();
    }
}
