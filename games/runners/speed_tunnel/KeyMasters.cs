using Whale.Engine.Storage;

namespace Whale.Runners.SpeedTunnel;

/// <summary>The keys of the stored settings, some of which are yes (1) or no.</summary>
public static class KeyMasters
{
    public const string GameMode = "QM-DC-GameMode";
    public const string Quality = "QM-DC-Quality";
    public const string Volume = "QM-DC-Volume";
    public const string Sound = "QM-CD-Sound";
    public const string BestScoreProgresive = "QM-CD-BestScore-Progresive";
    public const string LastScoreProgresive = "QM-CD-LastScore-Progresive";

    public static bool GetBool(this Settings settings, string key, bool missing) => settings.GetInt(key, missing ? 1 : 0) == 1;
    public static void SetBool(this Settings settings, string key, bool value) => settings.Set(key, value ? 1 : 0);
}
