namespace Whale.Runners.StepJumper;

/// <summary>Leads through the game and counts the coins of a run.</summary>
public sealed class YbGameManager : Component
{
    public YbPlayer player;
    public YbPlatformGenerator platformGenerator;
    public Follower cameraController;
    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton, oneStepButton, twoStepButton;
    public Label scoreText, finalScoreText;

    public GameState CurrentState { get; private set; }
    public int Score { get; private set; }

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        oneStepButton.OnPress(() => player.Jump(1));
        twoStepButton.OnPress(() => player.Jump(2));
        Reset();
    }

    void StartGame()
    {
        Reset();
        CurrentState = GameState.Playing;
        gamePanel.Open(back: ShowMenu);
    }

    void ShowMenu()
    {
        Reset();
        CurrentState = GameState.Menu;
        startPanel.Open();
    }

    void Reset()
    {
        Score = 0;
        AddScore(0);
        platformGenerator.ResetPlatforms();
        player.ResetPosition();
        cameraController.JumpThere();
    }

    public void AddScore(int points)
    {
        Score += points;
        scoreText.Text = $"分数: {Score}";
    }

    public void GameOver()
    {
        CurrentState = GameState.GameOver;
        Sound.Play(Sounds.Lose);
        finalScoreText.Text = $"最终得分: {Score}";
        gameOverPanel.Open(back: ShowMenu);
    }
}
