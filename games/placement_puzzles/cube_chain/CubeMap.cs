namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// The map of a level. # is a wall, x is a thorn and o is the star. The digits are the caterpillar, from its tail (1) to its head.
/// </summary>
public sealed class CubeMap
{
    const char Free = '\0';
    const char WallLetter = '#';
    const char ThornLetter = 'x';
    const char StarLetter = 'o';

    /// <summary>Number of columns in the first level.</summary>
    const int MinWidth = 7;

    /// <summary>Number of rows in the first level.</summary>
    const int MinHeight = 3;

    const int FirstLevelWithWalls = 3;
    const int FirstLevelWithThorns = 3;

    /// <summary>Number of cubes that the caterpillar has at the start.</summary>
    public const int ChainLength = 2;

    /// <summary>Random seeds for the levels. <c>./bench --levels CubeChain</c> finds suitable seeds.</summary>
    public static readonly int[] Seeds =
    [
        5, 0, 18, 367, 443, 3, 378, 30, 60, 111, 93, 9, 88, 314, 234,
        381, 208, 72, 519, 165, 309, 223, 215, 255, 367, 14, 82, 594, 49, 203,
    ];

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    readonly char[,] cells;

    CubeMap(int width, int height) => cells = new char[width, height];

    /// <summary>Number of levels.</summary>
    public static int Count => Seeds.Length;

    public int Width => cells.GetLength(0);
    public int Height => cells.GetLength(1);

    public IEnumerable<Cell> Cells =>
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        select new Cell(x, y);

    /// <summary>Cells of the caterpillar, from its tail to its head.</summary>
    public IEnumerable<Cell> Chain => Cells.Where(cell => char.IsDigit(this[cell])).OrderBy(cell => this[cell]);

    public Cell Star => Cells.First(cell => this[cell] == StarLetter);

    public bool IsWall(Cell cell) => this[cell] == WallLetter;
    public bool IsThorn(Cell cell) => this[cell] == ThornLetter;

    /// <summary>The letter of a cell. All cells outside the map are walls.</summary>
    char this[Cell cell]
    {
        get => IsInside(cell) ? cells[cell.X, cell.Y] : WallLetter;
        set => cells[cell.X, cell.Y] = value;
    }

    bool IsInside(Cell cell) => cell.X >= 0 && cell.X < Width && cell.Y >= 0 && cell.Y < Height;

    /// <summary>Returns one line for each row, from top to bottom. Free cells are dots.</summary>
    public override string ToString()
    {
        var rows = Enumerable.Range(0, Height).Reverse().Select(RowText);
        return string.Join('\n', rows);

        string RowText(int y)
        {
            var row = Enumerable.Range(0, Width).Select(x => cells[x, y]);
            return string.Concat(row).Replace(Free, '.');
        }
    }

    // ---- Generating a level ----

    /// <param name="level">Number of the level, starting at 1.</param>
    public static CubeMap Of(int level) => Generate(level, Seeds[level - 1]);

    /// <summary>
    /// Generates a level with short walls and single thorns. The star is in the reachable cell that is farthest from the caterpillar.
    /// </summary>
    public static CubeMap Generate(int level, int seed)
    {
        var wallCount = level < FirstLevelWithWalls ? 0 : 1 + level / 4;
        var thornCount = level < FirstLevelWithThorns ? 0 : 3 + level / 4;
        // The map gets another column every 5 levels, and another row every 8 levels.
        var width = MinWidth + level / 5;
        var height = MinHeight + (level + 5) / 8;
        var dice = new Dice(seed);
        while (true)
        {
            var map = new CubeMap(width, height);
            map.AddCaterpillar(row: dice.Range(0, map.Height));
            for (var i = 0; i < wallCount; i++) map.AddWall(dice);
            for (var i = 0; i < thornCount; i++) map.SetIfFree(dice.Pick(map.Cells.ToArray()), ThornLetter);

            var distances = map.DistancesFrom(map.Chain.Last(), addedCubes: []);
            var (farthestCell, stepsToFarthestCell) = distances.MaxBy(distance => distance.Value);
            // The caterpillar begins at the left edge.
            var stepsToRightEdge = map.Width - ChainLength;
            var isTooEasy = stepsToFarthestCell < stepsToRightEdge;
            if (isTooEasy) continue;
            map[farthestCell] = StarLetter;
            return map;
        }
    }

    void AddCaterpillar(int row)
    {
        for (var x = 0; x < ChainLength; x++) this[new(x, row)] = (char)('1' + x);
    }

    /// <summary>Adds a wall of two or three cells in a line.</summary>
    void AddWall(Dice dice)
    {
        var cell = dice.Pick(Cells.ToArray());
        var direction = dice.Pick(Sides);
        var length = dice.Range(2, 4);
        for (var i = 0; i < length; i++)
        {
            SetIfFree(cell, WallLetter);
            cell += direction;
        }
    }

    /// <summary>Sets the letter of a cell. Does nothing if the cell isn't free or lies outside the map.</summary>
    void SetIfFree(Cell cell, char letter)
    {
        if (this[cell] == Free) this[cell] = letter;
    }

    /// <summary>Returns the number of steps to each cell that can be reached from the start.</summary>
    /// <param name="addedCubes">Cells that the caterpillar has covered since the start of the level.</param>
    public Dictionary<Cell, int> DistancesFrom(Cell start, IReadOnlyCollection<Cell> addedCubes)
    {
        var distances = new Dictionary<Cell, int> { [start] = 0 };
        var queue = new Queue<Cell>([start]);
        while (queue.TryDequeue(out var cell))
        {
            foreach (var side in Sides)
            {
                var neighbour = cell + side;
                var canEnter = this[neighbour] is Free or StarLetter;
                if (!canEnter || addedCubes.Contains(neighbour) || distances.ContainsKey(neighbour)) continue;
                distances[neighbour] = distances[cell] + 1;
                queue.Enqueue(neighbour);
            }
        }
        return distances;
    }
}
