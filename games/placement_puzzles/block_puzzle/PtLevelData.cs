namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A level's grid and shapes, read from a line of text.</summary>
public sealed class PtLevelData
{
    /// <summary>Number of words before the codes of the cells.</summary>
    const int HeaderWords = 5;

    /// <param name="line">
    /// The version, the <see cref="LevelType"/>, whether hexagons have a flat top, the numbers of rows and columns, and then a code for
    /// each cell. Codes 0 and 1 are a <see cref="CellType"/>. All cells with the same other code belong to one shape.
    /// </param>
    public PtLevelData(string line)
    {
        var words = line.Split(',');
        Timestamp = words[0];
        Tiling = new((LevelType)int.Parse(words[1]), bool.Parse(words[2]));
        YCells = int.Parse(words[3]);
        XCells = int.Parse(words[4]);

        var codes = words.Skip(HeaderWords).Take(XCells * YCells).Select(int.Parse).ToArray();
        GridCellTypes = [.. codes.Select(TypeOfCode)];
        Shapes =
        [
            .. Enumerable.Range(0, codes.Length)
                .Where(i => GridCellTypes[i] == CellType.Normal)
                .GroupBy(i => codes[i], elementSelector: CellAt)
                .Select(cells => cells.ToArray()),
        ];

        var hasAllCells = XCells > 0 && codes.Length == XCells * YCells;
        var isValid = Enum.IsDefined(Tiling.Type) && hasAllCells && Shapes.Count > 0;
        if (!isValid) throw new FormatException("The kind of cells is unknown, or some cells are missing.");
    }

    /// <summary>Version of the level, which isn't a time. Progress that was saved for another version is ignored.</summary>
    public string Timestamp { get; }

    public Tiling Tiling { get; }

    /// <summary>Number of columns.</summary>
    public int XCells { get; }

    /// <summary>Number of rows.</summary>
    public int YCells { get; }

    /// <summary>The cells row by row, starting at the top.</summary>
    public IReadOnlyList<CellType> GridCellTypes { get; }

    /// <summary>The cells that each shape covers in the solution, row by row from the top.</summary>
    public IReadOnlyList<Cell[]> Shapes { get; }

    /// <summary>All cells of the board, including those that are filled from the start.</summary>
    public IEnumerable<Cell> Cells =>
        from index in Enumerable.Range(0, GridCellTypes.Count)
        where GridCellTypes[index] != CellType.Blank
        select CellAt(index);

    public CellType TypeOf(Cell cell)
    {
        var isInside = cell.X >= 0 && cell.Y >= 0 && cell.X < XCells && cell.Y < YCells;
        return isInside ? GridCellTypes[cell.Y * XCells + cell.X] : CellType.Blank;
    }

    static CellType TypeOfCode(int code) => code switch
    {
        0 => CellType.Blank,
        1 => CellType.Block,
        _ => CellType.Normal,
    };

    Cell CellAt(int index) => new(index % XCells, index / XCells);
}
