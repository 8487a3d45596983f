using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that move apart and back together, either automatically or step by step.</summary>
public sealed class skGameManager : Component, IWatched
{
    /// <summary>Seconds until a held button starts to repeat. A slow press still moves the pictures only once.</summary>
    const float SecondsBeforeRepeat = 0.4f;

    /// <summary>Repeat interval while a button is held, in seconds. It is long enough for the eyes to follow the pictures.</summary>
    const float RepeatInterval = 1 / 6f;

    /// <summary>Seconds until the next pair of pictures appears after the child has joined the current pair.</summary>
    const float SecondsAfterJoining = 1.2f;

    /// <summary>Seconds until the two pictures of a new pair start to move apart.</summary>
    const float SecondsBeforeSeparation = 0.8f;

    public skUIManager uiManager;
    public skImageController imageController;

    int currentImageIndex;

    /// <summary>Time at which a held button moves the pictures again. Null while no button is held.</summary>
    double? nextStepTime;

    /// <summary>Whether the child has already moved the two pictures of a pair onto each other.</summary>
    bool hasJoined;

    /// <summary>Whether the pictures move by themselves.</summary>
    bool IsAutomatic => uiManager.autoModeControlPanel.IsActiveInTree;

    bool IWatched.IsMoving => IsAutomatic;

    protected override void OnStart()
    {
        uiManager.startGameButton.OnClick(() => CalibrationPage.OpenIfNeeded(Ruler, StartGame));
        uiManager.previousImageButton.OnClick(SwitchToPreviousImage);
        uiManager.nextImageButton.OnClick(SwitchToNextImage);
        uiManager.autoModeButton.OnClick(SwitchToAutoMode);
    }

    void StartGame()
    {
        uiManager.ShowGamePanel();
        uiManager.ShowAutoModeUI();
        ShowImage(0);
    }

    void SwitchToPreviousImage() => ShowImage(currentImageIndex + imageController.ImageCount - 1);
    void SwitchToNextImage() => ShowImage(currentImageIndex + 1);

    void ShowImage(int index)
    {
        currentImageIndex = index % imageController.ImageCount;
        imageController.LoadImagePair(currentImageIndex);
        CancelTimers();
        if (IsAutomatic) imageController.StartAutoMode();
        else After(SecondsBeforeSeparation, imageController.MoveApart);
    }

    /// <summary>Stops the timers that would move the pictures apart or show the next pair.</summary>
    void CancelTimers()
    {
        Cancel(SwitchToNextImage);
        Cancel(imageController.MoveApart);
    }

    void SwitchToAutoMode()
    {
        CancelTimers();
        uiManager.ShowAutoModeUI();
        imageController.StartAutoMode();
    }

    protected override void OnUpdate()
    {
        if (!uiManager.gamePanel.IsActiveInTree)
        {
            CancelTimers();
            return;
        }

        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        if (!hasJoined) ShowHowToJoin();
        MoveByHand(Steering.ByButtons(uiManager.separateButton, uiManager.mergeButton));
    }

    /// <summary>Lets the guide hand show when to hold the button that joins the pictures.</summary>
    void ShowHowToJoin()
    {
        // In manual mode, the pictures move together only while the child holds the button.
        var isManual = uiManager.manualModeControlPanel.IsActiveInTree;
        var pressesButton = imageController.IsJoining || isManual;
        uiManager.mergeButton.ShowGuideHand(pressesButton ? HandGesture.Hold : HandGesture.Wait);
    }

    /// <summary>Moves the pictures step by step while a button is held.</summary>
    /// <param name="direction">-1 to separate the pictures, 1 to join them, and 0 if no button is held.</param>
    void MoveByHand(float direction)
    {
        if (direction == 0)
        {
            nextStepTime = null;
            return;
        }
        // A press would stop a new pair before the eyes have followed it. A child with a squint always sees two pictures, so they press at
        // once.
        if (direction > 0 && !imageController.CanBeJoined) return;

        var isFirstStep = nextStepTime == null;
        if (!isFirstStep && Time.Now < nextStepTime) return;

        if (isFirstStep) uiManager.ShowManualModeUI();
        nextStepTime = Time.Now + (isFirstStep ? SecondsBeforeRepeat : RepeatInterval);
        if (direction < 0)
        {
            CancelTimers();
            imageController.ManualSeparate();
            return;
        }

        var haveJustMet = imageController.ManualMerge();
        if (!haveJustMet) return;
        hasJoined = true;
        After(SecondsAfterJoining, SwitchToNextImage);
        // Until the child releases the button, it doesn't move the next pair.
        nextStepTime = double.PositiveInfinity;
    }
}
