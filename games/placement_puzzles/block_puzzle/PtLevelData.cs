namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A level's grid and shapes, read from a line of text.</summary>
public sealed class PtLevelData
{
    const int Header = 5;

    public PtLevelData(string line)
    {
        var words = line.Split(',');
        Timestamp = words[0];
        Tiling = new((LevelType)int.Parse(words[1]), bool.Parse(words[2]));
        (YCells, XCells) = (int.Parse(words[3]), int.Parse(words[4]));
        var codes = words.Skip(Header).Take(XCells * YCells).Select(int.Parse).ToArray();
        GridCellTypes = [.. codes.Select(code => (CellType)Math.Clamp(code < 0 ? 2 : code, 0, 2))];
        Shapes = [.. codes.Select((code, i) => (Code: code, Cell: new Cell(i % XCells, i / XCells)))
            .Where(cell => cell.Code is not (0 or 1))
            .GroupBy(cell => cell.Code, cell => cell.Cell)
            .Select(cells => cells.ToArray())];
    }

    public string Timestamp { get; }
    public Tiling Tiling { get; }
    public int XCells { get; }
    public int YCells { get; }

    /// <summary>The cells row by row, starting at the top.</summary>
    public IReadOnlyList<CellType> GridCellTypes { get; }

    /// <summary>The cells that each shape covers in the solution, row by row from the top.</summary>
    public IReadOnlyList<Cell[]> Shapes { get; }

    public IEnumerable<Cell> Cells => Enumerable.Range(0, GridCellTypes.Count).Select(i => new Cell(i % XCells, i / XCells)).Where(cell => TypeOf(cell) != CellType.Blank);

    public CellType TypeOf(Cell cell) =>
        cell.X >= 0 && cell.Y >= 0 && cell.X < XCells && cell.Y < YCells ? GridCellTypes[cell.Y * XCells + cell.X] : CellType.Blank;
}
