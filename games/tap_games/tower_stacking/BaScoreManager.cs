namespace Whale.TapGames.TowerStacking;

/// <summary>
/// Saves the number of rounds, the number of floors built in all rounds, and the child's achievements. Announces each new achievement.
/// </summary>
public sealed class BaScoreManager : Component
{
    const string RoundCountSetting = "TotalGamesPlayed";
    const string FloorCountSetting = "TotalLevelsBuilt";

    public IReadOnlyList<Achievement> achievements = Achievement.All;

    /// <summary>Shows the latest achievement for a moment.</summary>
    public Label achievementText;

    protected override void OnStart() => achievementText.Node.Hide();

    /// <summary>Saves and announces each achievement that the child has just earned.</summary>
    /// <param name="level">Number of floors of the tower.</param>
    public void CheckAchievements(int level)
    {
        foreach (var (i, achievement) in achievements.Index())
        {
            var setting = $"Achievement_{i}";
            var isUnlocked = Settings.GetInt(setting) == 1;
            if (isUnlocked || level < achievement.requiredLevel) continue;
            Settings.Set(setting, 1);
            achievementText.Text = $"{achievement.title}\n{achievement.description}";
            achievementText.ShowBriefly();
            Sound.Play(Sounds.LevelUp);
        }
    }

    /// <param name="level">Number of floors of the tower that has just fallen.</param>
    public void UpdateScore(int level)
    {
        Settings.Set(RoundCountSetting, Settings.GetInt(RoundCountSetting) + 1);
        Settings.Set(FloorCountSetting, Settings.GetInt(FloorCountSetting) + level);
        Settings.Save();
    }
}
