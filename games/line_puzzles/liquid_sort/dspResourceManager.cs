using System.Text.Json;

namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Reads the levels from their files. Each mode has one file with all its levels, such as levels-easy.json.</summary>
public static class dspResourceManager
{
    public static string PathOf(GameMode mode) => $"liquid_sort/levels-{mode}.json".ToLowerInvariant();

    /// <summary>
    /// Returns the number of levels. If the file is damaged, returns 1, so that the child can still choose the first level. Loading that
    /// level then logs what is wrong.
    /// </summary>
    public static int CountLevels(GameMode mode)
    {
        try
        {
            return LevelFile.Read(PathOf(mode), Parse).levels.Count;
        }
        catch (InvalidDataException)
        {
            return 1;
        }
    }

    /// <param name="no">Number of the level, starting at 1.</param>
    /// <exception cref="InvalidDataException">The file or this level is damaged. A wrong tube in another level does no harm.</exception>
    public static Level GetLevel(GameMode mode, int no) => LevelFile.Read(PathOf(mode), json => LevelIn(json, no));

    /// <summary>Returns a level from the text of a file.</summary>
    public static Level LevelIn(string json, int no)
    {
        var tubes = Parse(json).levels[no - 1].map;
        return new(tubes.Select(ContentOf));
    }

    static LevelGroup Parse(string json) => JsonSerializer.Deserialize<LevelGroup>(json, JsonSerializerOptions.Strict)!;

    static string ContentOf(LevelColumn tube)
    {
        var hasKnownColors = tube.values.All(color => color >= 0 && color < Props.Colors.Length);
        var isValid = hasKnownColors && tube.values.Count <= Level.Capacity;
        if (!isValid) throw new FormatException($"[{string.Join(',', tube.values)}] isn't a tube.");
        return string.Concat(tube.values);
    }
}
