namespace Whale.Dichoptic.CardPairs;

/// <summary>The pages of the game, and what stands around the cards.</summary>
public sealed class LlkUIManager : Component
{
    public Node startPanel, gamePanel, gameOverPanel, levelWinPanel, cardContainer;
    public Button startButton, retryButton;
    public Label levelText, gameOverText;
    public Clock clock;

    public void UpdateLevel(int level) => levelText.Text = $"关卡: {level}";
}
