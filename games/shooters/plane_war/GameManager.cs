namespace Whale.Shooters.PlaneWar;

/// <summary>A round: it counts the points and calls a boss from time to time. All that flies is below its node.</summary>
public sealed class GameManager : Game
{
    /// <summary>Falls silent with the end of a round.</summary>
    public static SoundClip Music => Tunes.Space;

    public Node gameOverPanel;
    public Label scoreText, finalScoreText;
    public Player player;
    public LevelController levels;

    /// <summary>Points from one boss to the next.</summary>
    const int bossScoreInterval = 20;

    int score, nextBossScore;

    protected override void ResetRound()
    {
        levels.Stop();
        player.Land();
        foreach (var node in Node.Children) node.Destroy();
        (score, nextBossScore) = (0, bossScoreInterval);
        UpdateScoreUI();
        Sound.PlayMusic(Music);
    }

    protected override void Begin()
    {
        player.Appear();
        levels.Begin();
    }

    public void AddScore(int points)
    {
        score += points;
        UpdateScoreUI();
        if (score < nextBossScore) return;
        nextBossScore += bossScoreInterval;
        if (IsPlaying) levels.SpawnBoss();
    }

    /// <summary>What was shot at the last moment still counts.</summary>
    void UpdateScoreUI() => scoreText.Text = finalScoreText.Text = $"得分：{score}";

    public void OnGameOver()
    {
        if (!LoseUnlessRecord(gameOverPanel, victim: player, viewSize: new(640, 440))) return;
        levels.Stop();
        Sound.StopMusic();
    }
}
