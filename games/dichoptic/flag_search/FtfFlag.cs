namespace Whale.Dichoptic.FlagSearch;

/// <summary>A flag on the wall, which can be tapped.</summary>
public sealed class FtfFlag : Component
{
    public required FtfGameManager game;

    /// <summary>Whether the child has to find this flag.</summary>
    public bool isTargetFlag { get; init; }

    /// <summary>Whether the child has found this flag.</summary>
    public bool hasBeenClicked { get; private set; }

    protected override void OnPointerPress()
    {
        if (!hasBeenClicked) game.OnFlagClicked(this);
    }

    /// <summary>Removes a found flag from the wall.</summary>
    public void Vanish()
    {
        hasBeenClicked = true;
        this.MarkCorrect();
        Node.ScaleTo(0, 0.25f).Ease(Ease.InBack);
    }
}
