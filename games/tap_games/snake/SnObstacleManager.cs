namespace Whale.TapGames.Snake;

/// <summary>Lays stones on the board, two more in each level.</summary>
public sealed class SnObstacleManager : Component
{
    const int StonesPerLevel = 2;

    // Greatest distance of a stone from the middle of the board, in cells.
    const int spawnRangeX = 6;
    const int spawnRangeY = 3;

    public Template obstacle;

    /// <summary>Cells of all stones.</summary>
    public List<Cell> Cells { get; } = [];

    /// <summary>Places the stones of a level. The row in which the snake starts stays free.</summary>
    public void GenerateObstacles(int level)
    {
        foreach (var stone in Node.Children) stone.Destroy();
        Cells.Clear();
        var stoneCount = StonesPerLevel * level;
        for (var i = 0; i < stoneCount; i++)
        {
            // There is always such a cell, because it would take ten stones to touch all cells. Even in the fifth and last level, at most
            // nine stones lie there before the last one.
            var cell = RandomCell(Random, spawnRangeX, spawnRangeY, CanLay)!.Value;
            Lay(cell);
        }
    }

    /// <summary>Returns whether a cell lies neither in the snake's first row nor on or next to another stone.</summary>
    bool CanLay(Cell cell) => cell.Y != 0 && !Cells.Exists(stone => stone == cell || stone.Touches(cell));

    public void Lay(Cell cell)
    {
        Cells.Add(cell);
        obstacle.Instantiate(Node, new(cell.X, cell.Y, 0)).PunchScale();
    }

    public bool HasObstacleAt(Cell cell) => Cells.Contains(cell);

    /// <summary>Returns a random valid cell around the middle of the board, or null if there is none.</summary>
    /// <param name="rangeX">Greatest horizontal distance from the middle, in cells.</param>
    /// <param name="rangeY">Greatest vertical distance from the middle, in cells.</param>
    public static Cell? RandomCell(Dice dice, int rangeX, int rangeY, Func<Cell, bool> isValid)
    {
        var cells =
            from x in Enumerable.Range(-rangeX, rangeX * 2 + 1)
            from y in Enumerable.Range(-rangeY, rangeY * 2 + 1)
            select new Cell(x, y);
        Cell[] validCells = [.. cells.Where(isValid)];
        return validCells.Length > 0 ? dice.Pick(validCells) : null;
    }
}
