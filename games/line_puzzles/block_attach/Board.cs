namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// The cells onto which the child can drop paint. Each level adds a cell. A cell disappears when it is full of paint, or when the child
/// waits too long.
/// </summary>
public sealed class Board : Drawable
{
    /// <summary>Width of a cell, in world units.</summary>
    public const float CELL = 0.8f;

    /// <summary>Colour of an unpainted cell.</summary>
    public static readonly Color HollowColor = Color.Hex("#A9BDD3");

    /// <summary>About as bright as the <see cref="HollowColor"/>, so that the board doesn't flash if the mouse moves back and forth.</summary>
    static readonly Color HighlightColor = Color.Lerp(Theme.Amber, Theme.Yellow, 0.4f);

    static readonly Color TableColor = Color.Hex("#D9A066");
    static readonly Color TableEdgeColor = Color.Hex("#A66C38");
    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    readonly List<Cell> cells = [];

    /// <summary>
    /// Lowest X and Y of any cell in this round. Removed cells are included, so that the camera doesn't jump when a cell disappears.
    /// </summary>
    public Cell min { get; private set; }

    /// <summary>Highest X and Y of any cell in this round, including removed cells.</summary>
    public Cell max { get; private set; }

    public IReadOnlyList<Cell> Cells => cells;

    /// <summary>Cells where the dragged piece would land if the child dropped it now.</summary>
    public IReadOnlyList<Cell> HighlightedCells { get; set; } = [];

    /// <summary>The cell that shrinks because the child is waiting too long, and its scale from 1 to 0.</summary>
    public (Cell Cell, float Scale)? ShrinkingCell { get; set; }

    /// <summary>Resets the board to three rows of three cells.</summary>
    public void Init()
    {
        cells.Clear();
        min = default;
        max = default;
        // While the child waits, cells disappear in this order.
        foreach (var y in (ReadOnlySpan<int>)[0, 1, -1])
        {
            for (var x = -1; x <= 1; x++) AddPiece(new(x, y));
        }
    }

    public void Remove(Cell cell) => cells.Remove(cell);

    /// <summary>Adds a cell beside a random one, and returns it.</summary>
    public Cell Grow()
    {
        while (true)
        {
            var cell = Random.Pick(cells) + Random.Pick(Sides);
            if (cells.Contains(cell)) continue;
            AddPiece(cell);
            return cell;
        }
    }

    /// <summary>Adds a cell to the board, not a <see cref="Piece"/>.</summary>
    void AddPiece(Cell cell)
    {
        cells.Add(cell);
        min = new(Math.Min(min.X, cell.X), Math.Min(min.Y, cell.Y));
        max = new(Math.Max(max.X, cell.X), Math.Max(max.Y, cell.Y));
    }

    /// <summary>Returns the first cell of the board with no paint on it, or null if every cell has paint.</summary>
    /// <param name="allPaint">The paint on all cells of the board.</param>
    public Cell? FindEmpty(Piece allPaint)
    {
        foreach (var cell in cells)
        {
            if (!allPaint.blocks.ContainsKey(cell)) return cell;
        }
        return null;
    }

    public static Vector2 PositionOf(Cell cell) => new Vector2(cell.X, cell.Y) * CELL;

    protected override void Draw(Painter painter)
    {
        var table = new Rect(PositionOf(min), PositionOf(max)).Grown(CELL * 0.85f);
        painter.RoundedRect(table.Moved(new Vector2(0, -0.14f)), 0.4f, TableEdgeColor);
        painter.RoundedRect(table, 0.4f, TableColor);
        foreach (var cell in cells)
        {
            var isShrinking = ShrinkingCell?.Cell == cell;
            var size = isShrinking ? CELL * ShrinkingCell!.Value.Scale : CELL;
            painter.RoundedRect(Rect.Around(PositionOf(cell), new(size)), 0.14f, Theme.White);
            painter.RoundedRect(Rect.Around(PositionOf(cell), new(size * 0.9f)), 0.1f, HollowColor);
        }
        foreach (var cell in HighlightedCells)
        {
            painter.RoundedRect(Rect.Around(PositionOf(cell), new(CELL * 1.1f)), 0.17f, HighlightColor);
        }
    }
}
