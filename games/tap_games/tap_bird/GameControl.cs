namespace Whale.TapGames.TapBird;

/// <summary>A round: it waits for the first tap, and lasts until the bird touches something.</summary>
public sealed class GameControl : Component
{
    const string BestScoreSetting = "点击屏幕重新开始";

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.4f;

    public Bird bird;
    public Node gamePanel, gameOverText;
    public Button restartButton;
    public Label scoreText, highScoreText, startText, finalText;

    public int score { get; private set; }

    /// <summary>While it is so, the bird flies and pencils come.</summary>
    public bool isPlaying { get; private set; }

    public static string BestScoreText(Engine.Storage.Settings settings) => $"High Score: {settings.GetInt(BestScoreSetting)}";

    protected override void OnStart()
    {
        restartButton.OnClick(RestartGame);
        RestartGame();
    }

    void RestartGame()
    {
        (isPlaying, score) = (false, 0);
        foreach (var pool in Node.GetAll<ObstaclePool>()) pool.Clear();
        bird.ResetBird();
        ShowScore();
        highScoreText.Text = BestScoreText(Settings);
        startText.Node.Show();
        gamePanel.Open(back: GoToMenu);
    }

    void GoToMenu() => World.Load("murenblatz");

    public void startGame()
    {
        isPlaying = true;
        startText.Node.Hide();
        Sound.Play(Sounds.Go);
    }

    public void BirdScored()
    {
        score++;
        ShowScore();
        scoreText.Pop();
        bird.Say("+1");
        Sound.Play(Sounds.Coin);
    }

    void ShowScore() => scoreText.Text = $"得分: {score}";

    public void BirdDied()
    {
        isPlaying = false;
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, ShowResult);
    }

    void ShowResult()
    {
        if (score > Settings.GetInt(BestScoreSetting))
        {
            Settings.Set(BestScoreSetting, score);
            Settings.Save();
            Celebrate();
        }
        finalText.Text = $"得分: {score}";
        highScoreText.Text = BestScoreText(Settings);
        gameOverText.Open(back: GoToMenu);
    }
}
