namespace Whale.TapGames.TowerStacking;

/// <summary>What somebody has built in all games together, and a medal for each tower that was high enough.</summary>
public sealed class BaScoreManager : Component
{
    const string GamesSetting = "TotalGamesPlayed", LevelsSetting = "TotalLevelsBuilt";

    public static readonly (string title, int requiredLevel, Art achievementIcon)[] achievements =
    [
        ("新手建筑师", 1, Art.Icon("hammer")), ("建筑学徒", 5, Art.Icon("house")), ("高楼建筑师", 10, Art.Icon("office-building")),
        ("摩天大楼专家", 20, Art.Icon("cityscape")), ("建筑大师", 50, Art.Icon("crown")),
    ];

    /// <summary>One for each achievement.</summary>
    public required Picture[] medals;

    public required Label totalText;

    /// <param name="level">Floors of the tower that has just fallen.</param>
    public void UpdateScore(int level)
    {
        Settings.Set(GamesSetting, Settings.GetInt(GamesSetting) + 1);
        Settings.Set(LevelsSetting, Settings.GetInt(LevelsSetting) + level);
        Settings.Save();
    }

    protected override void OnEnable()
    {
        totalText.Text = $"一共玩了 {Settings.GetInt(GamesSetting)} 次，盖了 {Settings.GetInt(LevelsSetting)} 层楼";
        foreach (var (i, medal) in medals.Index())
        {
            var isUnlocked = Settings.GetInt(BaGameManager.HighestLevelSetting) >= achievements[i].requiredLevel;
            medal.Tint = isUnlocked ? Color.White : Theme.Night.WithAlpha(0.3f);
            if (isUnlocked && Settings.KeepBest($"Achievement_{i}", 1)) medal.Pop(1.5f).Repeat(3);
        }
    }
}
