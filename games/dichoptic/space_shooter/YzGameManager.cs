namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A game: what comes down, the score, and the end. All that flies is below its node.</summary>
public sealed class YzGameManager : Game
{
    const string HighScoreSetting = "YZ_HighScore";

    /// <summary>Where things begin to come down: beyond the upper edge of the screen.</summary>
    const float SpawnHeight = 7;

    public float enemySpawnInterval = 2, powerUpSpawnInterval = 8;

    /// <summary>At first only the first of them come; after so many enemies there is another one.</summary>
    const int EnemiesPerKind = 6;

    /// <summary>Seconds in which one sees what hit the ship.</summary>
    const float LastLook = 1.2f;

    /// <summary>How far to either side of the middle.</summary>
    const float spawnRangeRadius = 5.5f;

    /// <summary>The one that sees the enemies and all that is shot, so that nobody gets far without it.</summary>
    public Eye eye;

    public Template[] enemyPrefabs = [];
    public Template[] powerUpPrefabs = [];
    public YzPlayerController playerController;
    public Node startPanel, gameOverPanel;
    public Label currentScoreText, finalScoreText, highScoreText;

    int currentScore;
    int enemies;

    public void SelectEye(Eye chosen)
    {
        eye = chosen;
        World.Find<Backdrop>()!.Scenery = SpaceShooterScene.Sky(eye);
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        playerController.Node.Hide();
        (currentScore, enemies) = (0, 0);
        AddScore(0);
    }

    protected override void Begin()
    {
        Every(enemySpawnInterval, SpawnEnemy);
        Every(powerUpSpawnInterval, () => Spawn(powerUpPrefabs));
        Sound.PlayMusic(Tunes.Adventure);
        playerController.ResetPlayer();
        playerController.Node.Show();
    }

    /// <summary>All stands still for a moment, so that one sees what happened.</summary>
    public void GameOver()
    {
        SaveBest(HighScoreSetting, currentScore);
        finalScoreText.Text = $"本次分数: {currentScore}";
        highScoreText.Text = $"最高分数: {Settings.GetInt(HighScoreSetting)}";
        foreach (var flight in Node.GetAll<StraightFlight>()) flight.Velocity = default;
        playerController.Vanish();
        Sound.StopMusic();
        ShakeScreen();
        LoseUnlessRecord(gameOverPanel, LastLook, playerController);
    }

    public void AddScore(int points) => currentScoreText.Text = $"{currentScore += points}";

    void SpawnEnemy()
    {
        var kinds = Math.Min(1 + enemies++ / EnemiesPerKind, enemyPrefabs.Length);
        Spawn(enemyPrefabs[..kinds]).SeenBy(eye);
    }

    Node Spawn(Template[] prefabs)
    {
        var node = Random.Pick(prefabs).Instantiate(Node, new Vector3(Random.Range(-spawnRangeRadius, spawnRangeRadius), SpawnHeight, 0));
        // A tall window shows already where it comes from.
        node.Zoom = 0;
        node.ScaleTo(1, 0.3f);
        return node;
    }
}
