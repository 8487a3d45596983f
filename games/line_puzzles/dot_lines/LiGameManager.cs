namespace Whale.LinePuzzles.DotLines;

/// <summary>Leads through the levels. In each the child joins the dots of a colour, and no line may cross another.</summary>
public sealed class LiGameManager : Component
{
    /// <summary>The finger's way from frame to frame is followed in steps of so many cells, so that it skips none.</summary>
    const float FingerStep = 0.01f;

    /// <summary>A line is taken away only by a touch on its dot itself.</summary>
    const float DotRadius = 0.6f;

    /// <summary>Seconds for a level.</summary>
    public float gameDuration = 180;

    /// <summary>How near to a dot a finger has to come to draw from it or to it, in cells.</summary>
    public float touchDetectionRadius = 1.5f;

    public LiUIManager uiManager;
    public LiGridManager gridManager;
    public Template dotPrefab, linePrefab;

    readonly List<LiDot> activeDots = [];
    int currentLevel;

    /// <summary>Whether the finger draws.</summary>
    bool isGameActive;

    /// <summary>The line that follows the finger.</summary>
    LiLine? currentLine;

    Vector2 lastTouchPosition;

    Vector2 TouchPosition => World.Pointer.ToWorld(Input.Pointer);

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(() => LoadLevel(1));
        uiManager.restartGameButton.OnClick(() => LoadLevel(currentLevel));
        uiManager.restartLevelButton.OnClick(() => LoadLevel(currentLevel));
        ShowStart();
    }

    /// <summary>The board comes into view with its first level.</summary>
    void ShowStart()
    {
        isGameActive = false;
        ClearLevel();
        gridManager.Node.Hide();
        uiManager.ShowStartPanel();
    }

    // ---- The levels ----

    void LoadLevel(int level)
    {
        gridManager.Node.Show();
        ClearLevel();
        (currentLevel, isGameActive) = (level, true);
        uiManager.ShowGamePanel(level);
        uiManager.clock.Begin(gameDuration, GameOver);
        foreach (var pair in LiLevelData.Levels[level - 1])
        {
            AddDot(pair.Color, pair.From);
            AddDot(pair.Color, pair.To);
        }
    }

    void AddDot(Color color, Vector2 place)
    {
        var dot = dotPrefab.MakeHidden(Node, new(place, 0)).Get<LiDot>()!;
        (dot.dotColor, dot.gridNode) = (color, gridManager.GetClosestNode(place));
        dot.Node.Show();
        activeDots.Add(dot);
    }

    void ClearLevel()
    {
        Cancel(LoadNextLevel);
        currentLine = null;
        foreach (var dot in activeDots)
        {
            if (dot.connectedLine) dot.connectedLine.Disconnect();
            dot.Node.Destroy();
        }
        activeDots.Clear();
    }

    void LoadNextLevel() => LoadLevel(currentLevel % LiLevelData.Levels.Length + 1);

    void CheckLevelComplete()
    {
        if (!activeDots.TrueForAll(dot => dot.connectedLine)) return;
        isGameActive = false;
        uiManager.clock.Stop();
        uiManager.ShowLevelCompleteImage();
        After(1.5f, LoadNextLevel);
    }

    protected override void OnUpdate()
    {
        if (currentLine) Follow(TouchPosition);
    }

    void GameOver()
    {
        isGameActive = false;
        CancelCurrentLine();
        uiManager.ShowGameOverPanel();
    }

    // ---- The finger ----

    protected override void OnPointerPress()
    {
        if (!isGameActive) return;
        if (GetDotAtPosition(TouchPosition, DotRadius, isConnected: true) is { } joined)
        {
            joined.connectedLine!.Disconnect();
            Sound.Play(Sounds.Pop);
            return;
        }
        if (GetDotAtPosition(TouchPosition, touchDetectionRadius, isConnected: false) is not { } dot) return;
        currentLine = linePrefab.MakeHidden(Node).Get<LiLine>()!;
        currentLine.startDot = dot;
        currentLine.Node.Show();
        lastTouchPosition = dot.Node.LocalPosition2D;
        Sound.Play(Sounds.Tick);
    }

    void Follow(Vector2 position)
    {
        var (from, steps) = (lastTouchPosition, MathF.Ceiling(Vector2.Distance(lastTouchPosition, position) / FingerStep));
        lastTouchPosition = position;
        for (var step = 1; step <= steps && currentLine; step++)
        {
            if (!currentLine.ExtendPath(gridManager.GetClosestNode(Vector2.Lerp(from, position, step / steps)))) continue;
            if (currentLine.isConnected) ConnectDots();
            else Sound.Play(Sounds.Tick);
        }
    }

    /// <summary>A finger that is lifted close to the other dot has reached it.</summary>
    protected override void OnPointerRelease()
    {
        if (!currentLine) return;
        if (GetDotAtPosition(TouchPosition, touchDetectionRadius, isConnected: false) is { } dot && dot.dotColor == currentLine.lineColor) Follow(dot.Node.LocalPosition2D);
        CancelCurrentLine();
    }

    void ConnectDots()
    {
        currentLine = null;
        Sound.Play(Sounds.Right);
        CheckLevelComplete();
    }

    void CancelCurrentLine()
    {
        if (currentLine) currentLine.Disconnect();
        currentLine = null;
    }

    LiDot? GetDotAtPosition(Vector2 position, float radius, bool isConnected)
    {
        var nearest = activeDots.Where(dot => dot.isConnected == isConnected).MinBy(DistanceTo);
        return nearest && DistanceTo(nearest) < radius ? nearest : null;

        float DistanceTo(LiDot dot) => Vector2.Distance(dot.Node.LocalPosition2D, position);
    }

    protected override bool OnBack()
    {
        if (!uiManager.gamePanel.IsShown) return false;
        ShowStart();
        return true;
    }
}
