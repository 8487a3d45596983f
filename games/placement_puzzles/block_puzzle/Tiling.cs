namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Describes how cells of one kind are arranged. Columns are counted from the left, and rows from the top. All lengths are relative to the
/// width of a tile.
/// </summary>
/// <param name="IsLying">Whether hexagons have a flat top instead of a pointed one.</param>
public sealed record Tiling(LevelType Type, bool IsLying = false)
{
    const float TriangleHeight = 0.8660254f, HexagonHeight = 1.1547005f;

    public Vector2 TileSize => Type switch
    {
        LevelType.Square => Vector2.One,
        LevelType.Triangle => new(1, TriangleHeight),
        _ => IsLying ? new(HexagonHeight, 1) : new(1, HexagonHeight),
    };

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
    public IEnumerable<Cell> Beside(Cell cell)
    {
        var (x, y) = cell;
        return Type switch
        {
            LevelType.Square => [new(x - 1, y), new(x + 1, y), new(x, y - 1), new(x, y + 1)],
            LevelType.Triangle => [new(x - 1, y), new(x + 1, y), new(x, IsFlipped(cell) ? y - 1 : y + 1)],
            _ when IsLying => new Tiling(Type).Beside(new(y, x)).Select(other => new Cell(other.Y, other.X)),
            _ => [new(x - 1, y), new(x + 1, y), .. new[] { y - 1, y + 1 }.SelectMany(row => new Cell[] { new(x, row), new(IsOdd(y) ? x + 1 : x - 1, row) })],
        };
    }

    /// <summary>Returns the new position of a cell when its whole shape moves.</summary>
    public Cell Moved(Cell cell, Cell from, Cell to)
    {
        var offset = cell - from;
        var target = to + offset;
        if (Type != LevelType.Hexagon) return target;
        // Hexagons of every second row or column are shifted by half a tile.
        if (IsLying) return IsOdd(from.X - to.X) && IsOdd(offset.X) ? target with { Y = target.Y + (IsOdd(from.X) ? -1 : 1) } : target;
        return IsOdd(from.Y - to.Y) && IsOdd(offset.Y) ? target with { X = target.X + (IsOdd(from.Y) ? -1 : 1) } : target;
    }

    /// <summary>Returns the bounding box of the given cells.</summary>
    public Rect Around(IEnumerable<Cell> cells)
    {
        var positions = cells.Select(PositionOf).ToArray();
        return new(positions.Aggregate(Vector2.Min) - TileSize / 2, positions.Aggregate(Vector2.Max) + TileSize / 2);
    }

    static bool IsOdd(int number) => (number & 1) == 1;
}
