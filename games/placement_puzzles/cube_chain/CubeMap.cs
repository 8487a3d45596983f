namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// The map of a level. # is a wall, x is a thorn and o is the star. The digits are the caterpillar, from its tail (1) to its head.
/// </summary>
public sealed class CubeMap
{
    const int Narrowest = 7, Lowest = 3, FirstWall = 3, FirstThorn = 3, ChainLength = 2;

    /// <summary>Random seeds for the levels. <c>./bench --levels CubeChain</c> finds suitable seeds.</summary>
    public static readonly int[] Seeds =
        [5, 0, 18, 367, 443, 3, 378, 30, 60, 111, 93, 9, 88, 314, 234, 381, 208, 72, 519, 165, 309, 223, 215, 255, 367, 14, 82, 594, 49, 203];

    static readonly Cell[] Sides = [Cell.Right, Cell.Up, Cell.Down, Cell.Left];

    readonly char[,] cells;

    CubeMap(int width, int height) => cells = new char[width, height];

    public static int Count => Seeds.Length;

    public int Width => cells.GetLength(0);
    public int Height => cells.GetLength(1);

    public IEnumerable<Cell> Cells =>
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        select new Cell(x, y);

    /// <summary>Cells of the caterpillar, from its tail to its head.</summary>
    public IEnumerable<Cell> Chain => Cells.Where(cell => char.IsDigit(this[cell])).OrderBy(cell => this[cell]);

    public Cell Star => Cells.First(cell => this[cell] == 'o');

    /// <summary>Returns what is in a cell. All cells outside the map are walls.</summary>
    char this[Cell cell]
    {
        get => cell.X >= 0 && cell.X < Width && cell.Y >= 0 && cell.Y < Height ? cells[cell.X, cell.Y] : '#';
        set => cells[cell.X, cell.Y] = value;
    }

    public bool IsWall(Cell cell) => this[cell] == '#';
    public bool IsThorn(Cell cell) => this[cell] == 'x';

    public override string ToString() =>
        string.Join('\n', Enumerable.Range(1, Height).Select(row => string.Concat(Enumerable.Range(0, Width).Select(x => cells[x, Height - row] is var letter and not default(char) ? letter : '.'))));

    /// <param name="level">Number of the level, starting at 1.</param>
    public static CubeMap Of(int level) => Generate(level, Seeds[level - 1]);

    /// <summary>
    /// Generates a level with short walls and single thorns. The star is in the reachable cell that is farthest from the caterpillar.
    /// </summary>
    public static CubeMap Generate(int level, int seed)
    {
        var dice = new Dice(seed);
        while (true)
        {
            var map = new CubeMap(Narrowest + level / 5, Lowest + (level + 5) / 8);
            var row = dice.Range(0, map.Height);
            for (var x = 0; x < ChainLength; x++) map[new(x, row)] = (char)('1' + x);
            for (var walls = level < FirstWall ? 0 : 1 + level / 4; walls > 0; walls--) map.BuildWall(dice);
            for (var thorns = level < FirstThorn ? 0 : 3 + level / 4; thorns > 0; thorns--) map.PutIfFree(dice.Pick(map.Cells.ToArray()), 'x');
            var (star, steps) = map.DistancesFrom(map.Chain.Last()).MaxBy(distance => distance.Value);
            if (steps < map.Width - ChainLength) continue;
            map[star] = 'o';
            return map;
        }
    }

    /// <summary>Adds a wall of two or three cells in a line.</summary>
    void BuildWall(Dice dice)
    {
        var (cell, direction) = (dice.Pick(Cells.ToArray()), dice.Pick(Sides));
        for (var length = dice.Range(2, 4); length > 0; length--, cell += direction) PutIfFree(cell, '#');
    }

    void PutIfFree(Cell cell, char letter)
    {
        if (this[cell] == default) this[cell] = letter;
    }

    /// <summary>Returns the number of steps to each cell that the caterpillar can reach.</summary>
    public Dictionary<Cell, int> DistancesFrom(Cell start)
    {
        var distances = new Dictionary<Cell, int> { [start] = 0 };
        var queue = new Queue<Cell>([start]);
        while (queue.TryDequeue(out var cell))
            foreach (var side in Sides)
                if (this[cell + side] is default(char) or 'o' && distances.TryAdd(cell + side, distances[cell] + 1)) queue.Enqueue(cell + side);
        return distances;
    }
}
