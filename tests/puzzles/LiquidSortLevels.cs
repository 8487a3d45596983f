using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Puzzles;

static class LiquidSortLevels
{
    public static LevelList[] Lists { get; } =
    [
        List("简单", GameMode.Easy, 1, 4),
        List("普通", GameMode.Normal, 1.5, 8),
        List("困难", GameMode.Hard, 2, 16),
    ];

    static LevelList List(string name, GameMode mode, double first, double last) =>
        new("LiquidSort", name, Level.Seeds[(int)mode], first, last, (no, seed) =>
        {
            var level = Level.Generate(mode, no, seed);
            return (LookOf(level), () => TriesOf(level));
        });

    /// <summary>
    /// Returns a string that identifies the level. Levels that differ only in their colours or in the order of their tubes get the same
    /// string.
    /// </summary>
    static string LookOf(Level level)
    {
        var colors = string.Concat(level.Map.Order(StringComparer.Ordinal).SelectMany(tube => tube).Distinct());
        return string.Join(',', level.Map.Select(tube => string.Concat(tube.Select(unit => colors.IndexOf(unit)))).Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. The simulated children prefer to pour
    /// matching colours together.
    /// </summary>
    static double[] TriesOf(Level level) => TrialAndErrorPlayer.Tries(
        string.Join(',', level.Map),
        state =>
        {
            var now = new Level(state.Split(','));
            return now.Pours.Where(pour => now.IsUseful(pour.From, pour.To)).Select(pour =>
            {
                var next = new Level(now.Map);
                next.Pour(pour.From, pour.To);
                return (string.Join(',', next.Map), now.Map[pour.To] == "" ? 1f : 3);
            });
        },
        state => new Level(state.Split(',')).IsSorted);
}
