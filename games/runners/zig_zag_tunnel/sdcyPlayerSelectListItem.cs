namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball that the child can buy and then play with. Its price is visible until the child has bought the ball.</summary>
public sealed class sdcyPlayerSelectListItem : Component
{
    public BallShelf shelf;
    public Button unlockButton, selectButton;

    /// <summary>Index of the ball in <see cref="BallKind.All"/>.</summary>
    public int playerInfoIndex;

    protected override void OnStart()
    {
        unlockButton.OnClick(UnlockClicked);
        selectButton.OnClick(() => shelf.CurrentPlayerIndex = playerInfoIndex);
        shelf.Changed.Add(Show);
        Show();
    }

    /// <summary>Shows the button that buys the ball, or the one that selects it.</summary>
    void Show()
    {
        var usableButton = shelf.IsUnlocked(playerInfoIndex) ? selectButton : unlockButton;
        usableButton.Node.ShowInsteadOf(selectButton.Node, unlockButton.Node);
    }

    void UnlockClicked()
    {
        if (!shelf.Unlock(playerInfoIndex))
        {
            unlockButton.MarkWrong();
            return;
        }
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }
}
