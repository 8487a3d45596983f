using Whale.Engine.Storage;

namespace Whale.LinePuzzles.PathConnect;

/// <summary>The levels that the child has drawn, in the settings of the game.</summary>
static class LevelStore
{
    const string Key = "OwnLevels";
    const char Separator = '|';

    public static Level[] Load(Settings settings) => [.. settings.GetText(Key).Split(Separator, StringSplitOptions.RemoveEmptyEntries).Select(Level.Parse)];

    public static void Add(Settings settings, Level level)
    {
        settings.Set(Key, string.Join(Separator, Load(settings).Append(level)));
        settings.Save();
    }
}
