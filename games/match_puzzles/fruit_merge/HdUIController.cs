namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The four screens, the score and the fruit that comes next.</summary>
public sealed class HdUIController : Component
{
    public HdGameManager gameManager;
    public HdScoreManager scoreManager;
    public Node startPanel, gamePanel, winPanel, gameOverPanel;
    public Button startGameButton, restartGameButton, winRestartButton, gameOverRestartButton;

    /// <summary>During the game and at its ends.</summary>
    public Label[] scoreTexts = [];

    /// <summary>At the beginning and at the ends.</summary>
    public Label[] highScoreTexts = [];

    public Picture nextFruitImage;

    protected override void OnStart()
    {
        foreach (var button in (Button[])[startGameButton, restartGameButton, winRestartButton, gameOverRestartButton])
            button.OnClick(gameManager.StartGame);
        ShowHighScore();
    }

    public void ShowGamePanel() => gamePanel.Open(back: LeaveGame);

    public void ShowWinPanel()
    {
        ShowHighScore();
        winPanel.Open(back: LeaveGame);
    }

    public void ShowGameOverPanel()
    {
        ShowHighScore();
        gameOverPanel.Open(back: LeaveGame);
    }

    void LeaveGame()
    {
        gameManager.LeaveGame();
        ShowHighScore();
        startPanel.Open();
    }

    void ShowHighScore()
    {
        foreach (var text in highScoreTexts)
        {
            text.Text = $"最高分数: {scoreManager.highScore}";
            text.Node.IsActive = scoreManager.highScore > 0;
        }
    }

    public void UpdateScore(int score)
    {
        foreach (var text in scoreTexts) text.Text = $"分数: {score}";
    }

    public void UpdateNextFruit(FruitType type) => nextFruitImage.Art = FruitKind.Of(type).Picture;
}
