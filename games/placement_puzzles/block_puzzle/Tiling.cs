namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Describes how cells of one kind are arranged. Columns are counted from the left, and rows from the top. All lengths are relative to the
/// width of a tile.
/// </summary>
/// <param name="HasFlatTop">Whether the hexagons have a flat top instead of a pointed one.</param>
public sealed record Tiling(LevelType Type, bool HasFlatTop = false)
{
    /// <summary>Height of an equilateral triangle.</summary>
    const float TriangleHeight = 0.8660254f;

    /// <summary>Distance between opposite corners of a hexagon. The distance between opposite sides is 1.</summary>
    const float HexagonDiagonal = 1.1547005f;

    public Vector2 TileSize => Type switch
    {
        LevelType.Square => Vector2.One,
        LevelType.Triangle => new(1, TriangleHeight),
        _ => HasFlatTop ? new(HexagonDiagonal, 1) : new(1, HexagonDiagonal),
    };

    /// <summary>
    /// Returns the position of a cell's middle. Rows of hexagons overlap by a quarter of their height, and every second row is shifted by
    /// half a tile.
    /// </summary>
    public Vector2 PositionOf(Cell cell) => Type switch
    {
        LevelType.Square => new(cell.X, -cell.Y),
        LevelType.Triangle => new(cell.X * 0.5f, -cell.Y * TriangleHeight),
        _ when HasFlatTop => new(cell.X * HexagonDiagonal * 0.75f, -cell.Y - (IsOdd(cell.X) ? 0.5f : 0)),
        _ => new(cell.X + (IsOdd(cell.Y) ? 0.5f : 0), -cell.Y * HexagonDiagonal * 0.75f),
    };

    /// <summary>Returns whether a triangle points down. Neighbouring triangles point in opposite directions.</summary>
    public bool IsFlipped(Cell cell) => Type == LevelType.Triangle && IsOdd(cell.X + cell.Y);

    /// <summary>Returns the cells that share a side with this one.</summary>
    public IEnumerable<Cell> NeighboursOf(Cell cell)
    {
        var (x, y) = cell;
        switch (Type)
        {
            case LevelType.Square:
                return [new(x - 1, y), new(x + 1, y), new(x, y - 1), new(x, y + 1)];
            case LevelType.Triangle:
                var rowAtBase = IsFlipped(cell) ? y - 1 : y + 1;
                return [new(x - 1, y), new(x + 1, y), new(x, rowAtBase)];
        }
        if (HasFlatTop)
        {
            // Hexagons with a flat top are arranged like those with a pointed top, but with rows and columns swapped.
            var pointedTiling = new Tiling(Type);
            return pointedTiling.NeighboursOf(new(y, x)).Select(neighbour => new Cell(neighbour.Y, neighbour.X));
        }
        // In the rows above and below, a hexagon touches the cell with the same column and one beside it.
        var otherColumn = IsOdd(y) ? x + 1 : x - 1;
        return
        [
            new(x - 1, y), new(x + 1, y),
            new(x, y - 1), new(otherColumn, y - 1),
            new(x, y + 1), new(otherColumn, y + 1),
        ];
    }

    /// <summary>Returns the new position of a cell when its whole shape moves.</summary>
    /// <param name="from">Position of the shape's first cell before the move.</param>
    /// <param name="to">Position of the shape's first cell after the move.</param>
    public Cell Moved(Cell cell, Cell from, Cell to)
    {
        if (Type != LevelType.Hexagon) return cell - from + to;
        return FromStraightLines(ToStraightLines(cell) - ToStraightLines(from) + ToStraightLines(to));
    }

    /// <summary>
    /// Counts the columns of hexagons along straight lines instead of zigzag ones, so that all cells of a shape move by the same offset.
    /// If the hexagons have a flat top, the same applies to their rows.
    /// <code>
    ///     0   1   2   3              0   1   2   3
    ///       0   1   2   3     ->       0   1   2   3
    ///     0   1   2   3             -1   0   1   2
    ///       0   1   2   3             -1   0   1   2
    /// </code>
    /// </summary>
    Cell ToStraightLines(Cell cell) =>
        HasFlatTop ? cell with { Y = cell.Y - HalfOf(cell.X) } : cell with { X = cell.X - HalfOf(cell.Y) };

    Cell FromStraightLines(Cell cell) =>
        HasFlatTop ? cell with { Y = cell.Y + HalfOf(cell.X) } : cell with { X = cell.X + HalfOf(cell.Y) };

    /// <summary>Returns half of a number, rounded down. Unlike a division, this also rounds -1 / 2 down to -1.</summary>
    static int HalfOf(int number) => number >> 1;

    /// <summary>Returns the bounding box of the given cells.</summary>
    public Rect BoundsOf(IEnumerable<Cell> cells)
    {
        var positions = cells.Select(PositionOf).ToArray();
        return new(positions.Aggregate(Vector2.Min) - TileSize / 2, positions.Aggregate(Vector2.Max) + TileSize / 2);
    }

    static bool IsOdd(int number) => (number & 1) == 1;
}
