namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The rules: which fruit comes next, what merges into what, and when the box is too full.</summary>
public sealed class HdGameManager : Single<HdGameManager>
{
    const float Reach = 4.5f;
    const float NextFruitDelay = 1;
    const int MostRepeats = 3;

    /// <summary>For a look at the fruit that ended the game.</summary>
    const float EndDelay = 1.2f;

    /// <summary>One for each <see cref="FruitType"/>.</summary>
    public Template[] fruitPrefabs = [];

    public Node spawnPoint;

    /// <summary>A fruit whose middle stays higher ends the game.</summary>
    public float topBoundary = 7;

    public FruitType[] initialFruitTypes = [FruitType.Grape, FruitType.Cherry, FruitType.Orange];
    public int[] scoreThresholds = [200, 500];
    public FruitType[] unlockedFruitTypes = [FruitType.Lemon, FruitType.Kiwi];
    public float gameOverCheckInterval = 0.2f;
    public HdUIController uiController;
    public HdScoreManager scoreManager;
    public SoundClip? gameOverSound, winSound;

    HdFruit? currentFruit;
    FruitType? nextFruitType;
    FruitType lastGeneratedType;
    int sameTypeCount;

    public GameState CurrentState { get; private set; }
    public int currentScore { get; private set; }

    /// <summary>The one that the player holds.</summary>
    public HdFruit? GetCurrentFruit() => currentFruit ? currentFruit : null;

    // ---- A game ----

    public void StartGame()
    {
        CurrentState = GameState.Playing;
        currentScore = 0;
        uiController.UpdateScore(0);
        uiController.ShowGamePanel();
        ClearAllFruits();
        Every(gameOverCheckInterval, CheckGameOver);
        SpawnNewFruit();
    }

    /// <summary>Back to the start screen; this game is over without an end.</summary>
    public void LeaveGame()
    {
        CurrentState = GameState.MainMenu;
        ClearAllFruits();
    }

    /// <summary>Also ends what the last game was still waiting for.</summary>
    void ClearAllFruits()
    {
        CancelAll();
        foreach (var fruit in World.FindAll<HdFruit>()) fruit.Node.Destroy();
    }

    void CheckGameOver()
    {
        if (CurrentState == GameState.Playing && World.FindAll<HdFruit>().Find(fruit => fruit.StaysAbove(topBoundary)) is { } fruit) GameOver(fruit);
    }

    void GameOver(HdFruit tooHigh)
    {
        CurrentState = GameState.GameOver;
        Sound.Play(gameOverSound);
        tooHigh.Look.Pop(1.4f).Repeat(4);
        After(EndDelay, uiController.ShowGameOverPanel);
    }

    void WinGame()
    {
        CurrentState = GameState.WinGame;
        Sound.Play(winSound);
        Celebrate();
        After(EndDelay, uiController.ShowWinPanel);
    }

    // ---- The held fruit ----

    void SpawnNewFruit()
    {
        if (CurrentState != GameState.Playing || currentFruit) return;
        var type = nextFruitType ?? GetRandomFruitType();
        nextFruitType = GetRandomFruitType();
        uiController.UpdateNextFruit(nextFruitType.Value);
        currentFruit = MakeFruit(type, spawnPoint.Position);
        currentFruit.SetControlled(true);
        lastGeneratedType = type;
    }

    HdFruit MakeFruit(FruitType type, Vector3 place) =>
        fruitPrefabs[(int)type].Make(World.SceneRoot, place).Get<HdFruit>()!;

    /// <summary>Any kind that the score allows, but no kind more than four times in a row.</summary>
    FruitType GetRandomFruitType()
    {
        List<FruitType> available = [.. initialFruitTypes];
        foreach (var (score, type) in scoreThresholds.Zip(unlockedFruitTypes))
            if (currentScore >= score && !available.Contains(type)) available.Add(type);
        sameTypeCount = lastGeneratedType == nextFruitType ? sameTypeCount + 1 : 0;
        if (sameTypeCount >= MostRepeats && available.Count > 1) available.Remove(lastGeneratedType);
        return Random.Pick(available);
    }

    /// <summary>Moves the held fruit for one frame.</summary>
    /// <param name="speed">Units a second, to the right.</param>
    public void MoveCurrentFruit(float speed)
    {
        if (CurrentState != GameState.Playing || !currentFruit) return;
        var place = currentFruit.Node.Position2D;
        currentFruit.Node.Position2D = place with { X = Within(place.X + speed * Time.Delta) };
    }

    /// <summary>As far aside as a fruit can be held.</summary>
    public static float Within(float x) => Math.Clamp(x, -Reach, Reach);

    public void DropCurrentFruit()
    {
        if (CurrentState != GameState.Playing || !currentFruit) return;
        currentFruit.SetControlled(false);
        currentFruit = null;
        HdEffectsManager.Instance?.PlayDropSound();
        After(NextFruitDelay, SpawnNewFruit);
    }

    // ---- Merging ----

    /// <summary>Makes one fruit of two. After the end of a game they only lie there.</summary>
    public void MergeFruits(HdFruit fruit1, HdFruit fruit2)
    {
        if (CurrentState != GameState.Playing) return;
        var (type, place) = (fruit1.fruitType, (fruit1.Node.Position + fruit2.Node.Position) / 2);
        var next = HdFruit.GetNextFruitType(type);
        AddScore(fruit1.scoreValue);
        fruit1.Node.Destroy();
        fruit2.Node.Destroy();
        var made = MakeFruit(next, place);
        made.GrowFrom(type);
        made.Say($"+{fruit1.scoreValue}");
        if (HdEffectsManager.Instance is { } effects)
        {
            effects.PlayMergeEffect(place, type);
            effects.ShakeCamera(0.1f, ((int)next + 1) * 0.005f);
        }
        if (next == FruitType.Watermelon) WinGame();
    }

    void AddScore(int points)
    {
        currentScore += points;
        uiController.UpdateScore(currentScore);
        scoreManager.UpdateScore(currentScore);
    }
}
