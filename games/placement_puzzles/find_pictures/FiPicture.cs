namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A sticker on the sheet, which can be tapped.</summary>
public sealed class FiPicture : Component
{
    const float scaleDuration = 0.2f;
    const float fadeOutDuration = 0.3f;

    /// <summary>A picture that the child has found grows to this scale while it fades out.</summary>
    const float scaleMultiplier = 1.15f;

    public required FiGameManager game;

    /// <summary>Whether this is one of the pictures that the child has to find.</summary>
    public required bool isTarget { get; init; }

    public bool isFound { get; private set; }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || isFound) return;
        if (isTarget) Disappear();
        else this.MarkWrong();
    }

    void Disappear()
    {
        isFound = true;
        this.MarkCorrect();
        Node.ScaleTo(scaleMultiplier, scaleDuration);
        Node.FadeTo(0, fadeOutDuration).Then(Node.Destroy);
        game.OnCorrectPictureClick();
    }
}
