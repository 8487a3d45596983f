using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.LevelMakers;

static class OneStrokeMaker
{
    /// <summary>The path grows until this level.</summary>
    const int LastLevel = 30;

    /// <summary>Length of the path in the first and in the last level of each pack, in cells.</summary>
    static readonly (int First, int Last)[] PathLengths = [(5, 15), (13, 26), (24, 42), (38, 56)];

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public static Level Make(int pack, int number, int seed)
    {
        var (firstLength, lastLength) = PathLengths[pack];
        var pathLength = firstLength + (lastLength - firstLength) * (number - 1) / (LastLevel - 1);
        // The board is a little wider than tall, and about 15 % of its cells are walls.
        var rows = Math.Max(3, (int)MathF.Round(MathF.Sqrt(pathLength / 1.2f)));
        var columns = Math.Max(3, (int)MathF.Ceiling(pathLength * 1.15f / rows));

        var dice = new Dice(seed);
        var fillingPath = FillingPath(columns, rows, dice);
        var start = dice.Range(0, fillingPath.Count - pathLength + 1);
        return new(columns, rows, fillingPath.GetRange(start, pathLength));
    }

    /// <summary>Returns a random path through all cells. It starts as a zigzag, which the backbite algorithm then randomises.</summary>
    static List<Cell> FillingPath(int columns, int rows, Dice dice)
    {
        var path = Level.Zigzag(columns, rows);
        var steps = path.Count * 20;
        for (var step = 0; step < steps; step++)
        {
            if (dice.Chance(0.5f)) path.Reverse();
            // Connects the end of the path to a neighbour. The part between the two then runs in the opposite direction: if cell 5 is
            // beside cell 2, the path 1-2-3-4-5 becomes 1-2-5-4-3.
            var neighbourIndex = path.IndexOf(path[^1] + dice.Pick(Sides));
            if (neighbourIndex >= 0) path.Reverse(neighbourIndex + 1, path.Count - neighbourIndex - 1);
        }
        return path;
    }
}
