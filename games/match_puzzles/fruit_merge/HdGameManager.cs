namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Runs a round: chooses the next fruit, merges fruits, counts the points, and ends the round when the box is full.</summary>
public sealed class HdGameManager : Game
{
    const float Reach = 4.5f;
    const float NextFruitDelay = 1;

    /// <summary>Largest random horizontal offset of a dropped fruit, so that fruits don't stack up into a tower.</summary>
    const float Slip = 0.05f;

    const int MaxRepeats = 3;

    /// <summary>As a streak grows, the points are multiplied by 2, 4 and then 8. The multiplier stops growing at this length.</summary>
    const int LongestStreak = 3;

    const float gameOverCheckInterval = 0.2f;
    const string HIGH_SCORE_KEY = "HdWatermelonHighScore";

    /// <summary>One template for each <see cref="FruitType"/>.</summary>
    public Template[] fruitPrefabs = [];

    public Node spawnPoint;

    /// <summary>The round ends when the middle of a fruit stays above this height.</summary>
    public float topBoundary = 7;

    public FruitType[] initialFruitTypes = [FruitType.Grape, FruitType.Cherry, FruitType.Orange];
    public int[] scoreThresholds = [200, 500];
    public FruitType[] unlockedFruitTypes = [FruitType.Lemon, FruitType.Kiwi];
    public HdEffectsManager effects;
    public Node winPanel, gameOverPanel;
    public Picture nextFruitImage;

    /// <summary>Labels with the score, on the game page and on the result pages.</summary>
    public Label[] scoreTexts = [];

    /// <summary>Labels with the best score, on the first page and on the result pages.</summary>
    public Label[] highScoreTexts = [];

    HdFruit? currentFruit;
    FruitType? nextFruitType;
    FruitType lastGeneratedType;
    int sameTypeCount;

    /// <summary>
    /// Score without the bonus for streaks. New kinds of fruit depend on it, so that long streaks don't unlock them too early.
    /// </summary>
    int plainScore;

    public int currentScore { get; private set; }

    /// <summary>Number of successive fruits that the player has dropped directly onto a fruit of the same kind.</summary>
    public int Streak { get; private set; }

    /// <summary>Returns the fruit that the player holds, or null.</summary>
    public HdFruit? GetCurrentFruit() => currentFruit ? currentFruit : null;

    // ---- Start and end of a round ----

    protected override void ResetRound()
    {
        foreach (var fruit in World.FindAll<HdFruit>()) fruit.Node.Destroy();
        (currentScore, plainScore, Streak) = (0, 0, 0);
        ShowScore();
    }

    protected override void Begin()
    {
        Every(gameOverCheckInterval, CheckGameOver);
        SpawnNewFruit();
    }

    void CheckGameOver()
    {
        if (World.FindAll<HdFruit>().Find(fruit => fruit.StaysAbove(topBoundary)) is not { } tooHigh) return;
        tooHigh.Look.PunchScale(1.4f).Repeat(4);
        LoseUnlessRecord(gameOverPanel, victim: tooHigh);
    }

    void ShowScore()
    {
        foreach (var text in scoreTexts) text.Text = $"分数: {currentScore}";
        var best = Settings.GetInt(HIGH_SCORE_KEY);
        foreach (var text in highScoreTexts)
        {
            text.Text = $"最高分数: {best}";
            text.Node.IsActive = best > 0;
        }
    }

    // ---- The held fruit ----

    void SpawnNewFruit()
    {
        if (!IsPlaying || currentFruit) return;
        var type = nextFruitType ?? GetRandomFruitType();
        nextFruitType = GetRandomFruitType();
        nextFruitImage.Art = FruitKind.Of(nextFruitType.Value).Picture;
        currentFruit = MakeFruit(type, spawnPoint.Position);
        currentFruit.SetControlled(true);
        lastGeneratedType = type;
    }

    HdFruit MakeFruit(FruitType type, Vector3 position) =>
        fruitPrefabs[(int)type].Instantiate(World.SceneRoot, position).Get<HdFruit>()!;

    /// <summary>Returns a random kind of fruit that is allowed at the current score. No kind comes more than four times in a row.</summary>
    FruitType GetRandomFruitType()
    {
        List<FruitType> available = [.. initialFruitTypes];
        foreach (var (score, type) in scoreThresholds.Zip(unlockedFruitTypes))
            if (plainScore >= score && !available.Contains(type)) available.Add(type);
        sameTypeCount = lastGeneratedType == nextFruitType ? sameTypeCount + 1 : 0;
        if (sameTypeCount >= MaxRepeats && available.Count > 1) available.Remove(lastGeneratedType);
        return Random.Pick(available);
    }

    /// <summary>Moves the held fruit for one frame.</summary>
    /// <param name="speed">Units per second. Positive values move the fruit to the right.</param>
    public void MoveCurrentFruit(float speed)
    {
        if (!IsPlaying || !currentFruit) return;
        var position = currentFruit.Node.Position2D;
        currentFruit.Node.Position2D = position with { X = ClampToReach(position.X + speed * Time.Delta) };
    }

    /// <summary>Limits a horizontal position to the range in which the player can hold a fruit.</summary>
    public static float ClampToReach(float x) => Math.Clamp(x, -Reach, Reach);

    public void DropCurrentFruit()
    {
        if (!IsPlaying || !currentFruit) return;
        currentFruit.Node.Position2D += new Vector2(Random.Range(-Slip, Slip), 0);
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
        var (type, position) = (fruit1.fruitType, (fruit1.Node.Position + fruit2.Node.Position) / 2);
        var next = HdFruit.GetNextFruitType(type);
        var points = fruit1.scoreValue;
        plainScore += points;
        if (fruit1.isFalling || fruit2.isFalling)
        {
            Streak = Math.Min(Streak + 1, LongestStreak);
            points <<= Streak;
            effects.PlayHitEffect(position, Streak);
        }
        AddScore(points);
        fruit1.Node.Destroy();
        fruit2.Node.Destroy();
        var made = MakeFruit(next, position);
        made.GrowFrom(type);
        made.ShowFloatingText($"+{points}");
        effects.PlayMergeEffect(position, type);
        effects.ShakeCamera(0.1f, ((int)next + 1) * 0.005f);
        if (next == FruitType.Watermelon) Win(winPanel);
    }

    public void EndStreak() => Streak = 0;

    void AddScore(int points)
    {
        currentScore += points;
        SaveBest(HIGH_SCORE_KEY, currentScore);
        ShowScore();
    }
}
