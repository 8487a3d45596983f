namespace Whale.Shooters.PlaneWar;

/// <summary>
/// Counts the points of a round, and sends a boss from time to time. All flying objects except the plane are children of this node.
/// </summary>
public sealed class GameManager : Game
{
    /// <summary>Number of points between two bosses.</summary>
    public int bossScoreInterval = 20;

    public Node gameOverPanel;
    public Label scoreText, finalScoreText;
    public Player player;
    public LevelController levels;

    int score;

    /// <summary>The next boss appears at this score.</summary>
    int nextBossScore;

    protected override SoundClip RoundMusic => Tunes.Space;

    protected override void ResetRound()
    {
        levels.Stop();
        player.Disappear();
        foreach (var node in Node.Children) node.Destroy();
        score = 0;
        nextBossScore = bossScoreInterval;
        UpdateScoreUI();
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

    /// <summary>
    /// Shows the score in the game and on the result page. Shots that are still flying can add points after the end of the round.
    /// </summary>
    void UpdateScoreUI()
    {
        var text = $"得分：{score}";
        scoreText.Text = text;
        finalScoreText.Text = text;
    }

    public void OnGameOver()
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel, closeUpOf: player, closeUpSize: new(640, 440));
        levels.Stop();
    }
}
