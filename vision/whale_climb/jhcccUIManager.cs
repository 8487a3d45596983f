namespace Whale.Vision.WhaleClimb;

public sealed class jhcccUIManager : Component
{
    public Node? selectionPanel, gamePanel, resultPanel;
    public Button? leftButton, rightButton, restartButton;
    public Label? resultText;

    public void ShowSelectionPanel() => Show(selectionPanel);
    public void ShowGamePanel() => Show(gamePanel);

    public void ShowResultPanel(int floor)
    {
        Show(resultPanel);
        resultText.SetText($"游戏结束!\n到达层数: {floor}F");
    }

    void Show(Node? panel) => panel.ShowInsteadOf(selectionPanel, gamePanel, resultPanel);
}
