namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball that the child can buy and then play with. Its price is visible until the child has bought the ball.</summary>
public sealed class sdcyPlayerSelectListItem : Component
{
    public BallShelf shelf;
    public Button unlockButton, selectButton;
    public int playerInfoIndex;

    protected override void OnStart()
    {
        unlockButton.OnClick(UnlockClicked);
        selectButton.OnClick(() => shelf.CurrentPlayerIndex = playerInfoIndex);
        shelf.Changed.Add(Show);
        Show();
    }

    void Show() =>
        (shelf.IsUnlocked(playerInfoIndex) ? selectButton : unlockButton).Node.ShowInsteadOf(selectButton.Node, unlockButton.Node);

    void UnlockClicked()
    {
        if (shelf.Unlock(playerInfoIndex))
        {
            Sound.Play(Sounds.LevelUp);
            Celebrate();
        }
        else unlockButton.MarkWrong();
    }
}
