namespace Whale.Vision.PicturePairs;

public sealed class skUIManager : Component
{
    public Node? startPanel, gamePanel, autoModeControlPanel, manualModeControlPanel;
    public Button? startGameButton, previousImageButton, nextImageButton, autoModeButton, manualModeButton, separateButton, mergeButton;
    public Slider? speedSlider;

    protected override void OnStart()
    {
        if (skGameManager.Instance is not { } game) return;
        startGameButton.OnClick(game.StartGame);
        previousImageButton.OnClick(game.SwitchToPreviousImage);
        nextImageButton.OnClick(game.SwitchToNextImage);
        autoModeButton.OnClick(game.SwitchToAutoMode);
        manualModeButton.OnClick(game.SwitchToManualMode);
        separateButton.OnClick(game.OnManualSeparate);
        mergeButton.OnClick(game.OnManualMerge);
        if (!speedSlider || !game.imageController) return;
        speedSlider.Changed.Add(game.imageController.SetAutoSpeed);
        game.imageController.SetAutoSpeed(speedSlider.Value);
    }

    public void ShowStartPanel() => startPanel.ShowInsteadOf(gamePanel);
    public void ShowGamePanel() => gamePanel.ShowInsteadOf(startPanel);

    public void ShowAutoModeUI()
    {
        autoModeControlPanel.ShowInsteadOf(manualModeControlPanel);
        autoModeButton.ChooseInsteadOf(manualModeButton);
    }

    public void ShowManualModeUI()
    {
        manualModeControlPanel.ShowInsteadOf(autoModeControlPanel);
        manualModeButton.ChooseInsteadOf(autoModeButton);
    }
}
