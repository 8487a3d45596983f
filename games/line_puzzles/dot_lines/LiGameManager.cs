namespace Whale.LinePuzzles.DotLines;

/// <summary>Runs the levels. In each level the child connects the dots of the same colour, and no line may cross another.</summary>
public sealed class LiGameManager : Game
{
    /// <summary>Radius around a connected dot, in cells. A touch inside it removes the dot's line.</summary>
    const float RemovalRadius = 0.6f;

    const float NextLevelDelay = 1.5f;

    /// <summary>Seconds until a removed line has disappeared.</summary>
    const float FadeSeconds = 0.3f;

    /// <summary>Smallest value of <see cref="touchDetectionRadius"/>.</summary>
    const float MinTouchRadius = 1.5f;

    /// <summary>Seconds per level.</summary>
    public float gameDuration = 180;

    /// <summary>Number of the last level, after which the first one follows. There are 11 levels.</summary>
    public int maxLevel { get; set => field = Math.Clamp(value, 1, LiLevelData.Levels.Length); } = LiLevelData.Levels.Length;

    /// <summary>Distance from a dot within which a line can start or end, in cells. Values below 1.5 count as 1.5.</summary>
    public float touchDetectionRadius { get; set => field = MathF.Max(MinTouchRadius, value); } = MinTouchRadius;

    /// <summary>The board. Its middle is at (0, 0), and its cells are one unit wide.</summary>
    public Board<LiDot> board;

    public Template dotPrefab;
    public Node gameOverPanel;

    /// <summary>A layer with a picture and a text. It is visible for a moment after each level.</summary>
    public Node levelCompleteImage;

    public Label levelText, completeText;
    public RoundClock clock;

    /// <summary>The finished lines, and the one that the child is drawing.</summary>
    readonly List<LiLine> activeLines = [];

    /// <summary>Number of the level, starting at 1.</summary>
    int currentLevel;

    /// <summary>The line that follows the finger.</summary>
    LiLine? currentLine;

    /// <summary>The first cell that was blocked since the current line last moved, or null.</summary>
    Cell? obstacle;

    Vector2 TouchPosition => World.Pointer.PositionInWorld;

    protected override void OnCreate()
    {
        board.Pressed.Add(_ => StartLine());
        board.Entered.Add(MoveLineTo);
        board.Released.Add(EndLine);
    }

    // ---- The levels ----

    /// <summary>Starts at the first level. <see cref="Game.Play"/> repeats the current one.</summary>
    public void StartNewGame() => LoadLevel(1);

    protected override void SwitchLevel(int level) => LoadLevel(level);

    void LoadLevel(int level)
    {
        currentLevel = level;
        Play();
    }

