namespace Whale.Dichoptic.FlagSearch;

/// <summary>A flag on the wall, which can be tapped.</summary>
public sealed class FtfFlag : Component
{
    static readonly Color WrongTint = new(1, 0.4f, 0.4f);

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
        this.Burst();
        Node.ScaleTo(0, 0.25f).Ease(Ease.InBack);
    }

    public void Refuse()
    {
        Node.Shake(12);
        Node.Get<FlagPicture>()!.ColorTo(WrongTint, 0.12f).Swing();
    }
}
