using Whale.Engine.Storage;

namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// Stores the levels that the child has drawn, in the settings of the game. Their numbers start at 1. Each level can also have a
/// draft with unfinished changes, and so can a new level.
/// </summary>
static class LevelStore
{
    const string Key = "OwnLevels", EditedKey = "EditedLevel", DraftKey = "Draft";
    const char Separator = '|';

    /// <summary>Returns the stored levels, except invalid ones.</summary>
    public static Level[] Load(Settings settings) =>
        [.. settings.GetText(Key).Split(Separator, StringSplitOptions.RemoveEmptyEntries).Select(Level.Parse).OfType<Level>().Where(level => level.IsWhole)];

    /// <summary>Stores which level the editor opens. 0 stands for a new one.</summary>
    public static void Choose(Settings settings, int no) => settings.Set(EditedKey, no);

    /// <summary>Returns the level for the editor, with the child's latest changes, or null for a new level without a draft.</summary>
    public static Level? Chosen(Settings settings) =>
        Level.Parse(settings.GetText(DraftOf(settings))) ?? Load(settings).ElementAtOrDefault(settings.GetInt(EditedKey) - 1);

    /// <summary>Stores an unfinished level until <see cref="Save"/> is called. If it has no cables, deletes the draft instead.</summary>
    public static void SaveDraft(Settings settings, Level level)
    {
        if (level.paths.Count > 0) settings.Set(DraftOf(settings), $"{level}");
        else settings.Delete(DraftOf(settings));
        settings.Save();
    }

    static string DraftOf(Settings settings) => $"{DraftKey}{settings.GetInt(EditedKey)}";

    public static void Save(Settings settings, Level level)
    {
        var (levels, no) = (Load(settings).ToList(), settings.GetInt(EditedKey));
        if (no >= 1 && no <= levels.Count) levels[no - 1] = level;
        else levels.Add(level);
        settings.Set(Key, string.Join(Separator, levels));
        settings.Delete(DraftOf(settings));
        settings.Save();
    }
}
