namespace Whale.Kit;

/// <summary>
/// The column and row of a cell on a <see cref="Board{T}"/>, counted from the bottom left. It can also be an offset: <c>cell + Cell.Up</c>.
/// </summary>
public readonly record struct Cell(int X, int Y)
{
    public static readonly Cell Up = new(0, 1);
    public static readonly Cell Down = new(0, -1);
    public static readonly Cell Left = new(-1, 0);
    public static readonly Cell Right = new(1, 0);

    public static Cell operator +(Cell a, Cell b) => new(a.X + b.X, a.Y + b.Y);
    public static Cell operator -(Cell a, Cell b) => new(a.X - b.X, a.Y - b.Y);

    /// <summary>Whether the two cells share a side.</summary>
    public bool IsBeside(Cell other) => Math.Abs(X - other.X) + Math.Abs(Y - other.Y) == 1;

    /// <summary>Whether the two cells share a side or a corner.</summary>
    public bool Touches(Cell other) => this != other && Math.Abs(X - other.X) <= 1 && Math.Abs(Y - other.Y) <= 1;
}
