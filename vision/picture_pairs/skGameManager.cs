using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that part and come together, by themselves or step by step.</summary>
public sealed class skGameManager : Component
{
    public skUIManager uiManager;
    public skImageController imageController;

    int currentImageIndex;
    bool isAutoMode;

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(() => CardPage.OpenIfNeeded(Ruler, StartGame));
        uiManager.previousImageButton.OnClick(SwitchToPreviousImage);
        uiManager.nextImageButton.OnClick(SwitchToNextImage);
        uiManager.autoModeButton.OnClick(SwitchToAutoMode);
        uiManager.manualModeButton.OnClick(SwitchToManualMode);
        uiManager.separateButton.OnClick(OnManualSeparate);
        uiManager.mergeButton.OnClick(OnManualMerge);
    }

    protected override void OnUpdate()
    {
        if (!uiManager.gamePanel.IsShown) return;
        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        if (Input.WasPressed(Key.Left)) OnManualSeparate();
        else if (Input.WasPressed(Key.Right)) OnManualMerge();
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
        isAutoMode = true;
        uiManager.ShowAutoModeUI();
        imageController.StartAutoMode();
    }

    /// <summary>Leaves the pictures where they are.</summary>
    void SwitchToManualMode()
    {
        isAutoMode = false;
        uiManager.ShowManualModeUI();
        imageController.StopAutoMode();
    }

    void OnManualSeparate()
    {
        if (!isAutoMode) imageController.ManualSeparate();
    }

    void OnManualMerge()
    {
        if (!isAutoMode) imageController.ManualMerge();
    }
}
