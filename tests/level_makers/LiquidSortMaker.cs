using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.LevelMakers;

static class LiquidSortMaker
{
    /// <summary>Number of easy levels at the start of each mode. They have two empty tubes, and all later levels have one.</summary>
    const int EasyLevels = 3;

    /// <summary>The number of colours grows until this level.</summary>
    const int LastLevel = 30;

    /// <summary>Number of colours in the first and in the last level of each mode.</summary>
    static readonly (int First, int Last)[] ColorCounts = [(2, 5), (3, 6), (5, 6)];

    /// <summary>Makes a level that can be solved. The same seed gives the same level on every computer.</summary>
    public static Level Make(GameMode mode, int number, int seed)
    {
        var dice = new Dice(seed);
        var (firstCount, lastCount) = ColorCounts[(int)mode];
        // The number of colours grows faster in the first levels than in the last ones.
        var progress = MathF.Sqrt((number - 1f) / (LastLevel - 1));
        var colorCount = (int)MathF.Round(firstCount + (lastCount - firstCount) * progress);
        var emptyTubes = Enumerable.Repeat("", number <= EasyLevels ? 2 : 1);
        while (true)
        {
            // Enough units of each colour to fill one tube.
            var colorIndices = Enumerable.Range(0, colorCount * Level.Capacity).Select(unit => unit / Level.Capacity);
            var units = colorIndices.Select(color => (char)('0' + color)).ToArray();
            dice.Shuffle(units);
            var fullTubes = units.Chunk(Level.Capacity).Select(tube => new string(tube)).ToArray();
            var isPartlySorted = fullTubes.Any(tube => tube.Distinct().Count() == 1);
            if (isPartlySorted) continue;
            var level = new Level([.. fullTubes, .. emptyTubes]);
            if (level.Solve() != null) return level;
        }
    }
}
