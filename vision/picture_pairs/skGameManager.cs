using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows pairs of pictures that part and come together, by themselves or step by step.</summary>
public sealed class skGameManager : Component
{
    /// <summary>A press, also a slow one, is a single step. After so many seconds a held button goes on.</summary>
    const float PressTime = 0.4f;

    /// <summary>Seconds from step to step then: so slow that the eyes can go with the pictures.</summary>
    const float StepTime = 1 / 6f;

    /// <summary>Seconds for which pictures are seen as one: those that the child has joined, and new ones.</summary>
    const float JoinedSeconds = 1.2f, NewPairSeconds = 0.8f;

    public skUIManager uiManager;
    public skImageController imageController;

    int currentImageIndex;
    double nextStep;

    /// <summary>Whether the child has ever joined two.</summary>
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
        if (!uiManager.gamePanel.IsShown) return;
        if (Input.WasPressed(Key.Up)) SwitchToPreviousImage();
        else if (Input.WasPressed(Key.Down)) SwitchToNextImage();
        if (!hasJoined) ShowHowToJoin();
        MoveByHand(Steering.Between(uiManager.separateButton, uiManager.mergeButton));
    }

    void StartGame()
    {
        uiManager.ShowGamePanel();
        uiManager.ShowAutoModeUI();
        ShowImage(0);
    }

    /// <summary>
    /// A hand holds the button for as long as the pictures come together. Who has only tapped it, so that they wait, sees it hold on.
    /// </summary>
    void ShowHowToJoin() => uiManager.mergeButton.PointOut(isTime: imageController.IsJoining || uiManager.manualModeControlPanel.IsShown);

    void SwitchToPreviousImage() => ShowImage(currentImageIndex + imageController.ImageCount - 1);
    void SwitchToNextImage() => ShowImage(currentImageIndex + 1);

    void ShowImage(int index)
    {
        currentImageIndex = index % imageController.ImageCount;
        imageController.LoadImagePair(currentImageIndex);
        Stay();
        if (uiManager.autoModeControlPanel.IsShown) imageController.StartAutoMode();
        else After(NewPairSeconds, imageController.Part);
    }

    /// <summary>Nothing comes by itself any more.</summary>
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

    /// <summary>
    /// A step with each press, and on and on while it lasts, from where the pictures are, also where they moved by themselves. Once
    /// they are one, the next ones come.
    /// </summary>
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
