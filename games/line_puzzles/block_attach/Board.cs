namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// The cells onto which the child can drop paint. Each level adds a cell. A cell disappears when it is full of paint, or when the child
/// waits too long.
/// </summary>
public sealed class Board : Drawable
{
    public const float CELL = 0.8f;

    static readonly Color Wood = Color.Hex("#D9A066"), DarkWood = Color.Hex("#A66C38");

    /// <summary>Colour of an unpainted cell.</summary>
    public static readonly Color Hollow = Color.Hex("#A9BDD3");

    readonly List<Cell> cells = [];

    /// <summary>
    /// Lowest X and Y of any cell in this round. Removed cells are included, so that the camera doesn't jump when a cell disappears.
    /// </summary>
    public Cell min { get; private set; }

    /// <summary>Highest X and Y of any cell in this round, including removed cells.</summary>
    public Cell max { get; private set; }

    public IReadOnlyList<Cell> Cells => cells;

    /// <summary>Highlighted cells, where the dragged piece would land if the child dropped it now.</summary>
    public IReadOnlyList<Cell> Aimed { get; set; } = [];

    /// <summary>The cell that shrinks because the child is waiting too long, and its scale from 1 to 0.</summary>
    public (Cell Cell, float Fraction)? Sinking { get; set; }

    public void Init()
    {
        cells.Clear();
        (min, max) = (default, default);
        foreach (var y in (ReadOnlySpan<int>)[0, 1, -1])
            for (var x = -1; x <= 1; x++) AddPiece(new(x, y));
    }

    public void Remove(Cell cell) => cells.Remove(cell);

    /// <summary>Adds a cell beside a random one, and returns it.</summary>
    public Cell Grow()
    {
        while (true)
        {
            var cell = Random.Pick(cells) + Random.Pick<Cell>([Cell.Up, Cell.Down, Cell.Left, Cell.Right]);
            if (cells.Contains(cell)) continue;
            AddPiece(cell);
            return cell;
        }
    }

    /// <summary>Returns the first cell of the board with no paint on it, or null if every cell has paint.</summary>
    public Cell? FindEmpty(Piece paint) => cells.Where(cell => !paint.blocks.ContainsKey(cell)).Select(cell => (Cell?)cell).FirstOrDefault();

    public static Vector2 PositionOf(Cell cell) => new Vector2(cell.X, cell.Y) * CELL;

    void AddPiece(Cell cell)
    {
        cells.Add(cell);
        min = new(Math.Min(min.X, cell.X), Math.Min(min.Y, cell.Y));
        max = new(Math.Max(max.X, cell.X), Math.Max(max.Y, cell.Y));
    }

    protected override void Draw(Painter painter)
    {
        var table = new Rect(PositionOf(min), PositionOf(max)).Grown(CELL * 0.85f);
        painter.RoundedRect(table.Moved(new Vector2(0, -0.14f)), 0.4f, DarkWood);
        painter.RoundedRect(table, 0.4f, Wood);
        foreach (var cell in cells)
        {
            var size = CELL * (Sinking is { } sinking && sinking.Cell == cell ? sinking.Fraction : 1);
            painter.RoundedRect(Rect.Around(PositionOf(cell), new(size)), 0.14f, Theme.White);
            painter.RoundedRect(Rect.Around(PositionOf(cell), new(size * 0.9f)), 0.1f, Hollow);
        }
        foreach (var cell in Aimed) painter.RoundedRect(Rect.Around(PositionOf(cell), new(CELL * 1.1f)), 0.17f, Theme.Yellow);
    }
}
