namespace Whale.Dichoptic.PairElimination;

/// <summary>The pages of the game, and what is read during it.</summary>
public sealed class DxUIManager : Component
{
    public Node startPanel, gamePanel, victoryPanel;
    public Button startButton;
    public Label levelText;

    public void UpdateLevelText(int level) => levelText.Text = $"第 {level} 关";
}
