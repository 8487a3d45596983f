namespace Whale.Dichoptic.FallingFruit;

/// <summary>Drops one fruit after another, and counts the child's correct answers in a row.</summary>
public sealed class DuFruitSpawner : Component
{
    /// <summary>Seconds until the game reaches its highest difficulty.</summary>
    const float HardestTime = 60;

    public Template fruitPrefab;
    public Label comboText;

    const float initialSpawnInterval = 2;
    const float minSpawnInterval = 1.2f;
    const float initialFallingSpeed = 0.8f;
    const float maxFallingSpeed = 3;

    /// <summary>Seconds of play until the fruit begins to fall faster.</summary>
    const float speedStabilityTime = 10;

    const float comboBounceScale = 1.3f;

    static readonly Vector2 FirstPosition = new(0, -330);

    /// <summary>The eye that sees the fruit.</summary>
    public Eye eye;

    /// <summary>Raised when the child taps a fruit.</summary>
    public Signal Tapped { get; } = new();

    /// <summary>Raised when a fruit has fallen into the bowl.</summary>
    public Signal Fallen { get; } = new();

    int comboCount;

    /// <summary>Time from which the difficulty grows.</summary>
    double difficultyStart;

    public void StartSpawning()
    {
        difficultyStart = Time.Now;
        Run(Spawn());
    }

    public void StopSpawning()
    {
        StopCoroutines();
        foreach (var fruit in Node.Children) fruit.Destroy();
        comboCount = 0;
        UpdateComboDisplay();
    }

    IEnumerator<Wait> Spawn()
    {
        while (true)
        {
            var (speed, interval) = DifficultyAfter((float)(Time.Now - difficultyStart));
            SpawnFruit(speed);
            yield return Wait.Seconds(interval);
        }
    }

    /// <summary>Returns how fast a new fruit falls, and the seconds until the next fruit appears.</summary>
    public (float Speed, float Interval) DifficultyAfter(float seconds) => (
        float.Lerp(initialFallingSpeed, maxFallingSpeed, Math.Clamp((seconds - speedStabilityTime) / (HardestTime - speedStabilityTime), 0, 1)),
        float.Lerp(initialSpawnInterval, minSpawnInterval, MathF.Min(seconds / HardestTime, 1)));

    /// <summary>Creates the first fruit. It hangs above the bowl, and falls once it is enabled.</summary>
    public DuFruitController HangFirst()
    {
        var fruit = SpawnFruit(initialFallingSpeed);
        fruit.Node.LocalPosition2D = FirstPosition;
        fruit.IsEnabled = false;
        return fruit;
    }

    DuFruitController SpawnFruit(float speed)
    {
        var fruit = fruitPrefab.Instantiate(Node).Get<DuFruitController>()!;
        (fruit.fruitIndex, fruit.initialSpeed) = (Random.Range(0, Fruit.Kinds.Length), speed);
        fruit.SetPicture(Fruit.Kinds[fruit.fruitIndex]);
        fruit.SeenBy(eye);
        // Scale the fruit up from zero, because the spawn point is visible in a tall window.
        fruit.Node.UniformScale = 0;
        fruit.ScaleTo(1, 0.3f);
        return fruit;
    }

    /// <summary>Checks whether the bowl accepts a fruit that fell into it, and shows the result.</summary>
    public void Judge(DuFruitController fruit, DuCenterArea center)
    {
        var isMatch = fruit.fruitIndex == center.currentFruitIndex;
        comboCount = isMatch ? comboCount + 1 : 0;
        UpdateComboDisplay();
        ShowMatchEffect(isMatch, center);
        fruit.Node.Destroy();
        Fallen.Raise();
    }

    void ShowMatchEffect(bool isMatch, DuCenterArea center)
    {
        if (isMatch) center.centerImage.MarkCorrect(Sounds.Combo(comboCount));
        else center.MarkWrong();
    }

    void UpdateComboDisplay()
    {
        comboText.Text = $"×{comboCount}";
        comboText.Node.IsActive = comboCount > 0;
        comboText.PunchScale(comboBounceScale);
    }
}
