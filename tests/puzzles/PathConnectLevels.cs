using Whale.LinePuzzles.PathConnect;
using Whale.Tests.LevelMakers;

namespace Whale.Tests.Puzzles;

/// <summary>
/// The levels of PathConnect, in which the child joins pairs of lamps with cables that fill the board. Measures how hard they are.
/// </summary>
static class PathConnectLevels
{
    /// <summary>Number of drawn cables that count as one try. The number of tries measures how hard a level is.</summary>
    const float CablesInTry = 4;

    internal static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static LevelList[] Lists { get; } =
    [
        CreateList(groupIndex: 0, firstHalf: (5, 5), secondHalf: (6, 6), targetTries: (InFirstLevel: 1, InLastLevel: 4)),
        CreateList(groupIndex: 1, firstHalf: (6, 6), secondHalf: (7, 7), targetTries: (InFirstLevel: 2, InLastLevel: 8)),
        CreateList(groupIndex: 2, firstHalf: (7, 7), secondHalf: (8, 9), targetTries: (InFirstLevel: 4, InLastLevel: 14)),
        CreateList(groupIndex: 3, firstHalf: (8, 9), secondHalf: (8, 9), targetTries: (InFirstLevel: 6, InLastLevel: 20)),
    ];

    /// <param name="firstHalf">Width of the square board in cells, and number of cables, in the first half of the levels.</param>
    /// <param name="secondHalf">Width and number of cables in the second half of the levels.</param>
    static LevelList CreateList(
        int groupIndex,
        (int Size, int Cables) firstHalf,
        (int Size, int Cables) secondHalf,
        (double InFirstLevel, double InLastLevel) targetTries)
    {
        var group = LevelGroup.All[groupIndex];
        var levelCount = group.LevelCount;
        return new(
            "PathConnect",
            levelCount,
            group.PathOf,
            Load: number => Describe(group.Level(number)),
            Make,
            targetTries)
        {
            Name = group.name,
        };

        PuzzleLevel Make(int number, int seed)
        {
            var (size, cableCount) = number <= levelCount / 2 ? firstHalf : secondHalf;
            return Describe(PathConnectMaker.Make(size, cableCount, seed));
        }
    }

    static PuzzleLevel Describe(Level level) => new($"{level}\n", FingerprintOf(level), MeasureTries: () => TriesOf(level));

    /// <summary>Returns a string that identifies the level. Levels that differ only in their colours get the same string.</summary>
    static string FingerprintOf(Level level)
    {
        return string.Join(' ', level.paths.Select(LampsText).Order());

        static string LampsText(PathData path)
        {
            Cell[] lamps = [path.points[0], path.points[^1]];
            var sortedLamps = lamps.OrderBy(cell => cell.X).ThenBy(cell => cell.Y);
            return string.Join('-', sortedLamps.Select(cell => $"{cell.X},{cell.Y}"));
        }
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(Level level)
    {
        var moves = new CableMoves(level);
        return TrialAndErrorPlayer.Tries(
            moves.Start,
            moves.From,
            moves.IsWon,
            // A hasty child only takes back the latest steps when stuck. A curious one also redraws earlier cables.
            triesOfCuriousChild: dice => new CableDrawer(level, dice).CountCables() / CablesInTry);
    }

    internal static int Distance(Cell cell, Cell other) => Math.Abs(cell.X - other.X) + Math.Abs(cell.Y - other.Y);
}
