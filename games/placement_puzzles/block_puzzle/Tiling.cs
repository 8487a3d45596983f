namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Describes how cells of one kind are arranged. Columns are counted from the left, and rows from the top. All lengths are relative to the
/// width of a tile.
/// </summary>
/// <param name="IsLying">Whether hexagons have a flat top instead of a pointed one.</param>
public sealed record Tiling(LevelType Type, bool IsLying = false)
{
    /// <summary>Height of an equilateral triangle.</summary>
    const float TriangleHeight = 0.8660254f;

    /// <summary>Distance between opposite corners of a hexagon. Its width is the distance between opposite sides.</summary>
    const float HexagonHeight = 1.1547005f;

    public Vector2 TileSize => Type switch
    {
        LevelType.Square => Vector2.One,
        LevelType.Triangle => new(1, TriangleHeight),
        _ => IsLying ? new(HexagonHeight, 1) : new(1, HexagonHeight),
    };

    /// <summary>
    /// Returns the position of a cell's middle. Rows of hexagons overlap by a quarter of their height, and every second row is shifted by half
    /// a tile.
    /// </summary>
    public Vector2 PositionOf(Cell cell) => Type switch
    {
        LevelType.Square => new(cell.X, -cell.Y),
        LevelType.Triangle => new(cell.X * 0.5f, -cell.Y * TriangleHeight),
        _ when IsLying => new(cell.X * HexagonHeight * 0.75f, -cell.Y - (IsOdd(cell.X) ? 0.5f : 0)),
        _ => new(cell.X + (IsOdd(cell.Y) ? 0.5f : 0), -cell.Y * HexagonHeight * 0.75f),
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
        if (IsLying)
        {
            // Lying hexagons are arranged like standing ones with rows and columns swapped.
            var standing = new Tiling(Type);
            return standing.NeighboursOf(new(y, x)).Select(neighbour => new Cell(neighbour.Y, neighbour.X));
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
        var offset = cell - from;
        var target = to + offset;
        if (Type != LevelType.Hexagon) return target;

        // Hexagons of every second row, or column if they lie, are shifted by half a tile. If the shape moves between a shifted and an
        // unshifted row, every second row of the shape needs a correction by one cell.
        if (IsLying)
        {
            var isColumnOff = IsOdd(from.X - to.X) && IsOdd(offset.X);
            return isColumnOff ? target with { Y = target.Y + (IsOdd(from.X) ? -1 : 1) } : target;
        }
        var isRowOff = IsOdd(from.Y - to.Y) && IsOdd(offset.Y);
        return isRowOff ? target with { X = target.X + (IsOdd(from.Y) ? -1 : 1) } : target;
    }

    /// <summary>Returns the bounding box of the given cells.</summary>
    public Rect BoundsOf(IEnumerable<Cell> cells)
    {
        var positions = cells.Select(PositionOf).ToArray();
        return new(positions.Aggregate(Vector2.Min) - TileSize / 2, positions.Aggregate(Vector2.Max) + TileSize / 2);
    }

    static bool IsOdd(int number) => (number & 1) == 1;
}
