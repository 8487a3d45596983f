namespace Whale.Kit;

/// <summary>
/// Finds lines on a <see cref="Board{T}"/>: at least three pieces of the same kind in a row or column. The methods get the kind of each
/// cell from a function, so that they can also check a move before it is made. A cell of kind null belongs to no line.
/// </summary>
public static class Lines
{
    const int Shortest = 3;

    static readonly Cell[] Directions = [Cell.Right, Cell.Up];

    /// <summary>
    /// Returns the cells of all lines of at least three matching pieces that pass through this cell. The cell itself comes first.
    /// </summary>
    public static IReadOnlyList<Cell> Through(Cell cell, Func<Cell, int?> kindAt) =>
        [.. Directions.Select(direction => Line(cell, direction, kindAt)).Where(line => line.Count >= Shortest).SelectMany(line => line).Distinct()];

    /// <summary>Returns the cells of all lines that contain at least one of these cells.</summary>
    public static List<Cell> Among(IEnumerable<Cell> cells, Func<Cell, int?> kindAt) => [.. cells.SelectMany(cell => Through(cell, kindAt)).Distinct()];

    /// <summary>Returns a random kind of piece that forms no line at this cell.</summary>
    /// <param name="draw">Returns a random kind. It is called until the kind fits.</param>
    public static int KindWithoutLine(Cell cell, Func<Cell, int?> kindAt, Func<int> draw)
    {
        while (true)
        {
            var kind = draw();
            if (Through(cell, other => other == cell ? kind : kindAt(other)).Count == 0) return kind;
        }
    }

    /// <summary>Returns two neighbouring cells whose pieces can be swapped to complete a line, or null if there are none.</summary>
    public static (Cell One, Cell Other)? FindSwap(IEnumerable<Cell> cells, Func<Cell, int?> kindAt)
    {
        foreach (var cell in cells)
            foreach (var direction in Directions)
                if (kindAt(cell) != null && kindAt(cell + direction) != null && WouldForm(cell, cell + direction, kindAt)) return (cell, cell + direction);
        return null;
    }

    static bool WouldForm(Cell first, Cell other, Func<Cell, int?> kindAt)
    {
        return Through(first, KindThen).Count + Through(other, KindThen).Count > 0;

        int? KindThen(Cell cell) => kindAt(cell == first ? other : cell == other ? first : cell);
    }

    static List<Cell> Line(Cell cell, Cell direction, Func<Cell, int?> kindAt)
    {
        var line = new List<Cell>();
        if (kindAt(cell) is not { } kind) return line;
        line.Add(cell);
        for (var next = cell - direction; kindAt(next) == kind; next -= direction) line.Add(next);
        for (var next = cell + direction; kindAt(next) == kind; next += direction) line.Add(next);
        return line;
    }
}
