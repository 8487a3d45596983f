using Whale.Engine.Storage;

namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// Stores the levels that the child has drawn, in the settings of the game. Their numbers start at 1. Each level can also have a
/// draft with unfinished changes, and so can a new level.
/// </summary>
static class LevelStore
{
    const string LevelsKey = "OwnLevels";
    const string EditedNumberKey = "EditedLevel";

    /// <summary>The number of the level follows this prefix. The draft of a new level has the number 0.</summary>
    const string DraftKeyPrefix = "Draft";

    const char Separator = '|';

    /// <summary>Returns the stored levels, except those that are damaged or can't be solved.</summary>
    public static Level[] Load(Settings settings)
    {
        var texts = settings.GetText(LevelsKey).Split(Separator, StringSplitOptions.RemoveEmptyEntries);
        return [.. texts.Select(Level.Parse).OfType<Level>().Where(level => level.IsGridCovered)];
    }

    /// <summary>Sets the number of the level that the editor opens. 0 stands for a new one.</summary>
    public static void SetEditedLevel(Settings settings, int number) => settings.Set(EditedNumberKey, number);

    /// <summary>Returns the level for the editor, with the child's latest changes, or null for a new level without a draft.</summary>
    public static Level? LoadEditedLevel(Settings settings)
    {
        var draft = Level.Parse(settings.GetText(DraftKey(settings)));
        if (draft != null) return draft;

        // The number of a new level is 0, so its index is -1, and there is no such level.
        var index = settings.GetInt(EditedNumberKey) - 1;
        return Load(settings).ElementAtOrDefault(index);
    }

    /// <summary>Stores an unfinished level until <see cref="Save"/> is called. If it has no cables, deletes the draft instead.</summary>
    public static void SaveDraft(Settings settings, Level level)
    {
        var hasCables = level.paths.Count > 0;
        if (hasCables) settings.Set(DraftKey(settings), level.ToString());
        else settings.Delete(DraftKey(settings));
        settings.Save();
    }

    static string DraftKey(Settings settings) => $"{DraftKeyPrefix}{settings.GetInt(EditedNumberKey)}";

    /// <summary>Stores a finished level. It replaces the level that the child has edited, or is added as a new one.</summary>
    public static void Save(Settings settings, Level level)
    {
        var levels = Load(settings).ToList();
        var number = settings.GetInt(EditedNumberKey);
        if (number >= 1 && number <= levels.Count) levels[number - 1] = level;
        else levels.Add(level);
        settings.Set(LevelsKey, string.Join(Separator, levels));
        settings.Delete(DraftKey(settings));
        settings.Save();
    }
}
