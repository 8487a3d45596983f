namespace Whale.Dichoptic.FallingFruit;

/// <summary>Drops one fruit after another, and counts the child's correct answers in a row.</summary>
public sealed class DuFruitSpawner : Component
{
    /// <summary>Seconds of play until the game reaches its highest difficulty.</summary>
    const float HighestDifficultyTime = 60;

    /// <summary>Position at which the first fruit hangs above the bowl, measured from the point where all other fruits appear.</summary>
    static readonly Vector2 FirstFruitPosition = new(0, -330);

    /// <summary>Seconds between fruits at the start.</summary>
    public float initialSpawnInterval = 2;

    /// <summary>Seconds between fruits at the highest difficulty. There are never fewer.</summary>
    public float minSpawnInterval = 1.2f;

    // Speeds with which a fruit begins to fall, in hundreds of screen points per second: at the start, and at the highest difficulty.
    public float initialFallingSpeed = 0.8f;
    public float maxFallingSpeed = 3;

    /// <summary>Seconds of play until the fruit begins to fall faster. Must be below <see cref="HighestDifficultyTime"/>.</summary>
    public float speedStabilityTime = 10;

    /// <summary>
    /// Minimum distance between two successive fruits at their average speed, in hundreds of screen points. If the fruits fall slowly, this
    /// makes the intervals longer.
    /// </summary>
    public float safeDistanceMultiplier = 1.5f;

    /// <summary>Whether the kinds of fruit come in random order. Otherwise, they follow the order of the buttons.</summary>
    public bool randomSpawn = true;

    /// <summary>While this many fruits are in the air, no other one appears.</summary>
    public int maxActiveFruits = 8;

    /// <summary>Largest scale of the number of correct answers in a row, which bounces with each one.</summary>
    public float comboBounceScale = 1.3f;

    public Template fruitPrefab;
    public Label comboText;
    public EyeReminder reminder;

    /// <summary>The eye that sees the fruit.</summary>
    public Eye trainedEye;

    /// <summary>Index of the latest fruit's kind in <see cref="Fruit.Kinds"/>.</summary>
    int previousIndex;

    int comboCount;

    /// <summary>Time from which the difficulty grows.</summary>
    double difficultyStart;

    /// <summary>Raised when the child taps a fruit.</summary>
    public Signal FruitTapped { get; } = new();

    /// <summary>Raised when a fruit has fallen into the bowl.</summary>
    public Signal FruitFallen { get; } = new();

    public void StartSpawning()
    {
        difficultyStart = Time.Now;
        Run(Spawn());
    }

    public void StopSpawning()
    {
        StopCoroutines();
        foreach (var fruit in Node.Children) fruit.Destroy();
        previousIndex = 0;
        comboCount = 0;
        UpdateComboDisplay();
    }

    IEnumerator<Wait> Spawn()
    {
        while (true)
        {
            var secondsPlayed = (float)(Time.Now - difficultyStart);
            var (speed, interval) = DifficultyAfter(secondsPlayed);
            if (Node.Children.Count < maxActiveFruits) SpawnFruit(speed);
            yield return Wait.Seconds(interval);
        }
    }

    /// <summary>Returns how fast a new fruit falls, and the seconds until the next fruit appears.</summary>
    public (float Speed, float Interval) DifficultyAfter(float seconds)
    {
        var speedProgress = Math.Clamp((seconds - speedStabilityTime) / (HighestDifficultyTime - speedStabilityTime), 0, 1);
        var speed = float.Lerp(initialFallingSpeed, maxFallingSpeed, speedProgress);
        var intervalProgress = MathF.Min(seconds / HighestDifficultyTime, 1);
        var interval = float.Lerp(initialSpawnInterval, minSpawnInterval, intervalProgress);
        var safeInterval = safeDistanceMultiplier / (speed * DuFruitController.AverageSpeedFactor);
        var shortestInterval = MathF.Max(minSpawnInterval, safeInterval);
        return (speed, MathF.Max(interval, shortestInterval));
    }

    /// <summary>Creates the first fruit, which hangs above the bowl.</summary>
    public DuFruitController HangFirstFruit()
    {
        var fruit = SpawnFruit(initialFallingSpeed);
        fruit.Node.LocalPosition2D = FirstFruitPosition;
        fruit.IsHanging = true;
        return fruit;
    }

    DuFruitController SpawnFruit(float speed)
    {
        var fruit = fruitPrefab.Instantiate(Node).Get<DuFruitController>()!;
        fruit.fruitIndex = randomSpawn ? Random.Range(0, Fruit.Kinds.Length) : (previousIndex + 1) % Fruit.Kinds.Length;
        previousIndex = fruit.fruitIndex;
        fruit.initialSpeed = speed;
        fruit.SetPicture(Fruit.Kinds[fruit.fruitIndex]);
        fruit.ShowOnlyTo(trainedEye);
        // Scale the fruit up from zero, because the spawn point is visible in a tall window.
        fruit.Node.UniformScale = 0;
        fruit.ScaleTo(1, 0.3f);
        return fruit;
    }

    /// <summary>Shows whether a fruit that fell into the bowl is of the kind that the child has chosen with a button.</summary>
    public void Judge(DuFruitController fruit, DuCenterArea bowl)
    {
        // Before the first choice, the bowl's index is -1, which matches no fruit.
        var isMatch = fruit.fruitIndex == bowl.currentFruitIndex;
        comboCount = isMatch ? comboCount + 1 : 0;
        UpdateComboDisplay();
        ShowMatchEffect(isMatch, bowl);
        if (isMatch) reminder.CountSuccess();
        else reminder.CountFailure();
        fruit.Node.Destroy();
        FruitFallen.Raise();
    }

    void ShowMatchEffect(bool isMatch, DuCenterArea bowl)
    {
        if (isMatch) bowl.centerImage.MarkCorrect(Sounds.Combo(comboCount));
        else bowl.MarkWrong();
    }

    void UpdateComboDisplay()
    {
        comboText.Text = $"×{comboCount}";
        comboText.Node.IsActive = comboCount > 0;
        comboText.PunchScale(comboBounceScale);
    }
}
