namespace Whale.Characters;

/// <summary>Keeps a counter at what is in the purse.</summary>
sealed class CoinsOnCounter : Component
{
    protected override void OnStart()
    {
        var purse = CoinManager.Instance!;
        Node.SetText($"{purse.Coins}");
        purse.CoinsUpdated.Add(coins =>
        {
            Node.SetText($"{coins}");
            Node.Pop();
        });
    }
}
