namespace Whale.LinePuzzles.OneStroke;

/// <summary>A grid with a path that visits each open cell once. All cells outside the path are walls.</summary>
public sealed record Level(int Columns, int Rows, IReadOnlyList<Cell> Path)
{
    /// <summary>Length of the shortest path that can be played, in cells.</summary>
    const int MinLength = 5;

    /// <summary>
    /// Largest number of columns or rows in the text of a level. A larger one comes from a damaged text, and its board would take too long
    /// to build.
    /// </summary>
    const int MaxSize = 20;

    /// <summary>Returns a path through all cells, with alternating directions in neighbouring rows.</summary>
    public static List<Cell> Zigzag(int columns, int rows)
    {
        var path = new List<Cell>();
        for (var y = 0; y < rows; y++)
        {
            var row = Enumerable.Range(0, columns).Select(x => new Cell(x, y));
            path.AddRange(y % 2 == 0 ? row : row.Reverse());
        }
        return path;
    }

    public bool IsLongEnough => Path.Count >= MinLength;

    public static bool IsPlayable(string text) => Parse(text) is { IsLongEnough: true };

    /// <summary>
    /// Returns the numbers of columns and rows, and then the cells of the path, such as "3,2,0,1,2,5,4,3". The cells are numbered row by
    /// row, from the top left.
    /// </summary>
    public override string ToString()
    {
        var cellNumbers = Path.Select(cell => (Rows - 1 - cell.Y) * Columns + cell.X);
        return string.Join(',', [Columns, Rows, .. cellNumbers]);
    }

    /// <summary>Parses a level, or returns null if the text is invalid.</summary>
    public static Level? Parse(string text)
    {
        var numbers = new List<int>();
        foreach (var part in text.Split(','))
        {
            if (!int.TryParse(part, out var number)) return null;
            numbers.Add(number);
        }
        if (numbers is not [var columns, var rows, _, ..]) return null; // At least one cell has to follow.
        var isSizeValid = columns is > 0 and <= MaxSize && rows is > 0 and <= MaxSize;
        if (!isSizeValid) return null;

        var cellNumbers = numbers[2..];
        var path = cellNumbers.ConvertAll(number => new Cell(number % columns, rows - 1 - number / columns));
        var isInGrid = cellNumbers.TrueForAll(number => number >= 0 && number < columns * rows);
        var isConnected = path.Zip(path.Skip(1)).All(step => step.First.IsBeside(step.Second));
        var visitsNoCellTwice = path.Distinct().Count() == path.Count;
        return isInGrid && isConnected && visitsNoCellTwice ? new(columns, rows, path) : null;
    }
}
