namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Creates enemies and power-ups, counts the score and ends the game. All flying objects are children of its node.</summary>
public sealed class YzGameManager : Game
{
    const string HighScoreSetting = "YZ_HighScore";

    /// <summary>Height at which enemies and power-ups appear, beyond the upper edge of the screen.</summary>
    const float SpawnHeight = 7;

    public float enemySpawnInterval = 2, powerUpSpawnInterval = 8;

    /// <summary>Number of enemies after which another kind of enemy joins. At first there is only one kind.</summary>
    const int EnemiesPerKind = 6;

    /// <summary>After a crash, everything stands still for this many seconds, so that the child can see what has hit the ship.</summary>
    const float LastLook = 1.2f;

    /// <summary>Maximum horizontal distance from the middle at which enemies and power-ups appear.</summary>
    const float spawnRangeRadius = 5.5f;

    /// <summary>The eye that the child trains. Only this eye sees the enemies and the bullets.</summary>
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

    /// <summary>Ends the game. Everything stands still for a moment, so that the child sees what has happened.</summary>
    public void GameOver()
    {
        SaveBest(HighScoreSetting, currentScore);
        finalScoreText.Text = $"本次分数: {currentScore}";
        highScoreText.Text = $"最高分数: {Settings.GetInt(HighScoreSetting)}";
        foreach (var flight in Node.GetAllInChildren<StraightFlight>()) flight.Velocity = default;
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
        // Scale the object up from zero, because the spawn point is visible in a tall window.
        node.UniformScale = 0;
        node.ScaleTo(1, 0.3f);
        return node;
    }
}
