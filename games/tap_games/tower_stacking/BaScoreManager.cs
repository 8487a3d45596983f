namespace Whale.TapGames.TowerStacking;

/// <summary>Saves the number of rounds, the number of floors built in all rounds, and the child's achievements.</summary>
public sealed class BaScoreManager : Component
{
    const string RoundCountSetting = "TotalGamesPlayed";
    const string FloorCountSetting = "TotalLevelsBuilt";

    /// <summary>Numbers of floors that earn an achievement.</summary>
    static readonly int[] achievements = [1, 5, 10, 20, 50];

    /// <param name="level">Number of floors of the tower that has just fallen.</param>
    public void UpdateScore(int level)
    {
        Settings.Set(RoundCountSetting, Settings.GetInt(RoundCountSetting) + 1);
        Settings.Set(FloorCountSetting, Settings.GetInt(FloorCountSetting) + level);
        foreach (var (i, requiredLevel) in achievements.Index())
        {
            if (level >= requiredLevel) Settings.Set($"Achievement_{i}", 1);
        }
        Settings.Save();
    }
}
