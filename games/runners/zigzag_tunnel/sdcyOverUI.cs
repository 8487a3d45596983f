namespace Whale.Runners.ZigZagTunnel;

/// <summary>Shows how far the ball came, and how far it comes otherwise.</summary>
public sealed class sdcyOverUI : Component
{
    public sdcyGameManager game;
    public Label scoreText, highScoreText, averageScoreText;

    protected override void OnEnable()
    {
        scoreText.Text = $"{game.CurrentScore}";
        highScoreText.Text = $"最高分: {game.HighScore}";
        averageScoreText.Text = $"平均分: {game.AverageScore}";
        if (game.CurrentScore > 0 && game.CurrentScore == game.HighScore) Celebrate();
    }
}
