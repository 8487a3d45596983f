namespace Whale.Characters;

/// <summary>Stores the child's coins, which several games share.</summary>
public sealed class CoinManager : Singleton<CoinManager>
{
    const string PPK_COINS = "ORMKIT_COINS";

    /// <summary>Coins of a child who has neither collected nor spent any yet.</summary>
    public required int initialCoins;

    public int Coins => Settings.GetInt(PPK_COINS, initialCoins);

    public void AddCoins(int amount)
    {
        Settings.Set(PPK_COINS, Coins + amount);
        Settings.Save();
    }

    /// <summary>Removes coins without checking that the child has enough.</summary>
    public void RemoveCoins(int amount) => AddCoins(-amount);
}
