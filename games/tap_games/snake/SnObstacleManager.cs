namespace Whale.TapGames.Snake;

/// <summary>Lays stones on the board, two more in each level.</summary>
public sealed class SnObstacleManager : Component
{
    const int StonesPerLevel = 2;
    const int spawnRangeX = 6, spawnRangeY = 3;

    public Template obstacle;

    public List<Cell> Cells { get; } = [];

    /// <summary>Places the stones of a level. The row in which the snake starts stays free.</summary>
    public void GenerateObstacles(int level)
    {
        foreach (var stone in Node.Children) stone.Destroy();
        Cells.Clear();
        for (var i = 0; i < StonesPerLevel * level; i++)
        {
            Lay(Draw(Random, spawnRangeX, spawnRangeY, cell => cell.Y != 0 && !Cells.Exists(other => other == cell || other.Touches(cell)))!.Value);
        }
    }

    public void Lay(Cell cell)
    {
        Cells.Add(cell);
        obstacle.Instantiate(Node, new(cell.X, cell.Y, 0)).PunchScale();
    }

    public bool HasObstacleAt(Cell cell) => Cells.Contains(cell);

    /// <summary>Returns a random valid cell around the middle, or null if there is none.</summary>
    public static Cell? Draw(Dice dice, int rangeX, int rangeY, Func<Cell, bool> isValid)
    {
        var cells = from x in Enumerable.Range(-rangeX, rangeX * 2 + 1) from y in Enumerable.Range(-rangeY, rangeY * 2 + 1) select new Cell(x, y);
        Cell[] valid = [.. cells.Where(isValid)];
        return valid.Length > 0 ? dice.Pick(valid) : null;
    }
}
