namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Runs a round: chooses the next fruit, merges fruits, counts the points, and ends the round when the box is full.</summary>
public sealed class HdGameManager : Game
{
    /// <summary>The player can hold a fruit at most this far from the middle of the box.</summary>
    const float MaxFruitX = 4.5f;

    /// <summary>Seconds until the player gets the next fruit.</summary>
    const float NextFruitDelay = 1;

    /// <summary>Largest random horizontal offset of a dropped fruit, so that fruits don't stack up into a tower.</summary>
    const float MaxDropOffset = 0.05f;

    /// <summary>After this many repetitions, another kind of fruit comes.</summary>
    const int MaxRepeats = 3;

    /// <summary>As a streak grows, the points are multiplied by 2, 4 and then 8. Further fruits don't make the streak longer.</summary>
    const int MaxStreakLength = 3;

    const string HIGH_SCORE_KEY = "HdWatermelonHighScore";

    /// <summary>The round ends when the middle of a fruit stays above this height.</summary>
    public float topBoundary = 7;

    /// <summary>
    /// Seconds between two checks whether a fruit is too high. With 1 s or more, a fruit that is too high only for a moment ends the round.
    /// </summary>
    public float gameOverCheckInterval = 0.2f;

    /// <summary>Kinds of fruit that the player gets from the beginning.</summary>
    public FruitType[] initialFruitTypes = [FruitType.Grape, FruitType.Cherry, FruitType.Orange];

    /// <summary>Scores from which the player also gets each of the <see cref="unlockedFruitTypes"/>.</summary>
    public int[] scoreThresholds = [200, 500];

    /// <summary>Further kinds of fruit, one for each of the <see cref="scoreThresholds"/>.</summary>
    public FruitType[] unlockedFruitTypes = [FruitType.Lemon, FruitType.Kiwi];

    /// <summary>One template for each <see cref="FruitType"/>.</summary>
    public Template[] fruitPrefabs = [];

    /// <summary>Each new fruit appears here.</summary>
    public Node spawnPoint;

    public HdEffectsManager effects;
    public Node winPanel, gameOverPanel;
    public Picture nextFruitImage;

    /// <summary>Labels with the score, on the game page and on the result pages.</summary>
    public Label[] scoreTexts = [];

    /// <summary>Labels with the best score, on the first page and on the result pages.</summary>
    public Label[] highScoreTexts = [];

    /// <summary>The fruit that the player holds, or null.</summary>
    HdFruit? currentFruit;

    /// <summary>Kind of the fruit that comes after the current one, or null before the first round.</summary>
    FruitType? nextFruitType;

    /// <summary>Kind of the fruit that the player holds or has just dropped, or null before the first round.</summary>
    FruitType? lastGeneratedType;

    /// <summary>Number of times that the last kind of fruit has been repeated.</summary>
    int sameTypeCount;

    /// <summary>
    /// Score without the bonus for streaks. New kinds of fruit depend on it, so that long streaks don't unlock them too early.
    /// </summary>
    int plainScore;

    public int currentScore { get; private set; }

    /// <summary>Number of successive fruits that the player has dropped directly onto a fruit of the same kind.</summary>
    public int Streak { get; private set; }

    /// <summary>Returns the fruit that the player holds, or null.</summary>
    public HdFruit? GetCurrentFruit() => currentFruit ? currentFruit : null; // A fruit that was destroyed with its round converts to false.

    // ---- Start and end of a round ----

    protected override void ResetRound()
    {
        foreach (var fruit in World.FindAll<HdFruit>()) fruit.Node.Destroy();
        currentScore = 0;
        plainScore = 0;
        Streak = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        Every(gameOverCheckInterval, CheckGameOver); // until the round ends
        SpawnNewFruit();
    }

    void CheckGameOver()
    {
        var fruits = World.FindAll<HdFruit>();
        foreach (var fruit in fruits) fruit.CheckHeight(topBoundary);
        if (fruits.Find(fruit => fruit.IsTooHigh) is not { } highFruit) return;
        highFruit.Look.PunchScale(1.4f).Repeat(4);
        WinIfRecordElseLose(gameOverPanel, closeUpOf: highFruit);
    }

