namespace Whale.Vision.SupplyDrop;

public sealed class jhfkUIManager : Component
{
    public Node? instructionPanel, gamePanel, failPanel;
    public Button? startButton, restartButton;
    public Label? scoreText;

    public void ShowInstructionPanel() => instructionPanel.Open();
    public void ShowGamePanel() => gamePanel.Open();
    public void ShowFailPanel() => failPanel.Open();

    public void UpdateScore(int score)
    {
        scoreText.SetText($"{score}");
        if (scoreText) scoreText.Pop();
    }
}
