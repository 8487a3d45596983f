namespace Whale.Vision.PicturePairs;

/// <summary>Holds the pages and buttons of the exercise, and switches between them.</summary>
public sealed class skUIManager : Component
{
    public Node startPanel, gamePanel, autoModeControlPanel, manualModeControlPanel;
    public Button startGameButton, previousImageButton, nextImageButton, autoModeButton, separateButton, mergeButton;

    public void ShowGamePanel() => gamePanel.Open();

    public void ShowAutoModeUI() => autoModeControlPanel.ShowInsteadOf(manualModeControlPanel);
    public void ShowManualModeUI() => manualModeControlPanel.ShowInsteadOf(autoModeControlPanel);
}
