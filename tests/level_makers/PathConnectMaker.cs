using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.LevelMakers;

/// <summary>
/// Makes levels that can be solved. A path that covers all cells is split into cables, each of which has a lamp at both ends. The same
/// seed always gives the same level.
/// </summary>
static class PathConnectMaker
{
    /// <summary>Lowest number of cells that a cable covers.</summary>
    const int MinCableLength = 3;

    /// <summary>Number of ways to split the path from which the best one is chosen.</summary>
    const int SplitAttempts = 16;

    public static Level Make(int size, int cableCount, int seed)
    {
        var dice = new Dice(seed);
        var path = RowByRow(size);
        Randomise(path, steps: size * size * 8, dice);
        // Each attempt returns copies of parts of the path, because later attempts can change the path.
        var attempts = Enumerable.Range(0, SplitAttempts).Select(_ => Split(path, cableCount, dice));
        // Choose cables whose two lamps are far apart, because a long detour between close lamps would make the level too hard.
        var cables = attempts.MaxBy(SumOfLampDistances)!;
        return new(size, [.. cables.Select((cells, index) => new PathData(cells, color: index))]);
    }

    /// <summary>
    /// Returns a path that crosses the board to the right in the first row, back to the left in the second one, and so on.
    /// </summary>
    static List<Cell> RowByRow(int size)
    {
        var path = new List<Cell>();
        for (var y = 0; y < size; y++)
        {
            var row = Enumerable.Range(0, size).Select(x => new Cell(x, y));
            path.AddRange(y % 2 == 0 ? row : row.Reverse());
        }
        return path;
    }

    /// <summary>
    /// Splits the path at random cells. Changes the path until all cables are long enough and no two lamps of a cable touch.
    /// </summary>
    static List<Cell>[] Split(List<Cell> path, int cableCount, Dice dice)
    {
        while (true)
        {
            var lastCut = path.Count - MinCableLength;
            var cuts = Enumerable.Range(0, cableCount - 1).Select(_ => dice.Range(MinCableLength, lastCut + 1));
            int[] boundaries = [.. cuts.Append(0).Append(path.Count).Order()];
            var cables = boundaries.Zip(boundaries.Skip(1), (start, end) => path[start..end]).ToArray();
            if (cables.All(cable => cable.Count >= MinCableLength && !cable[0].IsBeside(cable[^1]))) return cables;
            Randomise(path, steps: 1, dice);
        }
    }

    static int SumOfLampDistances(List<Cell>[] cables) =>
        cables.Sum(cable => Math.Abs(cable[0].X - cable[^1].X) + Math.Abs(cable[0].Y - cable[^1].Y));

    /// <summary>Randomises a path through all cells with the backbite algorithm. The path still visits each cell once.</summary>
    static void Randomise(List<Cell> path, int steps, Dice dice)
    {
        for (var step = 0; step < steps; step++)
        {
            if (dice.Chance(0.5f)) path.Reverse();
            // Connects the end of the path to another cell beside it, and cuts the path after that cell. The rest then runs in the opposite
            // direction. For example, if e is beside b, the path a b c d e becomes a b e d c.
            var end = path[^1];
            var neighbour = dice.Pick(path.FindAll(cell => cell.IsBeside(end) && cell != path[^2]));
            var reversedStart = path.IndexOf(neighbour) + 1;
            path.Reverse(reversedStart, path.Count - reversedStart);
        }
    }
}
