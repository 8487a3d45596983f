namespace Whale.Characters;

/// <summary>The child's purse. All games with figures to choose from share it.</summary>
public sealed class CoinManager : Singleton<CoinManager>
{
    const string PPK_COINS = "ORMKIT_COINS";

    public int Coins => Settings.GetInt(PPK_COINS);

    public void AddCoins(int amount)
    {
        Settings.Set(PPK_COINS, Coins + amount);
        Settings.Save();
    }

    /// <summary>Whoever takes coins out asks first whether there are enough.</summary>
    public void RemoveCoins(int amount) => AddCoins(-amount);
}
