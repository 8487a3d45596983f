namespace Whale.Kit;

/// <summary>
/// Finds lines on a <see cref="Board{T}"/>: at least three pieces of the same kind in a row or column. The methods get the kind of each
/// cell from a function, so that they can also check a move before it is made. A cell of kind null belongs to no line.
/// </summary>
public static class Lines
{
    const int MinLength = 3;

    static readonly Cell[] Directions = [Cell.Right, Cell.Up];

    /// <summary>
    /// Returns the cells of all lines of at least three matching pieces that pass through this cell. The cell itself comes first.
    /// </summary>
    public static IReadOnlyList<Cell> Through(Cell cell, Func<Cell, int?> kindAt)
    {
        var alikeInEachDirection = Directions.Select(direction => AlikeInARow(cell, direction, kindAt));
        var lines = alikeInEachDirection.Where(cells => cells.Count >= MinLength);
        return [.. lines.SelectMany(line => line).Distinct()];
    }

    /// <summary>Returns the cells of all lines that contain at least one of these cells. A line may also contain other cells.</summary>
    public static List<Cell> ThroughAny(IEnumerable<Cell> cells, Func<Cell, int?> kindAt) =>
        [.. cells.SelectMany(cell => Through(cell, kindAt)).Distinct()];

    /// <summary>Returns a random kind of piece that forms no line at this cell.</summary>
    /// <param name="pickKind">Returns a random kind. It is called until the kind fits.</param>
    public static int KindWithoutLine(Cell cell, Func<Cell, int?> kindAt, Func<int> pickKind)
    {
        while (true)
        {
            var kind = pickKind();
            var line = Through(cell, KindIfChosen);
            if (line.Count == 0) return kind;

            int? KindIfChosen(Cell other) => other == cell ? kind : kindAt(other);
        }
    }

    /// <summary>Returns two neighbouring cells whose pieces can be swapped to complete a line, or null if there are none.</summary>
    public static (Cell One, Cell Other)? FindSwap(IEnumerable<Cell> cells, Func<Cell, int?> kindAt)
    {
        foreach (var cell in cells)
        {
            foreach (var direction in Directions)
            {
                var neighbour = cell + direction;
                var isPossible = kindAt(cell) != null && kindAt(neighbour) != null;
                if (isPossible && WouldCompleteLine(cell, neighbour, kindAt)) return (cell, neighbour);
            }
        }
        return null;
    }

    /// <summary>Returns whether swapping the pieces of two cells would complete a line.</summary>
    static bool WouldCompleteLine(Cell first, Cell second, Func<Cell, int?> kindAt)
    {
        return Through(first, KindAfterSwap).Count > 0 || Through(second, KindAfterSwap).Count > 0;

        int? KindAfterSwap(Cell cell)
        {
            if (cell == first) return kindAt(second);
            if (cell == second) return kindAt(first);
            return kindAt(cell);
        }
    }

    /// <summary>Returns this cell and all cells of the same kind that adjoin it in a direction or in the opposite one.</summary>
    static List<Cell> AlikeInARow(Cell cell, Cell direction, Func<Cell, int?> kindAt)
    {
        var alike = new List<Cell>();
        if (kindAt(cell) is not { } kind) return alike;
        alike.Add(cell);
        for (var next = cell - direction; kindAt(next) == kind; next -= direction) alike.Add(next);
        for (var next = cell + direction; kindAt(next) == kind; next += direction) alike.Add(next);
        return alike;
    }
}
