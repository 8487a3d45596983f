namespace Whale.Vision.SupplyDrop;

public sealed class jhfkUIManager : Component
{
    public Node? instructionPanel, gamePanel, failPanel;
    public Button? startButton, restartButton;
    public Label? scoreText;

    public void ShowInstructionPanel() => instructionPanel.ShowInsteadOf(gamePanel, failPanel);
    public void ShowGamePanel() => gamePanel.ShowInsteadOf(instructionPanel, failPanel);

    /// <summary>Lies over the game, which can still be seen.</summary>
    public void ShowFailPanel() => failPanel.ShowInsteadOf(instructionPanel);

    public void UpdateScore(int score)
    {
        scoreText.SetText($"{score}");
        if (scoreText) scoreText.Pop();
    }
}
