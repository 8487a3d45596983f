using System.Text.Json;
using Whale.LinePuzzles.LiquidSort;
using Whale.Tests.LevelMakers;

namespace Whale.Tests.Puzzles;

/// <summary>
/// The levels of LiquidSort, in which the child pours coloured liquids until each tube has one colour. Measures how hard they are.
/// </summary>
static class LiquidSortLevels
{
    public static LevelList[] Lists { get; } =
    [
        CreateList("简单", GameMode.Easy, targetTries: (InFirstLevel: 1, InLastLevel: 4)),
        CreateList("普通", GameMode.Normal, targetTries: (InFirstLevel: 1.5, InLastLevel: 8)),
        CreateList("困难", GameMode.Hard, targetTries: (InFirstLevel: 2, InLastLevel: 16)),
    ];

    static LevelList CreateList(string name, GameMode mode, (double InFirstLevel, double InLastLevel) targetTries)
    {
        return new(
            "LiquidSort",
            dspResourceManager.CountLevels(mode),
            PathOf: _ => dspResourceManager.PathOf(mode), // one file for all levels of the mode
            Load: number => Describe(number, dspResourceManager.GetLevel(mode, number)),
            Make: (number, seed) => Describe(number, LiquidSortMaker.Make(mode, number, seed)),
            targetTries)
        {
            Name = name,
            Join = levels => $$"""
                {"levels":[
                {{string.Join(",\n", levels)}}
                ]}

                """,
        };
    }

    static PuzzleLevel Describe(int number, Level level)
    {
        var tubes = level.Map.Select(tube => new LevelColumn([.. tube.Select(color => color - '0')]));
        var text = JsonSerializer.Serialize(new LevelData(number, [.. tubes]));
        return new(text, FingerprintOf(level), MeasureTries: () => TriesOf(level));
    }

    /// <summary>
    /// Returns a string that identifies the level. Levels that differ only in their colours or in the order of their tubes get the same
    /// string.
    /// </summary>
    internal static string FingerprintOf(Level level)
    {
        // Numbers the colours in each possible order. Levels that differ only in their colours get the same texts, and so the same minimum.
        var colors = string.Concat(level.Map.SelectMany(tube => tube).Distinct());
        var texts = PermutationsOf(colors).Select(order => NumberedText(level, order));
        return texts.Min(StringComparer.Ordinal)!;
    }

    static IEnumerable<string> PermutationsOf(string letters)
    {
        if (letters == "") yield return "";
        for (var i = 0; i < letters.Length; i++)
        {
            var otherLetters = letters.Remove(i, 1);
            foreach (var permutation in PermutationsOf(otherLetters)) yield return letters[i] + permutation;
        }
    }

    /// <summary>Returns the sorted tubes. Each colour is replaced by its index in <paramref name="colors"/>.</summary>
    static string NumberedText(Level level, string colors)
    {
        var numberedTubes = level.Map.Select(tube => string.Concat(tube.Select(unit => colors.IndexOf(unit))));
        return string.Join(',', numberedTubes.Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. The simulated children prefer to pour
    /// matching colours together.
    /// </summary>
    static double[] TriesOf(Level level)
    {
        // The state of the level is a text, because the simulated child has to recognise equal states.
        return TrialAndErrorPlayer.Tries(TextOf(level), MovesFrom, text => Parse(text).IsSorted);

        static IEnumerable<(string Next, float Appeal)> MovesFrom(string text)
        {
            var level = Parse(text);
            foreach (var (from, to) in level.Pours)
            {
                if (!level.IsUseful(from, to)) continue;
                var isIntoEmptyTube = level.Map[to] == "";
                var appeal = isIntoEmptyTube ? 1 : 3;
                var next = new Level(level.Map); // a copy
                next.Pour(from, to);
                yield return (TextOf(next), appeal);
            }
        }

        static string TextOf(Level level) => string.Join(',', level.Map);
        static Level Parse(string text) => new(text.Split(','));
    }
}
