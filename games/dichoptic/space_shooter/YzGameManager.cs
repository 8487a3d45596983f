namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Creates enemies and power-ups, counts the score and ends the game. All flying objects are children of its node.</summary>
public sealed class YzGameManager : Game
{
    const string HighScoreSetting = "YZ_HighScore";

    /// <summary>Vertical position at which enemies and power-ups appear, beyond the upper edge of the screen.</summary>
    const float SpawnY = 7;

    /// <summary>After a crash, everything stands still for this many seconds, so that the child can see what has hit the ship.</summary>
    const float StandstillSeconds = 1.2f;

    /// <summary>Seconds between enemies. With 2 s, the youngest children would lose in half the time.</summary>
    public float enemySpawnInterval = 2.5f;

    /// <summary>Seconds between power-ups.</summary>
    public float powerUpSpawnInterval = 8;

    /// <summary>
    /// Maximum horizontal distance from the middle at which enemies and power-ups appear. The ship has to be able to fly as far.
    /// </summary>
    public float spawnRangeRadius = 5.5f;

    /// <summary>
    /// Speed of the enemies' bullets, in units per second. With 3.5, three times as many bullets would hit the youngest children.
    /// </summary>
    public float bulletSpeed = 2.5f;

    /// <summary>Speed at which power-ups fall, in units per second.</summary>
    public float moveSpeed = 3;

    /// <summary>The kinds of enemies. Each is equally likely. <see cref="Templates.Enemy"/> creates others.</summary>
    public Template[] enemyPrefabs = [];

    public Template[] powerUpPrefabs = [];
    public YzPlayerController playerController;
    public Node startPanel, gameOverPanel;
    public Label currentScoreText, finalScoreText, highScoreText;
    public EyeReminder reminder;

    /// <summary>The eye that the child trains. Only this eye sees the enemies and the bullets.</summary>
    public Eye trainedEye;

    int currentScore;

    protected override SoundClip RoundMusic => Tunes.Adventure;

    public void SelectEye(Eye eye)
    {
        trainedEye = eye;
        World.Find<Backdrop>()!.Scenery = SpaceShooterScene.SkyFor(eye);
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        foreach (var flyingObject in Node.Children) flyingObject.Destroy();
        playerController.Node.Hide();
        currentScore = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        Every(enemySpawnInterval, () => Spawn(enemyPrefabs).ShowOnlyTo(trainedEye));
        Every(powerUpSpawnInterval, () => Spawn(powerUpPrefabs));
        playerController.ResetPlayer();
    }

    /// <summary>Creates an object from one of these templates.</summary>
    Node Spawn(Template[] prefabs)
    {
        var prefab = Random.Pick(prefabs);
        var x = Random.Range(-spawnRangeRadius, spawnRangeRadius);
        var node = prefab.Instantiate(Node, new Vector3(x, SpawnY, 0));
        // Scale the object up from zero, because the spawn point is visible in a tall window.
        node.UniformScale = 0;
        node.ScaleTo(1, 0.3f);
        return node;
    }

    public void AddScore(int points)
    {
        reminder.CountSuccess();
        currentScore += points;
        ShowScore();
    }

    void ShowScore() => currentScoreText.Text = $"{currentScore}";

    protected override void SaveResult() => SaveBest(HighScoreSetting, currentScore);

    /// <summary>Ends the game. Everything stands still for a moment, so that the child sees what has happened.</summary>
    public void GameOver()
    {
        foreach (var flight in Node.GetAllInChildren<StraightFlight>()) flight.Velocity = default;
        playerController.Vanish();
        ShakeScreen();
        WinIfRecordElseLose(gameOverPanel, after: StandstillSeconds, closeUpOf: playerController);
        finalScoreText.Text = $"本次分数: {currentScore}";
        highScoreText.Text = $"最高分数: {Settings.GetInt(HighScoreSetting)}";
    }
}
