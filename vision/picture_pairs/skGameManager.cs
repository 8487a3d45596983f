using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that move apart and back together, either automatically or step by step.</summary>
public sealed class skGameManager : Component
{
    /// <summary>Seconds until a held button starts to repeat. A slow press still moves the pictures only once.</summary>
    const float PressTime = 0.4f;

    /// <summary>Repeat interval while a button is held, in seconds. It is long enough for the eyes to follow the pictures.</summary>
    const float StepTime = 1 / 6f;

    /// <summary>Seconds until the next pair of pictures appears after the child has joined the current pair.</summary>
    const float JoinedSeconds = 1.2f;

    /// <summary>Seconds until the two pictures of a new pair start to move apart.</summary>
    const float NewPairSeconds = 0.8f;

    public skUIManager uiManager;
    public skImageController imageController;

    int currentImageIndex;
    double nextStep;

    /// <summary>Whether the child has already moved the two pictures of a pair onto each other.</summary>
    bool hasJoined;

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(() => CardPage.OpenIfNeeded(Ruler, StartGame));
        uiManager.previousImageButton.OnClick(SwitchToPreviousImage);
        uiManager.nextImageButton.OnClick(SwitchToNextImage);
        uiManager.autoModeButton.OnClick(SwitchToAutoMode);
    }

    protected override void OnUpdate()
    {
        if (!uiManager.gamePanel.IsActiveInTree) return;
        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        if (!hasJoined) ShowHowToJoin();
        MoveByHand(Steering.ByButtons(uiManager.separateButton, uiManager.mergeButton));
    }

    void StartGame()
    {
        uiManager.ShowGamePanel();
        uiManager.ShowAutoModeUI();
        ShowImage(0);
    }

    /// <summary>Lets the guide hand show when to hold the button that joins the pictures.</summary>
    void ShowHowToJoin() => uiManager.mergeButton.ShowGuideHand(isTimeToPress: imageController.IsJoining || uiManager.manualModeControlPanel.IsActiveInTree);

    void SwitchToPreviousImage() => ShowImage(currentImageIndex + imageController.ImageCount - 1);
    void SwitchToNextImage() => ShowImage(currentImageIndex + 1);

    void ShowImage(int index)
    {
        currentImageIndex = index % imageController.ImageCount;
        imageController.LoadImagePair(currentImageIndex);
        Stay();
        if (uiManager.autoModeControlPanel.IsActiveInTree) imageController.StartAutoMode();
        else After(NewPairSeconds, imageController.Part);
    }

    /// <summary>Stops the timers that would move the pictures apart or show the next pair.</summary>
    void Stay()
    {
        Cancel(SwitchToNextImage);
        Cancel(imageController.Part);
    }

    void SwitchToAutoMode()
    {
        Stay();
        uiManager.ShowAutoModeUI();
        imageController.StartAutoMode();
    }

    /// <summary>Moves the pictures step by step while a button is held.</summary>
    void MoveByHand(float distance)
    {
        if (distance == 0) nextStep = 0;
        if (distance == 0 || Time.Now < nextStep) return;
        if (nextStep == 0) uiManager.ShowManualModeUI();
        nextStep = Time.Now + (nextStep == 0 ? PressTime : StepTime);
        if (distance < 0)
        {
            Stay();
            imageController.ManualSeparate();
        }
        else if (imageController.ManualMerge())
        {
            nextStep = double.PositiveInfinity;
            hasJoined = true;
            After(JoinedSeconds, SwitchToNextImage);
        }
    }
}
