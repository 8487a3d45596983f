namespace Whale.LinePuzzles.OneStroke;

/// <summary>A field of cells and a way that passes each open one once. The cells beside the way are walls.</summary>
public sealed record Level(int Columns, int Rows, IReadOnlyList<Cell> Way)
{
    /// <summary>Levels of a pack.</summary>
    public const int Count = 30;

    /// <summary>How long the way is in the first and in the last level of each pack.</summary>
    static readonly (int First, int Last)[] Lengths = [(5, 15), (13, 26), (24, 42), (38, 62)];

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>The same level on every computer.</summary>
    /// <param name="pack">Counted from 0, and the level from 1.</param>
    public static Level Make(int pack, int no)
    {
        var (first, last) = Lengths[pack];
        var length = first + (last - first) * (no - 1) / (Count - 1);
        var rows = Math.Max(3, (int)MathF.Round(MathF.Sqrt(length / 1.2f)));
        var columns = (int)MathF.Ceiling(length * 1.15f / rows);
        var dice = new Dice(pack * Count + no);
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
