namespace Whale.LinePuzzles.PairLinking;

/// <summary>Runs the levels, which have more and more pairs of animals.</summary>
public sealed class sqsGameManager : Game
{
    const int MaxKinds = 8;

    const int basePatternTypesCount = 3, typesIncreasePerLevel = 1;
    const float basePatternScale = 1, scaleDecreasePerLevel = 0.05f, minPatternScale = 0.5f;

    /// <summary>Area in which the animals stand, below the text at the upper edge.</summary>
    static readonly Rect gameArea = Rect.Around(new(0, -0.8f), new(15.8f, 6.3f));

    /// <summary>Preferred distance between two animals. If there isn't enough room, the animals stand closer together.</summary>
    const float patternSpacing = 2.5f;

    public const float patternMoveSpeed = 5;

    public Template patternPrefab;
    public Node victoryPanel, failPanel;
    public Label levelText;

    readonly List<sqsPattern> allPatterns = [];
    public int currentLevel { get; private set; }

    public void StartNewGame() => StartLevel(1);
    public void StartNextLevel() => StartLevel(currentLevel + 1);

    public void StartLevel(int level)
    {
        currentLevel = level;
        Play();
    }

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        allPatterns.Clear();
    }

    protected override void Begin()
    {
        var stepsUp = currentLevel - 1;
        var wanted = basePatternTypesCount + typesIncreasePerLevel * stepsUp;
        var kinds = Math.Min(wanted, MaxKinds);
        var scale = MathF.Max(minPatternScale, basePatternScale - scaleDecreasePerLevel * stepsUp);
        CreatePatterns(kinds, Math.Max(1, wanted - MaxKinds), scale);
        levelText.Text = $"第 {currentLevel} 关\n动物类型：{kinds} 种";
    }

    /// <param name="attempts">Number of random layouts to try.</param>
    void CreatePatterns(int kinds, int attempts, float scale)
    {
        var types = Enumerable.Range(0, Props.Animals.Length).ToArray();
        Random.Shuffle(types);
        var positions = Enumerable.Range(0, attempts).Select(_ => Random.Scatter(kinds * 2, gameArea, patternSpacing))
            .MaxBy(layout => layout.Chunk(2).Sum(twins => Vector2.Distance(twins[0], twins[1])))!;
        for (var i = 0; i < positions.Length; i++)
        {
            var pattern = patternPrefab.Instantiate(Node, new(positions[i], 0)).Get<sqsPattern>()!;
            pattern.Initialize(types[i / 2], Props.Animals[types[i / 2]], this);
            pattern.Node.LocalScale = new(0.01f);
            pattern.ScaleTo(scale, 0.4f).Delay(i * 0.04f).Ease(Ease.OutBack);
            allPatterns.Add(pattern);
        }
    }

    /// <summary>Whether the child can draw a path from this animal. That is impossible while it or its twin is running.</summary>
    public bool CanDraw(sqsPattern pattern) =>
        IsPlaying && !pattern.isConnected && !allPatterns.Exists(other => other.patternType == pattern.patternType && other.isMoving);

    public bool IsValidConnection(sqsPattern pattern, sqsPattern other) =>
        pattern != other && !pattern.isConnected && !other.isConnected && pattern.patternType == other.patternType;

    /// <summary>
    /// Returns the animals that an animal can bump into on its path: those of other kinds that are still waiting for their twins. Two
    /// running animals pass each other.
    /// </summary>
    public IEnumerable<sqsPattern> Strangers(sqsPattern traveller) =>
        allPatterns.Where(other => !other.isConnected && !other.isMoving && other.patternType != traveller.patternType);

    public void OnPatternsConnected()
    {
        if (allPatterns.TrueForAll(pattern => pattern.isConnected)) Win(victoryPanel);
    }

    public void OnGameFailed(sqsPattern stranger)
    {
        foreach (var pattern in allPatterns) pattern.Stop();
        LoseUnlessRecord(failPanel, victim: stranger);
    }
}
