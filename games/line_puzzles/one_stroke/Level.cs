namespace Whale.LinePuzzles.OneStroke;

/// <summary>A grid with a path that visits each open cell once. All cells outside the path are walls.</summary>
public sealed record Level(int Columns, int Rows, IReadOnlyList<Cell> Path)
{
    public const int LevelsPerPack = 30;

    /// <summary>Length of the path in the first and in the last level of each pack, in cells.</summary>
    static readonly (int First, int Last)[] PathLengths = [(5, 15), (13, 26), (24, 42), (38, 56)];

    /// <summary>Random seeds with which each pack gets harder step by step. <c>./bench --levels OneStroke</c> finds such seeds.</summary>
    public static readonly int[][] Seeds =
    [
        [
            0, 2, 1, 1, 16, 5, 7, 1, 4, 18, 64, 1, 1, 44, 187,
            9, 21, 14, 187, 19, 29, 21, 7, 80, 16, 174, 197, 139, 104, 127,
        ],
        [
            43, 319, 5, 459, 7, 80, 163, 166, 64, 198, 56, 50, 474, 163, 462,
            138, 462, 545, 543, 363, 74, 449, 225, 200, 262, 262, 15, 290, 239, 379,
        ],
        [
            584, 59, 534, 209, 528, 8, 538, 178, 52, 441, 337, 223, 9, 16, 273,
            109, 573, 513, 171, 427, 300, 434, 178, 431, 383, 580, 15, 2161, 265, 218,
        ],
        [
            331, 3, 446, 453, 25, 404, 591, 572, 455, 66, 443, 8, 396, 500, 223,
            506, 480, 232, 490, 396, 97, 331, 207, 158, 344, 145, 582, 281, 169, 544,
        ],
    ];

    /// <summary>
    /// Largest number of columns or rows in the text of a level. A larger one comes from a damaged text, and its board would take too long
    /// to build.
    /// </summary>
    const int MaxSize = 20;

    static readonly Cell[] Sides = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>Returns a level of the game. The same pack and number always give the same level.</summary>
    /// <param name="pack">Index of the pack, starting at 0.</param>
    /// <param name="number">Number of the level, starting at 1.</param>
    public static Level Make(int pack, int number) => Generate(pack, number, Seeds[pack][number - 1]);

    public static Level Generate(int pack, int number, int seed)
    {
        var (firstLength, lastLength) = PathLengths[pack];
        var pathLength = firstLength + (lastLength - firstLength) * (number - 1) / (LevelsPerPack - 1);
        // The board is a little wider than tall, and about 15 % of its cells are walls.
        var rows = Math.Max(3, (int)MathF.Round(MathF.Sqrt(pathLength / 1.2f)));
        var columns = Math.Max(3, (int)MathF.Ceiling(pathLength * 1.15f / rows));

        var dice = new Dice(seed);
        var fillingPath = FillingPath(columns, rows, dice);
        var start = dice.Range(0, fillingPath.Count - pathLength + 1);
        return new(columns, rows, fillingPath.GetRange(start, pathLength));
    }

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

    /// <summary>Returns a random path through all cells. It starts as a zigzag, which the backbite algorithm then randomises.</summary>
    static List<Cell> FillingPath(int columns, int rows, Dice dice)
    {
        var path = Zigzag(columns, rows);
        var steps = path.Count * 20;
        for (var step = 0; step < steps; step++)
        {
            if (dice.Chance(0.5f)) path.Reverse();
            // Connects the end of the path to a neighbour. The part between the two then runs in the opposite direction: if cell 5 is
            // beside cell 2, the path 1-2-3-4-5 becomes 1-2-5-4-3.
            var neighbourIndex = path.IndexOf(path[^1] + dice.Pick(Sides));
            if (neighbourIndex >= 0) path.Reverse(neighbourIndex + 1, path.Count - neighbourIndex - 1);
        }
        return path;
    }

    // ---- Levels that the child draws ----

    /// <summary>Whether the path is at least as long as in the first level of the game.</summary>
    public bool IsLongEnough => Path.Count >= PathLengths[0].First;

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
