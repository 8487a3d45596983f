namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A sticker on the sheet, which can be tapped.</summary>
public sealed class FiPicture : Component
{
    public required FiGameManager game;

    /// <summary>Whether this is one of the pictures that the child has to find.</summary>
    public required bool isTarget { get; init; }

    public bool isFound { get; private set; }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || isFound) return;
        if (isTarget) Disappear();
        // Many children tap the large picture of the task, and go on when the sheet has replaced it.
        else if (!game.IsTapLate) this.MarkWrong();
    }

    void Disappear()
    {
        isFound = true;
        this.MarkCorrect();
        Node.ScaleTo(game.scaleMultiplier, game.scaleDuration);
        Node.FadeTo(0, game.fadeOutDuration).Then(Node.Destroy);
        game.OnCorrectPictureClick();
    }
}
