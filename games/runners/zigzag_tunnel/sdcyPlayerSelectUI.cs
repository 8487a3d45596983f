namespace Whale.Runners.ZigZagTunnel;

/// <summary>The page with all balls. It marks the current one and shows the number of water drops.</summary>
public sealed class sdcyPlayerSelectUI : Component
{
    public BallShelf shelf;
    public Label coinsAmountText;
    public sdcyPlayerSelectListItem[] listItems = [];

    protected override void OnStart()
    {
        shelf.Changed.Add(Show);
        Show();
    }

    protected override void OnEnable() => Show();

    void Show()
    {
        coinsAmountText.Text = $"{shelf.DropsCollected}";
        listItems[shelf.CurrentPlayerIndex].selectButton.ChooseInsteadOf([.. listItems.Select(item => item.selectButton)]);
    }
}
