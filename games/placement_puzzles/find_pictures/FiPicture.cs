namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A sticker on the sheet, which can be tapped.</summary>
public sealed class FiPicture : Component
{
    const float scaleDuration = 0.2f, fadeOutDuration = 0.3f, scaleMultiplier = 1.15f;

    public required FiGameManager game;

    public required bool isTarget { get; init; }
    public bool isFound { get; private set; }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || game.IsCoolingDown || isFound) return;
        if (isTarget) Leave();
        else
        {
            this.MarkWrong();
            game.OnWrongPictureClick();
        }
    }

    void Leave()
    {
        isFound = true;
        this.MarkCorrect();
        Node.ScaleTo(scaleMultiplier, scaleDuration);
        Node.FadeTo(0, fadeOutDuration).Then(Node.Destroy);
        game.OnCorrectPictureClick(this);
    }
}
