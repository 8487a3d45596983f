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
        ShowStartPanel();
    }

    public void ShowStartPanel() => startPanel.ShowInsteadOf(gamePanel, winPanel, gameOverPanel);
    public void ShowGamePanel() => gamePanel.ShowInsteadOf(startPanel, winPanel, gameOverPanel);
    public void ShowWinPanel() => winPanel.ShowInsteadOf(startPanel, gamePanel, gameOverPanel);
    public void ShowGameOverPanel() => gameOverPanel.ShowInsteadOf(startPanel, gamePanel, winPanel);

    public void UpdateScore(int score)
    {
        foreach (var text in scoreTexts) text.SetText($"分数: {score}");
    }

    public void UpdateNextFruit(FruitType type) => nextFruitImage.SetPicture(FruitKind.Of(type).Picture);

    protected override bool OnBack()
    {
        if (startPanel && startPanel.IsShown) return false;
        if (gameManager) gameManager.LeaveGame();
        ShowStartPanel();
        return true;
    }
}
