using Whale.LinePuzzles.OneStroke;
using Whale.Tests.LevelMakers;

namespace Whale.Tests.Puzzles;

/// <summary>The levels of OneStroke, in which the child walks through each cell once. Measures how hard they are.</summary>
static class OneStrokeLevels
{
    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>The four rotations of a cell around (0, 0), and their mirror images.</summary>
    static readonly Func<Cell, Cell>[] Symmetries =
    [
        cell => cell,
        cell => new(-cell.X, cell.Y),
        cell => new(cell.X, -cell.Y),
        cell => new(-cell.X, -cell.Y),
        cell => new(cell.Y, cell.X),
        cell => new(-cell.Y, cell.X),
        cell => new(cell.Y, -cell.X),
        cell => new(-cell.Y, -cell.X),
    ];

    public static LevelList[] Lists { get; } =
    [
        CreateList(pack: 0, targetTries: (InFirstLevel: 1, InLastLevel: 3)),
        CreateList(pack: 1, targetTries: (InFirstLevel: 1.2, InLastLevel: 5)),
        CreateList(pack: 2, targetTries: (InFirstLevel: 2, InLastLevel: 9)),
        CreateList(pack: 3, targetTries: (InFirstLevel: 3, InLastLevel: 18)),
    ];

    static LevelList CreateList(int pack, (double InFirstLevel, double InLastLevel) targetTries)
    {
        return new(
            "OneStroke",
            ybhcGameManager.LevelCounts[pack],
            PathOf: number => ybhcGameManager.PathOf(pack, number),
            Load: number => Describe(ybhcGameManager.LoadLevel(pack, number)),
            Make: (number, seed) => Describe(OneStrokeMaker.Make(pack, number, seed)),
            targetTries)
        {
            Name = ybhcGameManager.PackNames[pack],
        };
    }

    static PuzzleLevel Describe(Level level) => new($"{level}\n", FingerprintOf(level), MeasureTries: () => TriesOf(level));

    /// <summary>Returns a string that identifies the level. Rotated and mirrored copies of a level get the same string.</summary>
    static string FingerprintOf(Level level)
    {
        var copies = Symmetries.Select(symmetry => level.Path.Select(symmetry).ToArray());
        var texts = copies.Select(TextOf);
        return texts.Min(StringComparer.Ordinal)!; // the same one for all copies
    }

    /// <summary>Returns the start of the path, and then all cells from left to right, because their order is up to the player.</summary>
    static string TextOf(Cell[] path)
    {
        var corner = new Cell(path.Min(cell => cell.X), path.Min(cell => cell.Y));
        var cells = path.Select(cell => cell - corner).OrderBy(cell => cell.X).ThenBy(cell => cell.Y);
        return $"{path[0] - corner}: {string.Join(' ', cells)}";
    }

    /// <summary>A partly walked path.</summary>
    /// <param name="Walked">The cells of the path. Each cell is one bit.</param>
    /// <param name="Head">Index of the last cell.</param>
    /// <param name="Direction">Direction of the last step.</param>
    readonly record struct Walk(ulong Walked, int Head, Cell Direction)
    {
        public bool IsFree(int cell) => (Walked & Bit(cell)) == 0;

        public static ulong Bit(int cell) => 1UL << cell;
    }

    /// <summary>
    /// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. The simulated children prefer to walk
    /// straight ahead, and into cells with few free neighbours.
    /// </summary>
    static double[] TriesOf(Level level)
    {
        var cells = level.Path;
        var indices = cells.Select((cell, index) => (cell, index)).ToDictionary();
        var neighbours = cells.Select(NeighboursOf).ToArray();
        var start = new Walk(Walked: Walk.Bit(0), Head: 0, Direction: default);
        return TrialAndErrorPlayer.Tries(start, MovesFrom, walk => BitOperations.PopCount(walk.Walked) == cells.Count);

        // Returns the indices of all open cells beside a cell.
        int[] NeighboursOf(Cell cell) =>
            [.. Sides.Select(side => indices.GetValueOrDefault(cell + side, -1)).Where(index => index >= 0)];

        IEnumerable<(Walk Next, float Appeal)> MovesFrom(Walk walk)
        {
            foreach (var next in neighbours[walk.Head].Where(walk.IsFree))
            {
                var direction = cells[next] - cells[walk.Head];
                var exits = neighbours[next].Count(walk.IsFree);
                // Cells with fewer exits appeal more. But a cell without any is a dead end, so it counts as if it had three.
                var countedExits = exits == 0 ? 3 : exits;
                var directionAppeal = direction == walk.Direction ? 2 : 1;
                var appeal = directionAppeal / MathF.Pow(countedExits, 4);
                yield return (new(walk.Walked | Walk.Bit(next), next, direction), appeal);
            }
        }
    }
}
