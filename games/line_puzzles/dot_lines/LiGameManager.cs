namespace Whale.LinePuzzles.DotLines;

/// <summary>Leads through the levels. In each the child joins the dots of a colour, and no line may cross another.</summary>
public sealed class LiGameManager : Game
{
    /// <summary>A line is taken away only by a touch on its dot itself.</summary>
    const float DotRadius = 0.6f;

    const float NextLevelDelay = 1.5f;

    /// <summary>Seconds for a level.</summary>
    const float gameDuration = 180;

    /// <summary>How near to a dot a finger has to come to draw from it or to it, in cells.</summary>
    const float touchDetectionRadius = 1.5f;

    /// <summary>Its middle is the middle of the world.</summary>
    public Board<LiDot> board;

    public Template dotPrefab;
    public Node gameOverPanel, levelCompleteImage;
    public Label levelText, completeText;
    public Clock clock;

    readonly List<LiLine> activeLines = [];
    int currentLevel;

    /// <summary>The line that follows the finger.</summary>
    LiLine? currentLine;

    /// <summary>What it has met on its way and couldn't pass.</summary>
    Cell? obstacle;

    Vector2 TouchPosition => World.Pointer.ToWorld(Input.Pointer);

    protected override void OnCreate()
    {
        board.Pressed.Add(_ => StartLine());
        board.Entered.Add(Follow);
        board.Released.Add(EndLine);
    }

    // ---- The levels ----

    public void StartNewGame() => LoadLevel(1);

    void LoadLevel(int level)
    {
        currentLevel = level;
        Play();
    }

    protected override void ResetRound()
    {
        foreach (var line in activeLines) line.Node.Destroy();
        activeLines.Clear();
        currentLine = null;
        foreach (var cell in board.Cells) board.Take(cell)?.Node.Destroy();
        levelCompleteImage.Hide();
        board.Node.Hide();
    }

    protected override void Begin()
    {
        board.Node.Show();
        levelText.Text = $"第{currentLevel}关";
        clock.Begin(gameDuration, GameOver);
        foreach (var pair in LiLevelData.Levels[currentLevel - 1])
        {
            AddDot(pair.Color, pair.From);
            AddDot(pair.Color, pair.To);
        }
    }

    void AddDot(Color color, Vector2 position)
    {
        var dot = dotPrefab.InstantiateHidden(board.Node).Get<LiDot>()!;
        dot.dotColor = color;
        board.Put(dot, new((int)position.X + board.Columns / 2, (int)position.Y + board.Rows / 2));
        dot.Node.Show();
    }

    void CheckLevelComplete()
    {
        if (!board.Pieces.All(dot => dot.connectedLine) || !End(() => LoadLevel(currentLevel % LiLevelData.Levels.Length + 1), NextLevelDelay)) return;
        completeText.Text = currentLevel < LiLevelData.Levels.Length ? "连好了！" : "全部过关！";
        levelCompleteImage.Show();
        levelCompleteImage.Pop();
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    void GameOver()
    {
        CancelCurrentLine();
        LoseUnlessRecord(gameOverPanel);
    }

    // ---- The finger ----

    void StartLine()
    {
        if (!IsPlaying) return;
        if (GetDotAtPosition(DotRadius, isConnected: true) is { } joined)
        {
            Disconnect(joined.connectedLine!);
            Sound.Play(Sounds.Pop);
            return;
        }
        if (GetDotAtPosition(touchDetectionRadius, isConnected: false) is not { } dot) return;
        currentLine = board.Node.AddChild("Line").Add(new LiLine { board = board, lineColor = dot.dotColor });
        currentLine.Cells.Add(board.CellOf(dot));
        obstacle = null;
        activeLines.Add(currentLine);
        dot.Pop();
        Sound.Play(Sounds.Tick);
    }

    /// <summary>Another line and the dots of other colours are in the way.</summary>
    void Follow(Cell cell)
    {
        if (!currentLine) return;
        var dot = board.PieceAt(cell);
        if (dot && dot.dotColor != currentLine.lineColor || activeLines.Exists(line => line != currentLine && line.Cells.Contains(cell)))
        {
            obstacle ??= cell;
            return;
        }
        if (!currentLine.Cells.ExtendTo(cell)) return;
        obstacle = null;
        if (dot && currentLine.Cells.Count > 1) ConnectDots();
        else Sound.Play(Sounds.Tick);
    }

    /// <summary>A finger that is lifted close to the other dot has reached it, if the way there is free.</summary>
    void EndLine()
    {
        if (currentLine && GetDotAtPosition(touchDetectionRadius, isConnected: false) is { } dot && dot.dotColor == currentLine.lineColor)
        {
            var goal = board.CellOf(dot);
            while (currentLine && currentLine.Cells[^1] is var last && last != goal)
            {
                Follow(last + (last.X != goal.X ? new Cell(Math.Sign(goal.X - last.X), 0) : new(0, Math.Sign(goal.Y - last.Y))));
                if (currentLine && currentLine.Cells[^1] == last) break;
            }
        }
        if (!currentLine) return;
        ShowEnds(currentLine.lineColor);
        if (obstacle is { } cell) ShowObstacle(cell);
        CancelCurrentLine();
    }

    /// <summary>The dots that a line has to join, which was let go on its way.</summary>
    void ShowEnds(Color color)
    {
        Sound.Play(Sounds.Whoosh);
        foreach (var dot in board.Pieces.Where(dot => dot.dotColor == color)) dot.Pop(1.3f).Repeat(2);
    }

    void ShowObstacle(Cell cell)
    {
        if (board.PieceAt(cell) is { } dot)
        {
            dot.Refuse();
            return;
        }
        var crossing = board.Node.AddChild("Crossing");
        crossing.LocalPosition2D = board.PositionOf(cell);
        crossing.Refuse();
        crossing.DestroyAfter(1);
    }

    void ConnectDots()
    {
        foreach (var cell in currentLine!.Cells)
            if (board.PieceAt(cell) is { } dot) dot.connectedLine = currentLine;
        currentLine = null;
        Sound.Play(Sounds.Right);
        CheckLevelComplete();
    }

    void CancelCurrentLine()
    {
        if (currentLine) Disconnect(currentLine);
        currentLine = null;
    }

    void Disconnect(LiLine line)
    {
        activeLines.Remove(line);
        line.Node.Destroy();
    }

    LiDot? GetDotAtPosition(float radius, bool isConnected)
    {
        var position = TouchPosition;
        var nearest = board.Pieces.Where(dot => (bool)dot.connectedLine == isConnected).MinBy(DistanceTo);
        return nearest && DistanceTo(nearest) < radius ? nearest : null;

        float DistanceTo(LiDot dot) => Vector2.Distance(dot.Node.Position2D, position);
    }
}
