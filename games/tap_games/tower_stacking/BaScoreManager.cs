namespace Whale.TapGames.TowerStacking;

/// <summary>Keeps what somebody has built in all games together, and which heights were reached.</summary>
public sealed class BaScoreManager : Component
{
    const string GamesSetting = "TotalGamesPlayed", LevelsSetting = "TotalLevelsBuilt";

    /// <summary>Floors that a tower needs for each.</summary>
    static readonly int[] achievements = [1, 5, 10, 20, 50];

    /// <param name="level">Floors of the tower that has just fallen.</param>
    public void UpdateScore(int level)
    {
        Settings.Set(GamesSetting, Settings.GetInt(GamesSetting) + 1);
        Settings.Set(LevelsSetting, Settings.GetInt(LevelsSetting) + level);
        foreach (var (i, requiredLevel) in achievements.Index())
            if (level >= requiredLevel) Settings.Set($"Achievement_{i}", 1);
        Settings.Save();
    }
}
