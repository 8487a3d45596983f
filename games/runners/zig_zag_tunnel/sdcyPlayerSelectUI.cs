namespace Whale.Runners.ZigZagTunnel;

/// <summary>The page on which the child buys and picks a ball. It shows how many water drops the child can spend.</summary>
public sealed class sdcyPlayerSelectUI : Component
{
    public Belongings belongings;

    /// <summary>Despite its name, this shows the number of water drops.</summary>
    public Label coinsAmountText;

    public sdcyPlayerSelectListItem[] listItems = [];

    protected override void OnStart() => belongings.Changed.Add(Show);

    protected override void OnEnable() => Show();

    void Show()
    {
        coinsAmountText.Text = $"{belongings.DropsCollected}";
        var allSelectButtons = listItems.Select(item => item.selectButton);
        var selectedBall = listItems[belongings.CurrentPlayerIndex];
        selectedBall.selectButton.HighlightAmong([.. allSelectButtons]); // highlights only this button
    }
}
