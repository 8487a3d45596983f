using Whale.Engine.Storage;

namespace Whale.LinePuzzles;

/// <summary>
/// Stores the levels that the child has drawn, as texts in the settings of the game. Their numbers start at 1. Each level can also have a
/// draft with unfinished changes, and so can a new level.
/// </summary>
/// <param name="isPlayable">Returns whether a text is a level that can be played. All other stored texts are ignored.</param>
public sealed class LevelStore(Settings settings, Predicate<string> isPlayable)
{
    const string LevelsKey = "OwnLevels";
    const string EditedNumberKey = "EditedLevel";

    /// <summary>The number of the level follows this prefix. The draft of a new level has the number 0.</summary>
    const string DraftKeyPrefix = "Draft";

    const char Separator = '|';

    /// <summary>The finished levels.</summary>
    public IReadOnlyList<string> Levels
    {
        get
        {
            var texts = settings.GetText(LevelsKey).Split(Separator, StringSplitOptions.RemoveEmptyEntries);
            return Array.FindAll(texts, isPlayable);
        }
    }

    /// <summary>Number of the level that the editor opens. 0 stands for a new one.</summary>
    public int EditedNumber
    {
        get => settings.GetInt(EditedNumberKey);
        set => settings.Set(EditedNumberKey, value);
    }

    /// <summary>The level that the child edits, without the changes in the draft. Empty for a new level.</summary>
    public string EditedLevel => Levels.ElementAtOrDefault(EditedNumber - 1) ?? "";

    /// <summary>The edited level with all changes, until <see cref="Save"/> is called. Empty if there are no changes.</summary>
    public string Draft
    {
        get => settings.GetText(DraftKey(EditedNumber));
        set
        {
            settings.Set(DraftKey(EditedNumber), value);
            settings.Save();
        }
    }

    static string DraftKey(int number) => $"{DraftKeyPrefix}{number}";

    /// <summary>Stores a finished level. It replaces the level that the child has edited, or is added as a new one.</summary>
    public void Save(string level)
    {
        var levels = Levels.ToList();
        var isNew = EditedNumber < 1 || EditedNumber > levels.Count;
        if (isNew) levels.Add(level);
        else levels[EditedNumber - 1] = level;
        Store(levels);
        Draft = "";
    }

    /// <summary>Adds a finished level, unless it is stored already. Returns its number.</summary>
    public int Add(string level)
    {
        var levels = Levels.ToList();
        if (!levels.Contains(level))
        {
            levels.Add(level);
            Store(levels);
        }
        return levels.IndexOf(level) + 1;
    }

    void Store(IEnumerable<string> levels)
    {
        settings.Set(LevelsKey, string.Join(Separator, levels));
        settings.Save();
    }
}
