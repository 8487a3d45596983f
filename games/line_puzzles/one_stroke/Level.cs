namespace Whale.LinePuzzles.OneStroke;

/// <summary>A grid with a path that visits each open cell once. All cells outside the path are walls.</summary>
public sealed record Level(int Columns, int Rows, IReadOnlyList<Cell> Path)
{
    /// <summary>Number of levels in each pack.</summary>
    public const int Count = 30;

    /// <summary>Length of the path in the first and in the last level of each pack, in cells.</summary>
    static readonly (int First, int Last)[] Lengths = [(5, 15), (13, 26), (24, 42), (38, 56)];

    /// <summary>Random seeds for the levels of each pack. <c>./bench --levels OneStroke</c> finds suitable seeds.</summary>
    public static readonly int[][] Seeds =
    [
        [0, 2, 1, 1, 16, 5, 7, 1, 4, 18, 64, 1, 1, 44, 187, 9, 21, 14, 187, 19, 29, 21, 7, 80, 16, 174, 197, 139, 104, 127],
        [43, 319, 5, 459, 7, 80, 163, 166, 64, 198, 56, 50, 474, 163, 462, 138, 462, 545, 543, 363, 74, 449, 225, 200, 262, 262, 15, 290, 239, 379],
        [584, 59, 534, 209, 528, 8, 538, 178, 52, 441, 337, 223, 9, 16, 273, 109, 573, 513, 171, 427, 300, 434, 178, 431, 383, 580, 15, 2161, 265, 218],
        [331, 3, 446, 453, 25, 404, 591, 572, 455, 66, 443, 8, 396, 500, 223, 506, 480, 232, 490, 396, 97, 331, 207, 158, 344, 145, 582, 281, 169, 544],
    ];

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>Generates a level. The same pack and number always give the same level.</summary>
    /// <param name="pack">Number of the pack, starting at 0.</param>
    /// <param name="no">Number of the level, starting at 1.</param>
    public static Level Make(int pack, int no) => Generate(pack, no, Seeds[pack][no - 1]);

    public static Level Generate(int pack, int no, int seed)
    {
        var (first, last) = Lengths[pack];
        var length = first + (last - first) * (no - 1) / (Count - 1);
        var rows = Math.Max(3, (int)MathF.Round(MathF.Sqrt(length / 1.2f)));
        var columns = Math.Max(3, (int)MathF.Ceiling(length * 1.15f / rows));
        var dice = new Dice(seed);
        var path = FillingPath(columns, rows, dice);
        return new(columns, rows, path.GetRange(dice.Range(0, path.Count - length + 1), length));
    }

    /// <summary>Returns a random path through all cells. It starts as a zigzag, which the backbite algorithm then randomises.</summary>
    static List<Cell> FillingPath(int columns, int rows, Dice dice)
    {
        var path = (from y in Enumerable.Range(0, rows) from x in Enumerable.Range(0, columns) select new Cell(y % 2 == 0 ? x : columns - 1 - x, y)).ToList();
        for (var bites = path.Count * 20; bites > 0; bites--)
        {
            if (dice.Chance(0.5f)) path.Reverse();
            var bitten = path.IndexOf(path[^1] + dice.Pick(Sides));
            if (bitten >= 0) path.Reverse(bitten + 1, path.Count - bitten - 1);
        }
        return path;
    }
}
