namespace Whale.TapGames.Snake;

/// <summary>The only fruit on the board. When it is eaten, the next one appears somewhere else.</summary>
public sealed class SnFood : Component
{
    // Area in which fruit appears, in cells from the middle of the board. Parts of it beyond the board's edges stay empty.
    public int minX = -6;
    public int maxX = 6;
    public int minY = -3;
    public int maxY = 3;

    /// <summary>
    /// Cumulative probability of each <see cref="FoodType"/>. By default, 70 % of the fruits are normal, 15 % are golden, 10 % make the
    /// snake faster, and 5 % make it shorter. The last number has to be 1.
    /// </summary>
    public float[] foodProbabilities = [0.7f, 0.85f, 0.95f, 1];

    public SnSnake snake;
    public SnObstacleManager obstacles;

    public FoodType currentType { get; private set; }
    public Cell Cell { get; private set; }

    public void SpawnFood()
    {
        currentType = RandomType();
        Cell = RandomCell();
        Node.LocalPosition2D = new(Cell.X, Cell.Y);
        Node.SetPicture(Props.Apples[(int)currentType]);
        Node.StopTweens();
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.35f).Ease(Ease.OutBack);
    }

    FoodType RandomType()
    {
        var number = Random.Range(0f, 1);
        var type = Array.FindIndex(foodProbabilities, limit => number < limit);
        // The random number can be exactly 1, which is below no limit. Then the type is -1, and a normal fruit appears.
        return (FoodType)Math.Max(0, type);
    }

    /// <summary>
    /// Returns a free cell away from the snake's path, so that the child has to steer to get the fruit. If possible, the cell also has some
    /// distance to the snake's head and to all stones.
    /// </summary>
    Cell RandomCell() =>
        RandomCellWhere(cell => IsApart(cell) && !snake.PassesBy(cell))
        ?? RandomCellWhere(cell => IsFree(cell) && !snake.PassesBy(cell))
        ?? RandomCellWhere(IsFree)
        ?? default;

    /// <summary>Returns a random valid cell, or null if there is none.</summary>
    Cell? RandomCellWhere(Func<Cell, bool> isValid) =>
        SnObstacleManager.RandomCell(Random, min: new(minX, minY), max: new(maxX, maxY), isValid);

    bool IsFree(Cell cell) => snake.IsOnBoard(cell) && !snake.Cells.Contains(cell) && !obstacles.HasObstacleAt(cell);

    /// <summary>Returns whether a cell is free and touches neither the snake's head nor a stone.</summary>
    bool IsApart(Cell cell)
    {
        var isNearHead = IsNear(cell, snake.Cells[0]);
        return !isNearHead && IsFree(cell) && !obstacles.Cells.Exists(stone => IsNear(cell, stone));
    }

    static bool IsNear(Cell cell, Cell other) => cell == other || cell.Touches(other);

    /// <summary>
    /// Returns whether the snake's head is close enough to eat the fruit. The cell beside the fruit is enough, unless the player leads the
    /// snake somewhere else.
    /// </summary>
    public bool IsReached(Cell head)
    {
        if (head == Cell) return true;
        var isBesideFruit = head.Touches(Cell);
        return isBesideFruit && !snake.IsLedAwayFrom(Node);
    }
}
