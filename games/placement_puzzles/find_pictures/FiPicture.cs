namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A sticker on the sheet, which can be tapped.</summary>
public sealed class FiPicture : Component
{
    const float scaleDuration = 0.2f, fadeOutDuration = 0.3f, scaleMultiplier = 1.15f;
    const float touchScaleFeedback = 0.95f, touchFeedbackDuration = 0.1f;

    public required FiGameManager game;

    /// <summary>It was tapped and moves.</summary>
    bool isProcessingClick;

    public required bool isTarget { get; init; }
    public bool isFound { get; private set; }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || !game.IsListening || isProcessingClick) return;
        isProcessingClick = true;
        if (isTarget) Leave();
        else Refuse();
    }

    void Leave()
    {
        isFound = true;
        Sound.Play(Sounds.Right);
        this.Burst();
        Node.ScaleTo(scaleMultiplier, scaleDuration);
        Node.FadeTo(0, fadeOutDuration).Then(Node.Destroy);
        game.OnCorrectPictureClick(this);
    }

    void Refuse()
    {
        Sound.Play(Sounds.Wrong);
        game.OnWrongPictureClick();
        Node.Shake(12, 0.3f);
        Node.ScaleTo(touchScaleFeedback, touchFeedbackDuration / 2).Swing().Then(() => isProcessingClick = false);
    }
}
