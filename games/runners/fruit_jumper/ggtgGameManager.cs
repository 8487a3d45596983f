namespace Whale.Runners.FruitJumper;

/// <summary>A run lasts until a spiked ball touches the fruit. Each run has a random fruit.</summary>
public sealed class ggtgGameManager : Game
{
    /// <summary>Height above the stump at which the fruit appears, so that it drops onto the stump.</summary>
    const float FirstFallHeight = 0.6f;

    public Template[] fruits = [];

    /// <summary>The top of the tree stump, on which the fruit stands.</summary>
    public Collider platform;

    public ggtgObstacleSpawner ObstacleSpawner;
    public ggtgCoinSpawner CoinSpawner;
    public Node gameOverPanel;

    /// <summary>Button for a high jump. The fruit jumps when the finger touches it, and again when the finger is lifted.</summary>
    public Button jumpButton;

    public Label scoreText, finalScoreText;

    public ggtgPlayerController? currentFruit { get; private set; }
    public int CurrentScore { get; private set; }

    protected override void OnCreate() => jumpButton.OnClick(JumpAgain);

    protected override void ResetRound()
    {
        ObstacleSpawner.Clear();
        CoinSpawner.Clear();
        if (currentFruit) currentFruit.Node.Destroy();
        CurrentScore = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        var fruitPosition = new Vector3(platform.Bounds.Center.X, platform.Bounds.Max.Y + FirstFallHeight, 0);
        currentFruit = Random.Pick(fruits).Instantiate(Node, fruitPosition).Get<ggtgPlayerController>()!;
        currentFruit.game = this;
        Run(ObstacleSpawner.SpawnObstacles());
        Every(ggtgObstacleSpawner.difficultyWait, ObstacleSpawner.IncreaseDifficulty);
        Every(CoinSpawner.spawnInterval, CoinSpawner.Spawn, firstDelay: 1);
    }

    /// <summary>Makes the fruit jump again. The first jump began when the finger touched the button, as at a touch anywhere.</summary>
    void JumpAgain()
    {
        if (IsPlaying) currentFruit!.Jump();
    }

    public void AddScore(int points)
    {
        CurrentScore += points;
        SaveBest("HighScore", CurrentScore); // also notes whether this is a record, for the end of the run
        ShowScore();
        scoreText.PunchScale();
    }

    void ShowScore() => scoreText.Text = $"分数: {CurrentScore}";

    public void GameOver()
    {
        ShakeScreen();
        finalScoreText.Text = $"最终分数: {CurrentScore}";
        WinIfRecordElseLose(gameOverPanel, closeUpOf: currentFruit);
    }
}