    protected override void ResetRound()
    {
        // The lines that are still fading are no longer in activeLines.
        foreach (var line in board.Node.GetAllInChildren<LiLine>()) line.Node.Destroy();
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

    void AddDot(Color color, Cell cellFromMiddle)
    {
        // The dot takes on its colour when it is first shown.
        var dot = dotPrefab.InstantiateHidden(board.Node).Get<LiDot>()!;
        dot.dotColor = color;
        var middleCell = new Cell(board.Columns / 2, board.Rows / 2);
        board.Put(dot, middleCell + cellFromMiddle);
        dot.Node.Show();
    }

    void CheckLevelComplete()
    {
        if (!IsPlaying || !board.Pieces.All(dot => dot.IsConnected)) return;
        var isLastLevel = currentLevel >= maxLevel;
        var nextLevel = isLastLevel ? 1 : currentLevel + 1;
        End(() => LoadLevel(nextLevel), NextLevelDelay);
        completeText.Text = isLastLevel ? "全部过关！" : "连好了！";
        levelCompleteImage.Show();
        levelCompleteImage.PunchScale();
        Sound.Play(Sounds.Win);
        Celebrate();
    }

    void GameOver()
    {
        CancelCurrentLine();
        Lose(gameOverPanel);
    }

    // ---- Drawing a line ----

    /// <summary>Starts a line at the nearest dot. If the child has touched a connected dot, removes its line instead.</summary>
    void StartLine()
    {
        if (!IsPlaying) return;
        if (GetDotAtPosition(RemovalRadius, isConnected: true) is { } connectedDot)
        {
            if (IsTapLate) return; // The child hasn't seen yet that the line is finished.
            Disconnect(connectedDot.connectedLine!);
            Sound.Play(Sounds.Pop);
            return;
        }

        if (GetDotAtPosition(touchDetectionRadius, isConnected: false) is not { } dot) return;
        currentLine = board.Node.AddChild("Line").Add(new LiLine { board = board, lineColor = dot.dotColor });
        currentLine.Cells.Add(board.CellOf(dot));
        obstacle = null;
        activeLines.Add(currentLine);
        dot.PunchScale(dot.touchScale);
        Sound.Play(Sounds.Tick);
    }

    /// <summary>
    /// Moves the end of the current line to the cell of the finger. If the cell isn't next to the end, because the finger began beside the
    /// dot, the line first goes sideways and then up or down.
    /// </summary>
    void MoveLineTo(Cell goal)
    {
        // When the line reaches the matching dot, it is finished, and there is no current line any more.
        while (currentLine && currentLine.Cells[^1] != goal)
        {
            var end = currentLine.Cells[^1];
            // A line that covers the goal already is shortened to there at once.
            var isGoingBack = currentLine.Cells.Contains(goal);
            var nextCell = isGoingBack ? goal : end + StepTowards(goal, from: end);
            if (IsBlocked(nextCell, currentLine))
            {
                obstacle ??= nextCell;
                return;
            }

            obstacle = null;
            currentLine.Cells.ExtendOrShortenTo(nextCell);
            // If the line has only one cell, the dot there is the one at which the line starts.
            var isAtMatchingDot = currentLine.Cells.Count > 1 && board.PieceAt(nextCell);
            if (isAtMatchingDot) ConnectDots();
            else Sound.Play(Sounds.Tick);
        }
    }

    static Cell StepTowards(Cell goal, Cell from)
    {
        if (from.X != goal.X) return new(Math.Sign(goal.X - from.X), 0);
        return new(0, Math.Sign(goal.Y - from.Y));
    }

    /// <summary>Whether a cell contains another line or a dot of another colour.</summary>
    bool IsBlocked(Cell cell, LiLine line)
    {
        var dot = board.PieceAt(cell);
        var isOtherColor = dot && dot.dotColor != line.lineColor;
        return isOtherColor || activeLines.Exists(other => other != line && other.Cells.Contains(cell));
    }

    /// <summary>Ends the current line. If it ends close to the matching dot, the line is extended to that dot.</summary>
    void EndLine()
    {
        if (!currentLine) return;
        var dot = GetDotAtPosition(touchDetectionRadius, isConnected: false);
        var isMatchingDot = dot && dot.dotColor == currentLine.lineColor && board.CellOf(dot) != currentLine.Cells[0];
        if (isMatchingDot) MoveLineTo(board.CellOf(dot!));
        // The line is finished if it has reached the dot.
        if (!currentLine) return;

        PulseDots(currentLine.lineColor);
        if (obstacle is { } cell) ShowObstacle(cell);
        CancelCurrentLine();
    }

    /// <summary>Makes the two dots of an unfinished line pulse.</summary>
    void PulseDots(Color color)
    {
        Sound.Play(Sounds.Whoosh);
        foreach (var dot in board.Pieces.Where(dot => dot.dotColor == color)) dot.PunchScale(1.3f).Repeat(2);
    }

    /// <summary>Shows a cross on the dot or the line that was in the way.</summary>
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
        {
            if (board.PieceAt(cell) is { } dot) dot.connectedLine = currentLine;
        }
        currentLine = null;
        ExpectLateTaps(UsualReaction);
        Sound.Play(Sounds.Right);
        CheckLevelComplete();
    }

    void CancelCurrentLine()
    {
        if (currentLine) Disconnect(currentLine);
        currentLine = null;
    }

    /// <summary>Separates a line from its dots, which can be connected again at once, and lets the line fade.</summary>
    void Disconnect(LiLine line)
    {
        activeLines.Remove(line);
        foreach (var dot in board.Pieces)
        {
            if (dot.connectedLine == line) dot.connectedLine = null;
        }
        line.Node.FadeTo(0, FadeSeconds).Then(line.Node.Destroy);
    }

    /// <summary>Returns the dot that is nearest to the finger, or null if none is within the radius.</summary>
    /// <param name="radius">Radius around the finger, in cells.</param>
    /// <param name="isConnected">Whether to look for a dot that has a line, or for one without.</param>
    LiDot? GetDotAtPosition(float radius, bool isConnected)
    {
        var touchPosition = TouchPosition;
        var nearestDot = board.Pieces.Where(dot => dot.IsConnected == isConnected).MinBy(DistanceTo);
        return nearestDot && DistanceTo(nearestDot) < radius ? nearestDot : null;

        float DistanceTo(LiDot dot) => Vector2.Distance(dot.Node.Position2D, touchPosition);
    }
}
