namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>The four screens, the score and the fruit that comes next.</summary>
public sealed class HdUIController : Component
{
    public HdGameManager? gameManager;
    public Node? startPanel, gamePanel, winPanel, gameOverPanel;
    public Button? startGameButton, restartGameButton, winRestartButton, gameOverRestartButton;

    /// <summary>During the game and at its ends.</summary>
    public Label?[] scoreTexts = [];

    public Picture? nextFruitImage;

    protected override void OnStart()
    {
        if (!gameManager) Log.Error("场景中找不到游戏管理器！");
        else
            foreach (var button in (Button?[])[startGameButton, restartGameButton, winRestartButton, gameOverRestartButton])
                button.OnClick(gameManager.StartGame);
    }

    public void ShowStartPanel() => startPanel.Open();
    public void ShowGamePanel() => gamePanel.Open(back: LeaveGame);
    public void ShowWinPanel() => winPanel.Open(back: LeaveGame);
    public void ShowGameOverPanel() => gameOverPanel.Open(back: LeaveGame);

    void LeaveGame()
    {
        if (gameManager) gameManager.LeaveGame();
        ShowStartPanel();
    }

    public void UpdateScore(int score)
    {
        foreach (var text in scoreTexts) text.SetText($"分数: {score}");
    }

    public void UpdateNextFruit(FruitType type) => nextFruitImage.SetPicture(FruitKind.Of(type).Picture);
}
