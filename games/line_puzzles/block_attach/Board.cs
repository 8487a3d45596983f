namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The ground on which paint can be dropped. It grows with each level, and loses cells.</summary>
public sealed class Board : Drawable
{
    public const float CELL = 0.8f;

    readonly List<Cell> cells = [];

    /// <summary>The outermost cells that there ever were, so that the view never jumps back.</summary>
    public Cell min { get; private set; }
    public Cell max { get; private set; }

    public IReadOnlyList<Cell> Cells => cells;

    public void Init()
    {
        cells.Clear();
        (min, max) = (default, default);
        for (var y = -1; y <= 1; y++)
            for (var x = -1; x <= 1; x++) AddPiece(new(x, y));
    }

    public void Remove(Cell cell) => cells.Remove(cell);

    /// <summary>Adds a cell beside any of those that are there.</summary>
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

    /// <summary>The first cell without paint.</summary>
    public Cell? FindEmpty(Piece paint) => cells.Where(cell => !paint.blocks.ContainsKey(cell)).Select(cell => (Cell?)cell).FirstOrDefault();

    public static Vector2 PlaceOf(Cell cell) => new Vector2(cell.X, cell.Y) * CELL;

    void AddPiece(Cell cell)
    {
        cells.Add(cell);
        min = new(Math.Min(min.X, cell.X), Math.Min(min.Y, cell.Y));
        max = new(Math.Max(max.X, cell.X), Math.Max(max.Y, cell.Y));
    }

    protected override void Draw(Painter painter)
    {
        foreach (var cell in cells) painter.Plate(Rect.Around(PlaceOf(cell) - new Vector2(0, 0.07f), new(CELL * 1.06f)), 0.16f, Theme.Edge(Theme.White));
        foreach (var cell in cells) painter.Plate(Rect.Around(PlaceOf(cell), new(CELL * 1.06f)), 0.16f, Theme.White);
        foreach (var cell in cells) painter.Plate(Rect.Around(PlaceOf(cell), new(CELL * 0.88f)), 0.12f, Theme.Mist);
    }
}
