namespace Whale.LinePuzzles.DotLines;

/// <summary>Runs the levels. In each level the child connects the dots of the same colour, and no line may cross another.</summary>
public sealed class LiGameManager : Game
{
    /// <summary>Radius around a connected dot, in cells. A touch inside it removes the dot's line.</summary>
    const float DotRadius = 0.6f;

    const float NextLevelDelay = 1.5f;

    /// <summary>Seconds per level.</summary>
    const float gameDuration = 180;

    /// <summary>Distance from a dot within which a line can start or end, in cells.</summary>
    const float touchDetectionRadius = 1.5f;

    /// <summary>The board. Its middle is at (0, 0).</summary>
    public Board<LiDot> board;

    public Template dotPrefab;
    public Node gameOverPanel, levelCompleteImage;
    public Label levelText, completeText;
    public RoundTimer clock;

    readonly List<LiLine> activeLines = [];
    int currentLevel;

    /// <summary>The line that follows the finger.</summary>
    LiLine? currentLine;

    /// <summary>The first cell at which something blocked the current line.</summary>
    Cell? obstacle;

    Vector2 TouchPosition => World.Pointer.ScreenToWorld(Input.PointerPosition);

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
        foreach (var cell in board.Cells) board.RemovePiece(cell)?.Node.Destroy();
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
        if (!IsPlaying || !board.Pieces.All(dot => dot.connectedLine)) return;
        var nextLevel = currentLevel % LiLevelData.Levels.Length + 1;
        End(() => LoadLevel(nextLevel), NextLevelDelay);
        completeText.Text = currentLevel < LiLevelData.Levels.Length ? "连好了！" : "全部过关！";
        levelCompleteImage.Show();
        levelCompleteImage.PunchScale();
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    void GameOver()
    {
        CancelCurrentLine();
        LoseUnlessRecord(gameOverPanel);
    }

    // ---- Drawing a line ----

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
        dot.PunchScale();
        Sound.Play(Sounds.Tick);
    }

    /// <summary>
    /// Moves the end of the current line to the cell of the finger. If the cell isn't next to the end, because the finger began beside the
    /// dot or left the board, the line first goes sideways and then up or down.
    /// </summary>
    void Follow(Cell goal)
    {
        if (currentLine && currentLine.Cells.Contains(goal)) Extend(goal);
        while (currentLine && currentLine.Cells[^1] is var last && last != goal)
        {
            var step = last.X != goal.X ? new Cell(Math.Sign(goal.X - last.X), 0) : new(0, Math.Sign(goal.Y - last.Y));
            Extend(last + step);
            var isBlocked = currentLine && currentLine.Cells[^1] == last;
            if (isBlocked) return;
        }
    }

    /// <summary>Extends the current line to a cell, unless another line or a dot of another colour blocks it.</summary>
    void Extend(Cell cell)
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

    /// <summary>Ends the current line. If it ends close to the matching dot, the line is extended to that dot.</summary>
    void EndLine()
    {
        if (currentLine && GetDotAtPosition(touchDetectionRadius, isConnected: false) is { } dot && dot.dotColor == currentLine.lineColor)
            Follow(board.CellOf(dot));
        if (!currentLine) return;
        ShowEnds(currentLine.lineColor);
        if (obstacle is { } cell) ShowObstacle(cell);
        CancelCurrentLine();
    }

    /// <summary>Makes the two dots of an unfinished line pulse.</summary>
    void ShowEnds(Color color)
    {
        Sound.Play(Sounds.Whoosh);
        foreach (var dot in board.Pieces.Where(dot => dot.dotColor == color)) dot.PunchScale(1.3f).Repeat(2);
    }

    void ShowObstacle(Cell cell)
    {
        if (board.PieceAt(cell) is { } dot)
        {
            dot.MarkWrong();
            return;
        }
        var crossing = board.Node.AddChild("Crossing");
        crossing.LocalPosition2D = board.PositionOf(cell);
        crossing.MarkWrong();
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
