namespace Whale.LinePuzzles.PairLinking;

public sealed class sqsUIManager : Component
{
    public Node startPanel, gamePanel, victoryPanel, failPanel;
    public Button startButton, nextLevelButton, retryButton;
    public Label levelText;

    public void ShowStartPanel() => startPanel.Open();
    public void ShowGamePanel(Action back) => gamePanel.Open(back);
    public void ShowVictoryPanel(Action back) => victoryPanel.Open(back);
    public void ShowFailPanel(Action back) => failPanel.Open(back);

    public void UpdateLevelInfo(int level, int kinds) => levelText.Text = $"第 {level} 关\n动物类型：{kinds} 种";
}
