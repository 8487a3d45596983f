using System.Globalization;

namespace Whale.Runners.ZigZagTunnel;

/// <summary>Which balls the child has, which one rolls, and the drops with which more can be bought.</summary>
public sealed class BallShelf : Component
{
    const string DropsKey = "TunnelGame_DropsCollected";
    const string CurrentKey = "TunnelGame_CurrentPlayerIndex";
    const string UnlockedKey = "TunnelGame_UnlockedPlayerInfos";

    /// <summary>Tells that there are more drops or fewer, or that another ball rolls.</summary>
    public Signal Changed { get; } = new();

    public int DropsCollected
    {
        get => Settings.GetInt(DropsKey);
        set => Save(DropsKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public int CurrentPlayerIndex
    {
        get => Math.Clamp(Settings.GetInt(CurrentKey), 0, BallKind.All.Count - 1);
        set => Save(CurrentKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public bool IsUnlocked(int index) => BallKind.All[index].UnlockAmount == 0
        || Settings.GetText(UnlockedKey).Split(';').Contains(index.ToString(CultureInfo.InvariantCulture));

    /// <summary>Buys a ball, if the drops are enough, and lets it roll.</summary>
    public bool Unlock(int index)
    {
        var price = BallKind.All[index].UnlockAmount;
        if (IsUnlocked(index) || DropsCollected < price) return false;
        Settings.Set(UnlockedKey, $"{Settings.GetText(UnlockedKey, "0")};{index}");
        DropsCollected -= price;
        CurrentPlayerIndex = index;
        return true;
    }

    void Save(string key, string value)
    {
        Settings.Set(key, value);
        Settings.Save();
        Changed.Raise();
    }
}
