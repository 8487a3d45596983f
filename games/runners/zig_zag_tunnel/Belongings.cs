namespace Whale.Runners.ZigZagTunnel;

/// <summary>Stores which balls the child has bought, which one they play with, and how many water drops they have left to spend.</summary>
public sealed class Belongings : Component
{
    const string DropsKey = "TunnelGame_DropsCollected";
    const string CurrentKey = "TunnelGame_CurrentPlayerIndex";

    /// <summary>Key of a text with the indices of all balls that the child has bought, such as "0;2;3".</summary>
    const string UnlockedKey = "TunnelGame_UnlockedPlayerInfos";

    /// <summary>Raised when the number of water drops has changed or the child has picked another ball.</summary>
    public Signal Changed { get; } = new();

    /// <summary>Number of water drops that the child has left to spend.</summary>
    public int DropsCollected
    {
        get => Settings.GetInt(DropsKey);
        set => Save(DropsKey, value);
    }

    /// <summary>Index of the selected ball in <see cref="BallKind.All"/>. In this game, the "player" is the ball.</summary>
    public int CurrentPlayerIndex
    {
        get => Math.Clamp(Settings.GetInt(CurrentKey), 0, BallKind.All.Count - 1);
        set => Save(CurrentKey, value);
    }

    public bool IsUnlocked(int index)
    {
        var isFree = BallKind.All[index].UnlockAmount == 0;
        return isFree || Settings.GetText(UnlockedKey).Split(';').Contains($"{index}");
    }

    /// <summary>Buys a ball and selects it. Returns false if the child already has this ball, or too few water drops.</summary>
    public bool Unlock(int index)
    {
        var price = BallKind.All[index].UnlockAmount;
        if (IsUnlocked(index) || DropsCollected < price) return false;
        var unlockedBalls = Settings.GetText(UnlockedKey, "0");
        Settings.Set(UnlockedKey, $"{unlockedBalls};{index}");
        DropsCollected -= price; // its setter saves all settings, so the bought ball as well
        CurrentPlayerIndex = index;
        return true;
    }

    void Save(string key, int value)
    {
        Settings.Set(key, value);
        Settings.Save();
        Changed.Raise();
    }
}
