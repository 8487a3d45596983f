namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that part and come together, by themselves or step by step.</summary>
public sealed class skGameManager : Single<skGameManager>
{
    public const int MAX_IMAGE_COUNT = 5;

    public skUIManager? uiManager;
    public skImageController? imageController;

    int currentImageIndex;

    public bool IsGameStarted { get; private set; }
    public bool IsAutoMode { get; private set; }

    protected override void OnStart()
    {
        if (uiManager) uiManager.ShowStartPanel();
    }

    public void StartGame()
    {
        IsGameStarted = true;
        if (uiManager) uiManager.ShowGamePanel();
        ShowImage(0);
        SwitchToAutoMode();
    }

    public void SwitchToPreviousImage() => ShowImage(currentImageIndex + MAX_IMAGE_COUNT - 1);
    public void SwitchToNextImage() => ShowImage(currentImageIndex + 1);

    public void SwitchToAutoMode()
    {
        IsAutoMode = true;
        if (uiManager) uiManager.ShowAutoModeUI();
        if (imageController) imageController.StartAutoMode();
    }

    /// <summary>Leaves the pictures where they are.</summary>
    public void SwitchToManualMode()
    {
        IsAutoMode = false;
        if (uiManager) uiManager.ShowManualModeUI();
        if (imageController) imageController.StopAutoMode();
    }

    public void OnManualSeparate()
    {
        if (!IsAutoMode && imageController) imageController.ManualSeparate();
    }

    public void OnManualMerge()
    {
        if (!IsAutoMode && imageController) imageController.ManualMerge();
    }

    protected override void OnUpdate()
    {
        if (!IsGameStarted) return;
        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        if (Input.WasPressed(Key.Left)) OnManualSeparate();
        else if (Input.WasPressed(Key.Right)) OnManualMerge();
    }

    void ShowImage(int index)
    {
        currentImageIndex = index % MAX_IMAGE_COUNT;
        if (imageController) imageController.LoadImagePair(currentImageIndex);
    }
}
