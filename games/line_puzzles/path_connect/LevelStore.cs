using Whale.Engine.Storage;

namespace Whale.LinePuzzles.PathConnect;

/// <summary>Stores the levels that the child has drawn, in the settings of the game. Their numbers start at 1.</summary>
static class LevelStore
{
    const string Key = "OwnLevels", EditedKey = "EditedLevel";
    const char Separator = '|';

    /// <summary>Returns the stored levels, except invalid ones.</summary>
    public static Level[] Load(Settings settings) =>
        [.. settings.GetText(Key).Split(Separator, StringSplitOptions.RemoveEmptyEntries).Select(Level.Parse).OfType<Level>()];

    /// <summary>Stores which level the editor opens. 0 stands for a new one.</summary>
    public static void Choose(Settings settings, int no) => settings.Set(EditedKey, no);

    public static Level? Chosen(Settings settings) => Load(settings).ElementAtOrDefault(settings.GetInt(EditedKey) - 1);

    public static void Save(Settings settings, Level level)
    {
        var (levels, no) = (Load(settings).ToList(), settings.GetInt(EditedKey));
        if (no >= 1 && no <= levels.Count) levels[no - 1] = level;
        else levels.Add(level);
        settings.Set(Key, string.Join(Separator, levels));
        settings.Save();
    }
}
