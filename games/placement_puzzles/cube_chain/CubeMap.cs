namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// A level as a map of cells: the chain from its first cube, 1, to its head, walls (#), thorns (x) and the star (o).
/// </summary>
public sealed class CubeMap
{
    static readonly string[] Maps =
    [
        """
        .......
        12...o.
        .......
        """,
        """
        ......o
        .......
        123....
        .......
        """,
        """
        ........
        12..#..o
        ....#...
        ........
        """,
        """
        ....x.....
        .12.#..x..
        ....#.....
        ....#...o.
        .x........
        """,
        """
        ...#....o
        ...#.....
        12.#..#..
        ......#..
        """,
        """
        12..x...o
        ....x....
        ..#...#..
        ..#...#..
        .........
        """,
        """
        ...x...x..
        12...x...o
        ...#...#..
        ...#...#..
        ..........
        """,
        """
        o...x....
        ....x....
        .........
        ..x....21
        """,
        """
        12....x.
        ........
        ..x...o.
        ........
        """,
        """
        12.#......
        ...#..#...
        ...x..#.o.
        ......#...
        .x....x...
        """,
        """
        1..#...x...
        2..#.......
        ...#..##..o
        ......x....
        ..x...#....
        """,
        """
        o..#....x..
        ...#..#....
        .x....#..21
        ...#..#....
        ...#....x..
        """,
    ];

    readonly string[] rows;

    CubeMap(string map) => rows = [.. map.Split('\n').Reverse()];

    public static int Count => Maps.Length;

    /// <param name="level">Counted from 1.</param>
    public static CubeMap Of(int level) => new(Maps[level - 1]);

    public int Width => rows[0].Length;
    public int Height => rows.Length;

    public IEnumerable<Cell> Cells =>
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        select new Cell(x, y);

    /// <summary>The chain, its head last.</summary>
    public IEnumerable<Cell> Chain => Cells.Where(cell => char.IsDigit(this[cell])).OrderBy(cell => this[cell]);

    public Cell Star => Cells.First(cell => this[cell] == 'o');

    /// <summary>Beyond its edges there are walls.</summary>
    char this[Cell cell] => cell.X >= 0 && cell.X < Width && cell.Y >= 0 && cell.Y < Height ? rows[cell.Y][cell.X] : '#';

    public bool IsWall(Cell cell) => this[cell] == '#';
    public bool IsThorn(Cell cell) => this[cell] == 'x';
}
