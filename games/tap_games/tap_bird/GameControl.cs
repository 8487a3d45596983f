namespace Whale.TapGames.TapBird;

/// <summary>Runs the rounds. Each round begins with the first tap, and ends when the bird hits something.</summary>
public sealed class GameControl : Game
{
    const string BestScoreSetting = "点击屏幕重新开始";

    /// <summary>Units per second.</summary>
    public const float scrollSpeed = 2.5f;

    public Bird bird;
    public Node gameOverText, start;
    public Label scoreText, finalText;
    public Label[] highScoreTexts = [];

    public int score { get; private set; }
    public bool gameStarted { get; private set; }

    protected override void ResetRound()
    {
        (gameStarted, score) = (false, 0);
        foreach (var pool in Node.GetAllInChildren<ObstaclePool>()) pool.Clear();
        bird.ResetBird();
        ShowScore();
        foreach (var text in highScoreTexts) text.Text = $"High Score: {Settings.GetInt(BestScoreSetting)}";
        start.Show();
    }

    protected override void Begin() { }

    public void startGame()
    {
        gameStarted = true;
        start.Hide();
        Sound.Play(Sounds.Go);
    }

    public void BirdScored()
    {
        SaveBest(BestScoreSetting, ++score);
        ShowScore();
        scoreText.PunchScale();
        bird.ShowFloatingText("+1");
        Sound.Play(Sounds.Coin);
    }

    void ShowScore() => scoreText.Text = $"得分: {score}";

    public void BirdDied()
    {
        gameStarted = false;
        finalText.Text = $"得分: {score}";
        ShakeScreen();
        LoseUnlessRecord(gameOverText, victim: bird);
    }
}
