namespace Whale.Vision.WhaleClimb;

public sealed class jhcccUIManager : Component
{
    public Node? selectionPanel, gamePanel, resultPanel;
    public Button? leftButton, rightButton, restartButton;
    public Label? resultText;

    public void ShowSelectionPanel() => selectionPanel.Open();
    public void ShowGamePanel() => gamePanel.Open();

    public void ShowResultPanel(int floor)
    {
        resultPanel.Open();
        resultText.SetText($"游戏结束!\n到达层数: {floor}F");
    }
}
