namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>The page before the game, and the level during it.</summary>
public sealed class FcUiManager : Component
{
    public required Node titlePanel, gamePanel;
    public required Button startButton;
    public required Label levelText;

    public void ShowTitlePanel() => titlePanel.Open();
    public void ShowGamePanel() => gamePanel.Open();
    public void ShowLevel(int level) => levelText.Text = $"关卡 {level}";
}
