namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The map of a level, read from a text in <see cref="qmptContents"/>. Each character stands for a cell that is one unit wide and tall.
/// </summary>
public sealed class LevelMap(string map)
{
    public const char Free = '.';
    public const char Soil = '#';
    public const char Start = 'o';

    /// <summary>The end of the level.</summary>
    public const char Door = 'D';

    public const char DoorButton = 'b';

    /// <summary>A barrier on the way to the door.</summary>
    public const char Gate = '|';

    public const char GateButton = 'g';
    public const char Lift = '=';

    public const char Spikes = 'x';

    /// <summary>A saw that moves up and down.</summary>
    public const char Saw = 'X';

    /// <summary>A bomb on a post.</summary>
    public const char Bomb = 'i';

    public const char Spring = '^';

    /// <summary>A vine on which the ball can climb.</summary>
    public const char Vine = 'H';

    // Power-ups.
    public const char Speed = 'v';
    public const char Jump = 'j';
    public const char Shrink = 's';
    public const char Grow = 'G';

    /// <summary>Minimum height of a level in rows.</summary>
    const int MinHeight = 10;

    /// <summary>Number of free rows above the map.</summary>
    const int RowsAbove = 3;

    /// <summary>The lowest row of the map is repeated this many times below the map.</summary>
    const int RowsBelow = 2;

    /// <summary>The rows of the level, from bottom to top.</summary>
    readonly string[] rows = [.. Enumerable.Repeat(map.Split('\n')[^1], RowsBelow), .. map.Split('\n').Reverse()];

    public int Width => rows.Max(row => row.Length);
    public int Height => Math.Max(MinHeight, rows.Length + RowsAbove);

    /// <summary>The character at a cell of the map, or <see cref="Free"/> outside of the map. (0, 0) is at the bottom left.</summary>
    public char this[int x, int y]
    {
        get
        {
            var isInMap = y >= 0 && y < rows.Length && x >= 0 && x < rows[y].Length;
            return isInMap ? rows[y][x] : Free;
        }
    }

    // ---- Building a map from sections ----

    /// <summary>Joins sections side by side. The ground of each section begins at the height at which the previous one ends.</summary>
    public static string Join(params ReadOnlySpan<string> sections)
    {
        var columns = new List<Column>();
        var groundY = 0;
        foreach (var section in sections)
        {
            var cellsOfColumns = ColumnsOf(section);
            // Moves the section up or down, so that the ground of its first column is at the height of the ground before it.
            var bottom = groundY - SoilHeight(cellsOfColumns[0]);
            foreach (var cells in cellsOfColumns) columns.Add(new(cells, bottom));
            groundY = bottom + SoilHeight(cellsOfColumns[^1]);
        }

        var lowest = columns.Min(column => column.Bottom);
        var highest = columns.Max(column => column.Bottom + column.Cells.Length);
        var rows = Enumerable.Range(lowest, highest - lowest).Reverse().Select(RowAt);
        return string.Join('\n', rows);

        string RowAt(int y) => string.Concat(columns.Select(column => column.CellAt(y)));
    }

    /// <summary>Returns the cells of each column of a section, from bottom to top.</summary>
    static string[] ColumnsOf(string section)
    {
        var rows = section.Split('\n').Reverse().ToArray();
        var columns = new string[rows[0].Length];
        for (var x = 0; x < columns.Length; x++) columns[x] = string.Concat(rows.Select(row => row[x]));
        return columns;
    }

    static int SoilHeight(string column) => column.TakeWhile(cell => cell == Soil).Count();

    // ---- Reading the map ----

    /// <summary>Returns all cells with this symbol, row by row from the bottom.</summary>
    public IEnumerable<Cell> Find(char symbol) =>
        from y in Enumerable.Range(0, Height)
        from x in Enumerable.Range(0, Width)
        where this[x, y] == symbol
        select new Cell(x, y);

    /// <summary>Returns the centre of a cell. The middle of the level is at the origin of the world.</summary>
    public Vector2 PositionOf(Cell cell) => new(cell.X + 0.5f - Width / 2f, cell.Y + 0.5f - Height / 2f);

    /// <summary>
    /// Returns one area for each horizontal run of cells with this symbol, so that a ball doesn't catch on seams between cells.
    /// </summary>
    public IEnumerable<(Vector2 Middle, Vector2 Size)> HorizontalRuns(char symbol)
    {
        foreach (var cell in Find(symbol))
        {
            var isStart = this[cell.X - 1, cell.Y] != symbol;
            if (!isStart) continue;
            var length = 1;
            while (this[cell.X + length, cell.Y] == symbol) length++;
            var startToMiddle = new Vector2((length - 1) / 2f, 0);
            yield return (PositionOf(cell) + startToMiddle, new(length, 1));
        }
    }

    /// <summary>Returns the gaps in the ground. The middle of each gap is at the height of the ground to its left.</summary>
    public IEnumerable<(Vector2 Middle, int Width)> Gaps()
    {
        for (var edgeX = 0; edgeX + 1 < Width; edgeX++)
        {
            var isLeftOfGap = this[edgeX, 0] == Soil && this[edgeX + 1, 0] != Soil;
            if (!isLeftOfGap) continue;
            var soilHeight = 0;
            while (this[edgeX, soilHeight] == Soil) soilHeight++;
            var width = 0;
            while (edgeX + 1 + width < Width && this[edgeX + 1 + width, 0] != Soil) width++;

            // The upper right corner of the ground is the upper left corner of the gap.
            var highestSoil = PositionOf(new(edgeX, soilHeight - 1));
            var gapCorner = highestSoil + new Vector2(0.5f, 0.5f);
            yield return (gapCorner + new Vector2(width / 2f, 0), width);
        }
    }

    /// <summary>Returns the number of empty cells between an object and the next one to its right.</summary>
    public int FreeBeside(Vector2 center, Vector2 size)
    {
        // Positions are measured from the middle of the level, and cells from its bottom left corner.
        var centerOnMap = center + new Vector2(Width, Height) / 2;
        var firstX = (int)(centerOnMap.X + size.X / 2);
        var y = (int)centerOnMap.Y;
        var count = 0;
        while (firstX + count < Width && this[firstX + count, y] == Free) count++;
        return count;
    }

    /// <param name="Cells">The cells from bottom to top.</param>
    /// <param name="Bottom">Vertical position of the lowest cell.</param>
    readonly record struct Column(string Cells, int Bottom)
    {
        /// <summary>Returns the cell at a height. Above the column, all cells are free. Below, the lowest cell is repeated.</summary>
        public char CellAt(int y)
        {
            var index = Math.Max(0, y - Bottom);
            return index < Cells.Length ? Cells[index] : Free;
        }
    }
}
