namespace Whale.LinePuzzles.PairLinking;

/// <summary>Leads through the levels, each with one more kind of animal. When all have found their twins, the level is won.</summary>
public sealed class sqsGameManager : Game
{
    const int MostKinds = 8;

    const int basePatternTypesCount = 3, typesIncreasePerLevel = 1;
    const float basePatternScale = 1, scaleDecreasePerLevel = 0.05f, minPatternScale = 0.7f;

    /// <summary>Where the animals stand: below the signs at the upper edge.</summary>
    static readonly Rect gameArea = Rect.Around(new(0, -0.7f), new(15.8f, 6.8f));

    /// <summary>How far apart animals of full size stand. With each level they huddle together, until one just fits through.</summary>
    const float patternSpacing = 3.2f, spacingDecreasePerLevel = 0.06f, minPatternSpacing = 2.7f;

    public const float patternMoveSpeed = 7;

    public Template patternPrefab;
    public sqsLineManager lineManager;
    public Node victoryPanel, failPanel;
    public Label levelText;

    readonly List<sqsPattern> allPatterns = [];
    public int currentLevel { get; private set; }

    /// <summary>One at a time is on its way.</summary>
    public bool CanDraw => IsPlaying && !allPatterns.Exists(pattern => pattern.isMoving);

    public void StartNewGame() => StartLevel(1);
    public void StartNextLevel() => StartLevel(currentLevel + 1);

    public void StartLevel(int level)
    {
        currentLevel = level;
        Play();
    }

    protected override void Prepare()
    {
        lineManager.StopDrawing();
        foreach (var pattern in allPatterns) pattern.Node.Destroy();
        allPatterns.Clear();
    }

    protected override void Begin()
    {
        var stepsUp = currentLevel - 1;
        var kinds = Math.Min(basePatternTypesCount + typesIncreasePerLevel * stepsUp, MostKinds);
        var scale = MathF.Max(minPatternScale, basePatternScale - scaleDecreasePerLevel * stepsUp);
        CreatePatterns(kinds, scale, scale * MathF.Max(minPatternSpacing, patternSpacing - spacingDecreasePerLevel * stepsUp));
        levelText.Text = $"第 {currentLevel} 关\n动物类型：{kinds} 种";
    }

    void CreatePatterns(int kinds, float scale, float spacing)
    {
        // Chance finds room for all where there is twice as much as they need.
        const float roomForChance = 2;
        var types = Enumerable.Range(0, Props.Animals.Length).ToArray();
        Random.Shuffle(types);
        var count = kinds * 2;
        var crowding = MathF.Min(1, MathF.Sqrt(roomForChance * count * spacing * spacing / (gameArea.Size.X * gameArea.Size.Y)));
        var places = Random.Scatter(count, Rect.Around(gameArea.Middle, gameArea.Size * crowding), spacing);
        for (var i = 0; i < places.Length; i++)
        {
            var pattern = patternPrefab.Make(Node, new(places[i], 0)).Get<sqsPattern>()!;
            pattern.Initialize(types[i / 2], Props.Animals[types[i / 2]], this);
            pattern.Node.LocalScale = new(0.01f);
            pattern.ScaleTo(scale, 0.4f).Delay(i * 0.04f).Ease(Ease.OutBack);
            allPatterns.Add(pattern);
        }
    }

    public bool IsValidConnection(sqsPattern one, sqsPattern other) =>
        one != other && !one.isConnected && !other.isConnected && one.patternType == other.patternType;

    /// <summary>Whom an animal must not touch on its way.</summary>
    public IEnumerable<sqsPattern> Strangers(sqsPattern traveller) =>
        allPatterns.Where(other => !other.isConnected && other.patternType != traveller.patternType);

    public void OnPatternsConnected()
    {
        Sound.Play(Sounds.Right);
        if (allPatterns.TrueForAll(pattern => pattern.isConnected)) Win(victoryPanel);
    }

    public void OnGameFailed()
    {
        lineManager.StopDrawing();
        Lose(failPanel);
    }
}
