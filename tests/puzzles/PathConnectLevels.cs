using Whale.LinePuzzles.PathConnect;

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
        CreateList(groupIndex: 0, targetTries: (InFirstLevel: 1, InLastLevel: 4)),
        CreateList(groupIndex: 1, targetTries: (InFirstLevel: 2, InLastLevel: 8)),
        CreateList(groupIndex: 2, targetTries: (InFirstLevel: 4, InLastLevel: 14)),
        CreateList(groupIndex: 3, targetTries: (InFirstLevel: 6, InLastLevel: 20)),
    ];

    static LevelList CreateList(int groupIndex, (double InFirstLevel, double InLastLevel) targetTries)
    {
        var group = LevelGroup.All[groupIndex];
        return new("PathConnect", group.Seeds, targetTries, Generate) { Name = group.name };

        GeneratedLevel Generate(int number, int seed)
        {
            var level = group.Generate(number, seed);
            return new(FingerprintOf(level), MeasureTries: () => TriesOf(level));
        }
    }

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
