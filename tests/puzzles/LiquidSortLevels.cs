using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Puzzles;

static class LiquidSortLevels
{
    public static LevelList[] Lists { get; } =
    [
        List("简单", GameMode.Easy, firstTries: 1, lastTries: 4),
        List("普通", GameMode.Normal, firstTries: 1.5, lastTries: 8),
        List("困难", GameMode.Hard, firstTries: 2, lastTries: 16),
    ];

    static LevelList List(string name, GameMode mode, double firstTries, double lastTries) =>
        new("LiquidSort", name, Level.Seeds[(int)mode], firstTries, lastTries, (number, seed) =>
        {
            var level = Level.Generate(mode, number, seed);
            return (LookOf(level), () => TriesOf(level));
        });

    /// <summary>
    /// Returns a string that identifies the level. Levels that differ only in their colours or in the order of their tubes get the same
    /// string.
    /// </summary>
    static string LookOf(Level level)
    {
        // Numbers the colours in the order in which they appear.
        var sortedTubes = level.Map.Order(StringComparer.Ordinal);
        var colors = string.Concat(sortedTubes.SelectMany(tube => tube).Distinct());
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
                var next = new Level(level.Map);
                next.Pour(from, to);
                yield return (TextOf(next), isIntoEmptyTube ? 1 : 3);
            }
        }

        static string TextOf(Level level) => string.Join(',', level.Map);
        static Level Parse(string text) => new(text.Split(','));
    }
}
