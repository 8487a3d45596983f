namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Stores the coins with which the child buys hints.</summary>
public sealed class PtCurrencyManager : Component
{
    /// <summary>Name of the setting that stores the coins.</summary>
    const string AmountKey = "coins";

    /// <summary>Coins of a child who plays for the first time.</summary>
    public int startingAmount = 200;

    /// <summary>Raised when the amount has changed.</summary>
    public Signal OnCurrencyChanged { get; } = new();

    public int GetAmount() => Settings.GetInt(AmountKey, startingAmount);

    /// <summary>Pays with coins. If the child doesn't have enough, returns false and changes nothing.</summary>
    public bool TrySpend(int amount)
    {
        if (GetAmount() < amount) return false;
        ChangeCurrency(-amount);
        return true;
    }

    public void Give(int amount) => ChangeCurrency(amount);

    void ChangeCurrency(int difference)
    {
        Settings.Set(AmountKey, GetAmount() + difference);
        OnCurrencyChanged.Raise();
    }
}