    void ShowScore()
    {
        foreach (var text in scoreTexts) text.Text = $"分数: {currentScore}";
        var highScore = Settings.GetInt(HIGH_SCORE_KEY);
        foreach (var text in highScoreTexts)
        {
            text.Text = $"最高分: {highScore}";
            text.Node.IsActive = highScore > 0;
        }
    }

    // ---- The held fruit ----

    void SpawnNewFruit()
    {
        if (!IsPlaying || currentFruit) return;
        var type = nextFruitType ?? GetRandomFruitType();
        sameTypeCount = type == lastGeneratedType ? sameTypeCount + 1 : 0;
        lastGeneratedType = type;
        nextFruitType = GetRandomFruitType();
        nextFruitImage.Art = FruitKind.Of(nextFruitType.Value).Picture;
        currentFruit = MakeFruit(type, spawnPoint.Position);
        currentFruit.SetControlled(true);
    }

    HdFruit MakeFruit(FruitType type, Vector3 position) =>
        fruitPrefabs[(int)type].Instantiate(World.SceneRoot, position).Get<HdFruit>()!;

    /// <summary>Returns a random kind of fruit that is allowed at the current score. No kind comes more than four times in a row.</summary>
    FruitType GetRandomFruitType()
    {
        List<FruitType> availableTypes = [.. initialFruitTypes];
        foreach (var (threshold, type) in scoreThresholds.Zip(unlockedFruitTypes))
        {
            if (plainScore >= threshold && !availableTypes.Contains(type)) availableTypes.Add(type);
        }

        var hasRepeatedEnough = sameTypeCount >= MaxRepeats && availableTypes.Count > 1;
        if (hasRepeatedEnough && lastGeneratedType is { } repeatedType) availableTypes.Remove(repeatedType);
        return Random.Pick(availableTypes);
    }

    /// <summary>Moves the held fruit for one frame.</summary>
    /// <param name="speed">Units per second. Positive values move the fruit to the right.</param>
    public void MoveCurrentFruit(float speed)
    {
        if (!IsPlaying || !currentFruit) return;
        var position = currentFruit.Node.Position2D;
        var newX = ClampFruitX(position.X + speed * Time.Delta);
        currentFruit.Node.Position2D = position with { X = newX };
    }

    /// <summary>Limits a horizontal position to the range in which the player can hold a fruit.</summary>
    public static float ClampFruitX(float x) => Math.Clamp(x, -MaxFruitX, MaxFruitX);

    public void DropCurrentFruit()
    {
        if (!IsPlaying || !currentFruit) return;
        currentFruit.Node.Position2D += new Vector2(Random.Range(-MaxDropOffset, MaxDropOffset), 0);
        currentFruit.SetControlled(false);
        currentFruit = null;
        effects.PlayDropSound();
        After(NextFruitDelay, SpawnNewFruit);
    }

    // ---- Merging ----

    /// <summary>Merges two fruits into one. Does nothing after the end of a round.</summary>
    public void MergeFruits(HdFruit fruit1, HdFruit fruit2)
    {
        if (!IsPlaying) return;
        var type = fruit1.fruitType;
        var position = (fruit1.Node.Position + fruit2.Node.Position) / 2;
        var points = fruit1.scoreValue;
        plainScore += points;
        var isDirectHit = fruit1.isFalling || fruit2.isFalling;
        if (isDirectHit)
        {
            Streak = Math.Min(Streak + 1, MaxStreakLength);
            points <<= Streak; // doubles the points for each fruit of the streak
            effects.PlayHitEffect(position, Streak);
        }
        AddScore(points);
        fruit1.Node.Destroy();
        fruit2.Node.Destroy();

        var mergedType = HdFruit.GetNextFruitType(type);
        var mergedFruit = MakeFruit(mergedType, position);
        mergedFruit.GrowFrom(type);
        mergedFruit.ShowFloatingText($"+{points}");
        effects.PlayMergeEffect(position, type);
        var shakeMagnitude = ((int)mergedType + 1) * 0.005f; // stronger for larger fruits
        effects.ShakeCamera(duration: 0.1f, shakeMagnitude);
        if (mergedType == FruitType.Watermelon) Win(winPanel);
    }

    public void EndStreak() => Streak = 0;

    void AddScore(int points)
    {
        currentScore += points;
        SaveBest(HIGH_SCORE_KEY, currentScore);
        ShowScore();
    }
}
