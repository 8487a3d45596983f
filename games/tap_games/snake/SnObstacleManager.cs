namespace Whale.TapGames.Snake;

/// <summary>Lays stones on the board, two more in each level.</summary>
public sealed class SnObstacleManager : Component
{
    const int StonesPerLevel = 2;

    // Greatest distance of a stone from the middle of the board, in cells. No stone lies beyond the board's edges.
    public int spawnRangeX = 6;
    public int spawnRangeY = 3;

    /// <summary>
    /// Size of the area without stones in the middle of the board. 1 is only the middle cell, and 2 includes the eight cells around it. At
    /// 8, there are no stones at all.
    /// </summary>
    public int centerSafeZone = 1;

    public Template obstacle;
    public SnSnake snake;

    /// <summary>Cells of all stones.</summary>
    public List<Cell> Cells { get; } = [];

    /// <summary>Places the stones of a level, as far as there is room. The snake's first row and its first column stay free.</summary>
    public void GenerateObstacles(int level)
    {
        foreach (var stone in Node.Children) stone.Destroy();
        Cells.Clear();
        var stoneCount = StonesPerLevel * level;
        var upperRight = new Cell(spawnRangeX, spawnRangeY);
        var lowerLeft = new Cell(-spawnRangeX, -spawnRangeY);
        for (var i = 0; i < stoneCount; i++)
        {
            var cell = RandomCell(Random, lowerLeft, upperRight, CanLay);
            if (cell == null) return;
            Lay(cell.Value);
        }
    }

    /// <summary>Returns whether a stone in this cell would neither touch another stone nor block the snake's start.</summary>
    bool CanLay(Cell cell)
    {
        // The player may still hold an arrow key that led the snake to the last fruit of the previous level.
        var isOnFirstPath = cell.X == 0 || cell.Y == 0;
        var isInSafeZone = Math.Abs(cell.X) < centerSafeZone && Math.Abs(cell.Y) < centerSafeZone;
        if (isOnFirstPath || isInSafeZone || !snake.IsOnBoard(cell)) return false;
        return !Cells.Exists(stone => stone == cell || stone.Touches(cell));
    }

    public void Lay(Cell cell)
    {
        Cells.Add(cell);
        obstacle.Instantiate(Node, new(cell.X, cell.Y, 0)).PunchScale();
    }

    public bool HasObstacleAt(Cell cell) => Cells.Contains(cell);

    /// <summary>Returns a random valid cell of an area, or null if there is none.</summary>
    /// <param name="min">Lower left cell of the area.</param>
    /// <param name="max">Upper right cell of the area.</param>
    public static Cell? RandomCell(Dice dice, Cell min, Cell max, Func<Cell, bool> isValid)
    {
        var size = max - min + new Cell(1, 1);
        var cells =
            from x in Enumerable.Range(min.X, size.X)
            from y in Enumerable.Range(min.Y, size.Y)
            select new Cell(x, y);
        Cell[] validCells = [.. cells.Where(isValid)];
        return validCells.Length > 0 ? dice.Pick(validCells) : null;
    }
}
