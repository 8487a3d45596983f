namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A game: what comes down, the score, and the end. All that flies is below its node.</summary>
public sealed class YzGameManager : Component
{
    const string HighScoreSetting = "YZ_HighScore";

    /// <summary>Where things begin to come down: beyond the upper edge of the screen.</summary>
    const float SpawnHeight = 7;

    public float enemySpawnInterval = 2;
    public float powerUpSpawnInterval = 8;

    /// <summary>How far to either side of the middle.</summary>
    public float spawnRangeRadius = 5.5f;

    /// <summary>The one that sees the enemies and all that is shot, so that nobody gets far without it.</summary>
    public Eye eye;

    public Template[] enemyPrefabs = [];
    public Template[] powerUpPrefabs = [];
    public YzPlayerController? playerController;
    public YzUIManager? uiManager;

    int currentScore;

    public void StartGame()
    {
        StopGame();
        currentScore = 0;
        AddScore(0);
        Every(enemySpawnInterval, () => Spawn(enemyPrefabs).SeenBy(eye));
        Every(powerUpSpawnInterval, () => Spawn(powerUpPrefabs));
        Sound.PlayMusic(Tunes.Adventure);
        if (!playerController) return;
        playerController.ResetPlayer();
        playerController.IsEnabled = true;
    }

    public void StopGame()
    {
        CancelAll();
        foreach (var thing in Node.Children) thing.Destroy();
        if (playerController) playerController.IsEnabled = false;
    }

    public void GameOver()
    {
        StopGame();
        Sound.StopMusic();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        var highScore = Settings.GetInt(HighScoreSetting);
        if (currentScore > highScore)
        {
            Settings.Set(HighScoreSetting, highScore = currentScore);
            Settings.Save();
            Celebrate();
        }
        if (uiManager) uiManager.ShowGameOverPanel(currentScore, highScore);
    }

    public void AddScore(int points)
    {
        currentScore += points;
        if (uiManager) uiManager.UpdateScoreDisplay(currentScore);
    }

    Node Spawn(Template[] prefabs)
    {
        var thing = Random.Pick(prefabs).Make(Node, new Vector3(Random.Range(-spawnRangeRadius, spawnRangeRadius), SpawnHeight, 0));
        // A tall window shows already where it comes from.
        thing.Zoom = 0;
        thing.ScaleTo(1, 0.3f);
        return thing;
    }
}
