namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// The map of a level. # is a wall, x is a thorn, o is the star, and a dot is a free cell. The digits are the caterpillar, from its tail
/// (1) to its head.
/// </summary>
/// <param name="text">The rows from top to bottom.</param>
public sealed class CubeMap(string text)
{
    const string Folder = "cube_chain/Levels";

    const char Free = '.';
    const char WallLetter = '#';
    const char ThornLetter = 'x';
    const char StarLetter = 'o';

    /// <summary>Number of cubes that the caterpillar has at the start.</summary>
    public const int ChainLength = 2;

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    readonly string[] rows = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Number of levels.</summary>
    public static int Count => LevelFile.CountIn(Folder);

    public int Width => rows[0].Length;
    public int Height => rows.Length;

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
    char this[Cell cell] => IsInside(cell) ? rows[Height - 1 - cell.Y][cell.X] : WallLetter;

    bool IsInside(Cell cell) => cell.X >= 0 && cell.X < Width && cell.Y >= 0 && cell.Y < Height;

    public static string PathOf(int level) => $"{Folder}/Level{level}.txt";

    /// <param name="level">Number of the level, starting at 1.</param>
    /// <exception cref="InvalidDataException">The file of the level is missing or damaged.</exception>
    public static CubeMap Load(int level) => LevelFile.Read(PathOf(level), Parse);

    static CubeMap Parse(string text)
    {
        var map = new CubeMap(text);
        var areRowsValid = map.rows.All(row => row.Length == map.Width && row.All(IsKnown));
        var hasCaterpillar = areRowsValid && map.Chain.Any();
        if (!hasCaterpillar) throw new FormatException("The caterpillar is missing, or a row has another length or an unknown character.");

        var reachableCells = map.DistancesFrom(map.Chain.Last(), addedCubes: []).Keys;
        var canReachStar = reachableCells.Any(cell => map[cell] == StarLetter);
        if (!canReachStar) throw new FormatException("The caterpillar can't reach a star.");
        return map;
    }

    static bool IsKnown(char letter) => letter is Free or WallLetter or ThornLetter or StarLetter || char.IsAsciiDigit(letter);

    /// <summary>Returns one line for each row, from top to bottom.</summary>
    public override string ToString() => string.Join('\n', rows);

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
