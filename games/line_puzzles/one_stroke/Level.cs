namespace Whale.LinePuzzles.OneStroke;

/// <summary>A field of cells and a way that passes each open one once. The cells beside the way are walls.</summary>
public sealed record Level(int Columns, int Rows, IReadOnlyList<Cell> Way)
{
    /// <summary>Levels of a pack.</summary>
    public const int Count = 30;

    /// <summary>How long the way is in the first and in the last level of each pack.</summary>
    static readonly (int First, int Last)[] Lengths = [(5, 15), (13, 26), (24, 42), (38, 62)];

    /// <summary>What the levels of each pack are dealt from. Chosen with <c>./bench --levels</c>.</summary>
    public static readonly int[][] Seeds =
    [
        [1, 4, 5, 2, 0, 26, 26, 6, 0, 76, 111, 175, 176, 2, 35, 70, 81, 16, 11, 30, 61, 8, 15, 12, 6, 12, 37, 3, 21, 1],
        [143, 51, 89, 16, 23, 9, 53, 27, 5, 29, 12, 11, 18, 38, 13, 31, 9, 27, 6, 62, 27, 14, 6, 32, 14, 30, 15, 7, 0, 26],
        [12, 104, 30, 74, 12, 54, 50, 54, 79, 31, 8, 4, 10, 10, 171, 45, 103, 18, 21, 9, 44, 49, 66, 17, 25, 72, 11, 55, 8, 41],
        [88, 44, 178, 44, 127, 30, 121, 59, 131, 11, 59, 78, 155, 68, 8, 84, 26, 21, 95, 91, 77, 64, 78, 7, 161, 7, 181, 181, 82, 138],
    ];

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>The same level on every computer.</summary>
    /// <param name="pack">Counted from 0, and the level from 1.</param>
    public static Level Make(int pack, int no) => Deal(pack, no, Seeds[pack][no - 1]);

    public static Level Deal(int pack, int no, int seed)
    {
        var (first, last) = Lengths[pack];
        var length = first + (last - first) * (no - 1) / (Count - 1);
        var rows = Math.Max(3, (int)MathF.Round(MathF.Sqrt(length / 1.2f)));
        var columns = (int)MathF.Ceiling(length * 1.15f / rows);
        var dice = new Dice(seed);
        var way = FillingWay(columns, rows, dice);
        return new(columns, rows, way.GetRange(dice.Range(0, way.Count - length + 1), length));
    }

    /// <summary>Begins with a way to and fro, and again and again lets one of its ends bite into it.</summary>
    static List<Cell> FillingWay(int columns, int rows, Dice dice)
    {
        var way = (from y in Enumerable.Range(0, rows) from x in Enumerable.Range(0, columns) select new Cell(y % 2 == 0 ? x : columns - 1 - x, y)).ToList();
        for (var bites = way.Count * 20; bites > 0; bites--)
        {
            if (dice.Chance(0.5f)) way.Reverse();
            var bitten = way.IndexOf(way[^1] + dice.Pick(Sides));
            if (bitten >= 0) way.Reverse(bitten + 1, way.Count - bitten - 1);
        }
        return way;
    }
}
