namespace Whale.Vision.PicturePairs;

public sealed class skUIManager : Component
{
    public Node startPanel, gamePanel, autoModeControlPanel, manualModeControlPanel;
    public Button startGameButton, previousImageButton, nextImageButton, autoModeButton, separateButton, mergeButton;

    public void ShowGamePanel() => gamePanel.Open();

    /// <summary>Nothing to press but the next pictures, until these wait to be joined.</summary>
    public void ShowLesson()
    {
        foreach (var control in new[] { autoModeControlPanel, manualModeControlPanel, mergeButton.Node }) control.Hide();
    }

    public void ShowAutoModeUI() => autoModeControlPanel.ShowInsteadOf(manualModeControlPanel);
    public void ShowManualModeUI() => manualModeControlPanel.ShowInsteadOf(autoModeControlPanel);
}
