using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that part and come together, by themselves or step by step.</summary>
public sealed class skGameManager : Component
{
    /// <summary>Seconds from step to step while a button is held. A press, also a slow one, is a single step.</summary>
    const float StepTime = 0.4f;

    public skUIManager uiManager;
    public skImageController imageController;

    int currentImageIndex;
    double nextStep;

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(() => CardPage.OpenIfNeeded(Ruler, StartGame));
        uiManager.previousImageButton.OnClick(SwitchToPreviousImage);
        uiManager.nextImageButton.OnClick(SwitchToNextImage);
        uiManager.autoModeButton.OnClick(SwitchToAutoMode);
        uiManager.manualModeButton.OnClick(SwitchToManualMode);
    }

    protected override void OnUpdate()
    {
        if (!uiManager.gamePanel.IsShown) return;
        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        MoveByHand(Steering.Between(uiManager.separateButton, uiManager.mergeButton));
    }

    void StartGame()
    {
        uiManager.ShowGamePanel();
        ShowImage(0);
        SwitchToAutoMode();
    }

    void SwitchToPreviousImage() => ShowImage(currentImageIndex + imageController.ImageCount - 1);
    void SwitchToNextImage() => ShowImage(currentImageIndex + 1);

    void ShowImage(int index)
    {
        currentImageIndex = index % imageController.ImageCount;
        imageController.LoadImagePair(currentImageIndex);
    }

    void SwitchToAutoMode()
    {
        uiManager.ShowAutoModeUI();
        imageController.StartAutoMode();
    }

    /// <summary>Leaves the pictures where they are.</summary>
    void SwitchToManualMode()
    {
        uiManager.ShowManualModeUI();
        imageController.StopAutoMode();
    }

    /// <summary>A step with each press, and on and on while it lasts.</summary>
    void MoveByHand(float way)
    {
        if (way == 0) nextStep = 0;
        if (way == 0 || Time.Now < nextStep) return;
        nextStep = Time.Now + StepTime;
        if (way < 0) imageController.ManualSeparate();
        else imageController.ManualMerge();
    }
}
