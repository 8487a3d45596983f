namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Cuts a grid into shapes, so that each level can be solved. The same seed gives the same level.</summary>
public static class LevelMaker
{
    /// <summary>Changes when the levels do: what was begun in an older one is then begun anew.</summary>
    const string Version = "1";

    const float CellsInShape = 3.6f;
    const int FewestCells = 2, FirstCode = 2;

    public static string Line(Tiling tiling, int shapes, int seed)
    {
        var dice = new Dice(seed);
        var cells = shapes * CellsInShape;
        var rows = (int)MathF.Round(MathF.Sqrt(tiling.Type == LevelType.Triangle ? cells / 2 : cells / 1.3f));
        var columns = (int)MathF.Round(cells / rows);
        var codes = new int[columns, rows];
        do Cut(codes, tiling, shapes, dice);
        while (codes.Cast<int>().CountBy(code => code).Any(shape => shape.Value < FewestCells));
        var grid = from y in Enumerable.Range(0, rows) from x in Enumerable.Range(0, columns) select codes[x, y];
        return string.Join(',', [Version, (int)tiling.Type, tiling.IsLying, rows, columns, .. grid]);
    }

    /// <summary>All shapes grow from one cell each, the smallest first, until no cell is free.</summary>
    static void Cut(int[,] codes, Tiling tiling, int shapes, Dice dice)
    {
        Array.Clear(codes);
        var (columns, rows) = (codes.GetLength(0), codes.GetLength(1));
        var all = (from x in Enumerable.Range(0, columns) from y in Enumerable.Range(0, rows) select new Cell(x, y)).ToArray();
        dice.Shuffle(all);
        var grown = all.Take(shapes).Select(cell => new List<Cell> { cell }).ToList();
        for (var shape = 0; shape < shapes; shape++) codes[grown[shape][0].X, grown[shape][0].Y] = shape + FirstCode;
        for (var free = all.Length - shapes; free > 0; free--)
        {
            var (shape, ways) = grown.Select(shape => (shape, Ways: shape.SelectMany(tiling.Beside).Where(IsFree).ToArray()))
                .Where(growth => growth.Ways.Length > 0).MinBy(growth => growth.shape.Count);
            var cell = dice.Pick(ways);
            shape.Add(cell);
            codes[cell.X, cell.Y] = grown.IndexOf(shape) + FirstCode;
        }

        bool IsFree(Cell cell) => cell.X >= 0 && cell.Y >= 0 && cell.X < columns && cell.Y < rows && codes[cell.X, cell.Y] == 0;
    }
}
