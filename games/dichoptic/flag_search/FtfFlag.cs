namespace Whale.Dichoptic.FlagSearch;

/// <summary>A flag on the wall, which can be tapped.</summary>
public sealed class FtfFlag : Component
{
    public required FtfGameManager game;

    public bool isTargetFlag { get; init; }
    public bool hasBeenClicked { get; private set; }

    protected override void OnPointerPress()
    {
        if (!hasBeenClicked) game.OnFlagClicked(this);
    }

    public void Leave()
    {
        hasBeenClicked = true;
        this.MarkCorrect();
        Node.ScaleTo(0, 0.25f).Ease(Ease.InBack);
    }
}
