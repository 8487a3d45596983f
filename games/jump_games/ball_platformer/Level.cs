namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// A level, read from its map in <see cref="qmptContents"/>. Each character of the map stands for a cell that is one unit wide and tall.
/// </summary>
public sealed class Level(string map)
{
    public const char Soil = '#', Start = 'o', Door = 'D', DoorButton = 'b', Gate = '|', GateButton = 'g', Lift = '=';
    public const char Blade = 'x', Swing = 'X', Sphere = 'i';
    public const char Pad = '^', Climb = 'H', Speed = 'v', Jump = 'j', Shrink = 's', Grow = 'G';

    /// <summary>Minimum height of a level in rows, and rows added above and below.</summary>
    const int MinHeight = 10, RowsAbove = 3, RowsBelow = 2;

    readonly string[] rows = [.. Enumerable.Repeat(map.Split('\n')[^1], RowsBelow), .. map.Split('\n').Reverse()];

    /// <summary>Joins sections side by side. The ground of each section begins at the height at which the previous one ends.</summary>
    public static string Join(params ReadOnlySpan<string> sections)
    {
        var columns = new List<(string Cells, int Bottom)>();
        var ground = 0;
        foreach (var section in sections)
        {
            var rows = section.Split('\n').Reverse().ToArray();
            var sectionColumns = Enumerable.Range(0, rows[0].Length).Select(x => string.Concat(rows.Select(row => row[x]))).ToArray();
            var bottom = ground - Ground(sectionColumns[0]);
            columns.AddRange(sectionColumns.Select(column => (column, bottom)));
            ground = bottom + Ground(sectionColumns[^1]);
        }
        var (lowest, highest) = (columns.Min(column => column.Bottom), columns.Max(column => column.Bottom + column.Cells.Length));
        return string.Join('\n', Enumerable.Range(lowest, highest - lowest).Reverse().Select(y => string.Concat(columns.Select(column => At(column, y)))));

        static int Ground(string column) => column.TakeWhile(letter => letter == Soil).Count();
        static char At((string Cells, int Bottom) column, int y) => column.Cells.ElementAtOrDefault(Math.Max(0, y - column.Bottom)) is > '\0' and var letter ? letter : '.';
    }

    public int Width => rows.Max(row => row.Length);
    public int Height => Math.Max(MinHeight, rows.Length + RowsAbove);

    /// <summary>The character at a cell of the map, or '.' outside of the map. (0, 0) is at the bottom left.</summary>
    public char this[int x, int y] => y >= 0 && y < rows.Length && x >= 0 && x < rows[y].Length ? rows[y][x] : '.';

    public IEnumerable<Cell> Find(char symbol) =>
        from y in Enumerable.Range(0, Height) from x in Enumerable.Range(0, Width) where this[x, y] == symbol select new Cell(x, y);

    /// <summary>Returns the centre of a cell. The middle of the level is at the origin of the world.</summary>
    public Vector2 PositionOf(Cell cell) => new(cell.X + 0.5f - Width / 2f, cell.Y + 0.5f - Height / 2f);

    /// <summary>
    /// Returns one area for each horizontal run of cells with this symbol, so that a ball doesn't catch on seams between cells.
    /// </summary>
    public IEnumerable<(Vector2 Middle, Vector2 Size)> Runs(char symbol)
    {
        foreach (var start in Find(symbol).Where(cell => this[cell.X - 1, cell.Y] != symbol))
        {
            var length = 1;
            while (this[start.X + length, start.Y] == symbol) length++;
            yield return (PositionOf(start) + new Vector2((length - 1) / 2f, 0), new(length, 1));
        }
    }

    public IEnumerable<(Vector2 Middle, int Width)> Gaps()
    {
        foreach (var edge in Find(Soil).Where(cell => cell.Y == 0 && cell.X + 1 < Width && this[cell.X + 1, 0] != Soil))
        {
            var depth = Enumerable.Range(0, Height).TakeWhile(y => this[edge.X, y] == Soil).Count();
            var width = Enumerable.Range(edge.X + 1, Width).TakeWhile(x => this[x, 0] != Soil).Count();
            yield return (PositionOf(new(edge.X, depth)) + new Vector2(width + 1, -1) / 2, width);
        }
    }

    /// <summary>Returns the number of empty cells between an object and the next one to its right.</summary>
    public int FreeBeside(Vector2 center, Vector2 size)
    {
        var (x, y) = ((int)(center.X + (Width + size.X) / 2), (int)(center.Y + Height / 2f));
        return Enumerable.Range(x, Width).TakeWhile(column => column < Width && this[column, y] == '.').Count();
    }
}
