namespace Whale.LinePuzzles.PairLinking;

/// <summary>Leads through the levels, each with one more kind of animal. When all have found their twins, the level is won.</summary>
public sealed class sqsGameManager : Component
{
    const int MostKinds = 8;

    /// <summary>So long is seen what ended the level.</summary>
    const float PauseAtEnd = 1.1f;

    public int basePatternTypesCount = 3, typesIncreasePerLevel = 1;
    public float basePatternScale = 1, scaleDecreasePerLevel = 0.05f, minPatternScale = 0.5f;

    /// <summary>Where the animals stand: below the signs at the upper edge.</summary>
    public Rect gameArea = Rect.Around(new(0, -0.7f), new(18.4f, 6.4f));

    public float patternSpacing = 3.2f, patternMoveSpeed = 7;

    public Template patternPrefab;
    public sqsLineManager lineManager;
    public sqsUIManager uiManager;

    readonly List<sqsPattern> allPatterns = [];
    GameState currentState;
    int currentLevel = 1;

    /// <summary>One at a time is on its way.</summary>
    public bool CanDraw => currentState == GameState.Playing && !allPatterns.Exists(pattern => pattern.isMoving);

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(StartNewGame);
        uiManager.nextLevelButton.OnClick(StartNextLevel);
        uiManager.retryButton.OnClick(RestartCurrentLevel);
    }

    void StartNewGame() => StartLevel(1);
    void StartNextLevel() => StartLevel(currentLevel + 1);
    void RestartCurrentLevel() => StartLevel(currentLevel);

    void StartLevel(int level)
    {
        Cleanup();
        var kinds = Math.Min(basePatternTypesCount + typesIncreasePerLevel * (level - 1), MostKinds);
        var scale = MathF.Max(minPatternScale, basePatternScale - scaleDecreasePerLevel * (level - 1));
        CreatePatterns(kinds, scale);
        (currentLevel, currentState) = (level, GameState.Playing);
        uiManager.ShowGamePanel(ShowStart);
        uiManager.UpdateLevelInfo(level, kinds);
    }

    void CreatePatterns(int kinds, float scale)
    {
        var types = Enumerable.Range(0, Props.Animals.Length).ToArray();
        Random.Shuffle(types);
        var places = Random.Scatter(kinds * 2, gameArea, patternSpacing);
        for (var i = 0; i < places.Length; i++)
        {
            var pattern = patternPrefab.Make(Node, new(places[i], 0)).Get<sqsPattern>()!;
            pattern.Initialize(types[i / 2], Props.Animals[types[i / 2]], this);
            pattern.Node.LocalScale = new(0.01f);
            pattern.ScaleTo(scale, 0.4f).Delay(i * 0.04f).Ease(Ease.OutBack);
            allPatterns.Add(pattern);
        }
    }

    void Cleanup()
    {
        StopRoutines();
        lineManager.StopDrawing();
        foreach (var pattern in allPatterns) pattern.Node.Destroy();
        allPatterns.Clear();
        currentState = GameState.Menu;
    }

    void ShowStart()
    {
        Cleanup();
        uiManager.ShowStartPanel();
    }

    public bool IsValidConnection(sqsPattern one, sqsPattern other) =>
        one != other && !one.isConnected && !other.isConnected && one.patternType == other.patternType;

    /// <summary>Whom an animal must not touch on its way.</summary>
    public IEnumerable<sqsPattern> Strangers(sqsPattern traveller) =>
        allPatterns.Where(other => !other.isConnected && other.patternType != traveller.patternType);

    public void OnPatternsConnected()
    {
        Sound.Play(Sounds.Right);
        if (allPatterns.TrueForAll(pattern => pattern.isConnected)) OnGameVictory();
    }

    void OnGameVictory()
    {
        currentState = GameState.Victory;
        Run(End(Sounds.Win, uiManager.ShowVictoryPanel));
    }

    public void OnGameFailed()
    {
        currentState = GameState.Failed;
        Run(End(Sounds.Lose, uiManager.ShowFailPanel));
    }

    IEnumerator<Wait> End(SoundClip sound, Action<Action> show)
    {
        yield return Wait.Seconds(PauseAtEnd);
        lineManager.StopDrawing();
        Sound.Play(sound);
        if (currentState == GameState.Victory) Celebrate();
        show(ShowStart);
    }
}
