namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball that the child can buy and then play with. Its price is visible until the child has bought the ball.</summary>
public sealed class sdcyPlayerSelectListItem : Component
{
    public Belongings belongings;
    public Button unlockButton, selectButton;

    /// <summary>Index of the ball in <see cref="BallKind.All"/>.</summary>
    public int playerInfoIndex;

    protected override void OnStart()
    {
        unlockButton.OnClick(UnlockClicked);
        selectButton.OnClick(() => belongings.CurrentPlayerIndex = playerInfoIndex);
        belongings.Changed.Add(Show);
        Show();
    }

    /// <summary>A tap on the picture of the ball does the same as its button.</summary>
    protected override void OnPointerClick()
    {
        var visibleButton = selectButton.Node.IsActive ? selectButton : unlockButton;
        visibleButton.Click();
    }

    /// <summary>Shows the button that buys the ball, or the one that selects it.</summary>
    void Show()
    {
        var isUnlocked = belongings.IsUnlocked(playerInfoIndex);
        selectButton.Node.IsActive = isUnlocked;
        unlockButton.Node.IsActive = !isUnlocked;
    }

    void UnlockClicked()
    {
        if (!belongings.Unlock(playerInfoIndex))
        {
            unlockButton.MarkWrong();
            return;
        }
        Sound.Play(Sounds.LevelUp);
        Celebrate();
    }
}
