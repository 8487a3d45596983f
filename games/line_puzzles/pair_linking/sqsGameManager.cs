namespace Whale.LinePuzzles.PairLinking;

/// <summary>Runs the levels, which have more and more pairs of animals.</summary>
public sealed class sqsGameManager : Game
{
    const int MaxKinds = 8;

    /// <summary>Middle of the area in which the animals stand. It is below the window's middle, because there is a text at the top.</summary>
    static readonly Vector2 GameAreaCenter = new(0, -0.8f);

    /// <summary>Size of the area in which the animals stand. The window may show only 17.8 x 10 units.</summary>
    public Vector2 gameAreaSize = new(15.8f, 6.3f);

    // Number of kinds of animals, which are called patterns here. There are two animals of each kind.
    public int basePatternTypesCount = 3;
    public int typesIncreasePerLevel = 1;

    // Scale of the animals in the first level, and how it changes.
    public float basePatternScale = 1;
    public float scaleDecreasePerLevel = 0.05f;
    public float minPatternScale = 0.5f;

    /// <summary>Preferred distance between two animals. If there isn't enough room, the animals stand closer together.</summary>
    public float patternSpacing = 2.5f;

    /// <summary>Speed of a running animal, in units per second.</summary>
    public float patternMoveSpeed = 5;

    /// <summary>Width of the path that the child draws.</summary>
    public float lineWidth = 0.3f;

    /// <summary>Colour of the path. While an animal stands in the way, the path is red.</summary>
    public Color lineColor = Theme.Purple;

    /// <summary>Template of the animals.</summary>
    public Template patternPrefab;

    public Node victoryPanel, failPanel;
    public Label levelText;

    readonly List<sqsPattern> allPatterns = [];

    public int currentLevel { get; private set; }

    public void StartNewGame() => StartLevel(1);
    public void StartNextLevel() => StartLevel(currentLevel + 1);
    protected override void SwitchLevel(int level) => StartLevel(level);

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
        var levelsAfterFirst = currentLevel - 1;
        var uncappedKinds = basePatternTypesCount + typesIncreasePerLevel * levelsAfterFirst;
        var kinds = Math.Min(uncappedKinds, MaxKinds);
        // The first levels each add a kind of animal. Later ones get harder in another way: they try more and more random layouts, and use
        // the one whose twins stand farthest apart.
        var levelsWithoutNewKind = Math.Max(0, uncappedKinds - MaxKinds);
        var layouts = Math.Max(1, levelsWithoutNewKind);
        var scale = MathF.Max(minPatternScale, basePatternScale - scaleDecreasePerLevel * levelsAfterFirst);
        CreatePatterns(kinds, layouts, scale);
        levelText.Text = $"第 {currentLevel} 关\n动物类型：{kinds} 种";
    }

    /// <param name="layouts">Number of random layouts to try.</param>
    void CreatePatterns(int kinds, int layouts, float scale)
    {
        var types = Enumerable.Range(0, Props.Animals.Length).ToArray();
        Random.Shuffle(types);
        var gameArea = Rect.Around(GameAreaCenter, gameAreaSize);
        var positions = Enumerable.Range(0, layouts)
            .Select(_ => Random.Scatter(kinds * 2, gameArea, patternSpacing))
            .MaxBy(SumOfTwinDistances)!;
        for (var i = 0; i < positions.Length; i++)
        {
            // Twins have neighbouring positions in the list, as SumOfTwinDistances assumes.
            var type = types[i / 2];
            var pattern = patternPrefab.Instantiate(Node, new(positions[i], 0)).Get<sqsPattern>()!;
            pattern.Initialize(type, Props.Animals[type], this);
            pattern.Node.UniformScale = 0;
            pattern.ScaleTo(scale, 0.4f).Delay(i * 0.04f).Ease(Ease.OutBack);
            allPatterns.Add(pattern);
        }
    }

    static float SumOfTwinDistances(Vector2[] positions) =>
        positions.Chunk(2).Sum(twins => Vector2.Distance(twins[0], twins[1]));

    /// <summary>Whether the child can draw a path from this animal. That is impossible while it or its twin is running.</summary>
    public bool CanDraw(sqsPattern pattern)
    {
        if (!IsPlaying || pattern.isConnected) return false;
        return !allPatterns.Exists(other => other.patternType == pattern.patternType && other.isMoving);
    }

    public bool IsValidConnection(sqsPattern pattern, sqsPattern other) =>
        pattern != other && !pattern.isConnected && !other.isConnected && pattern.patternType == other.patternType;

    /// <summary>
    /// Returns the animals that an animal can bump into on its path: those of other kinds that are still waiting for their twins. Two
    /// running animals pass each other.
    /// </summary>
    public IEnumerable<sqsPattern> StrangersOf(sqsPattern traveller) =>
        allPatterns.Where(other => !other.isConnected && !other.isMoving && other.patternType != traveller.patternType);

    public void OnPatternsConnected()
    {
        if (allPatterns.TrueForAll(pattern => pattern.isConnected)) Win(victoryPanel);
    }

    /// <param name="stranger">The animal that a running one has bumped into.</param>
    public void OnGameFailed(sqsPattern stranger)
    {
        foreach (var pattern in allPatterns) pattern.Stop();
        Lose(failPanel, closeUpOf: stranger);
    }
}
