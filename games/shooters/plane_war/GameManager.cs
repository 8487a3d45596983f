namespace Whale.Shooters.PlaneWar;

/// <summary>A round: it counts the points and calls a boss from time to time. All that flies is below its node.</summary>
public sealed class GameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.3f;

    /// <summary>Falls silent with the end of a round.</summary>
    public static SoundClip Music => Tunes.Space;

    public Node? startPanel, gamePanel, gameOverPanel;
    public Button? startButton, restartButton;
    public Label? scoreText, finalScoreText;
    public required Player player;

    /// <summary>Points from one boss to the next.</summary>
    public int bossScoreInterval = 20;

    int score, nextBossScore;

    public bool IsPlaying { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        restartButton.OnClick(Begin);
    }

    void Begin()
    {
        foreach (var thing in Node.Children) thing.Destroy();
        (score, nextBossScore, IsPlaying) = (0, bossScoreInterval, true);
        UpdateScoreUI();
        Sound.PlayMusic(Music);
        player.Appear();
        Node.Get<LevelController>()!.Begin();
        gamePanel.Open();
    }

    public void AddScore(int points)
    {
        score += points;
        UpdateScoreUI();
        if (score < nextBossScore) return;
        nextBossScore += bossScoreInterval;
        if (IsPlaying) Node.Get<LevelController>()!.SpawnBoss();
    }

    void UpdateScoreUI() => scoreText.SetText($"得分：{score}");

    public void OnGameOver()
    {
        IsPlaying = false;
        Node.Get<LevelController>()!.Stop();
        Sound.StopMusic();
        Sound.Play(Sounds.Lose);
        After(Farewell, () =>
        {
            finalScoreText.SetText($"得分：{score}");
            gameOverPanel.Open();
        });
    }
}
