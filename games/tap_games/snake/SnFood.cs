namespace Whale.TapGames.Snake;

/// <summary>The only fruit on the board. When it is eaten, the next one appears somewhere else.</summary>
public sealed class SnFood : Component
{
    /// <summary>Greatest distance of the fruit from the middle of the board, in cells.</summary>
    const int maxX = 6, maxY = 3;

    /// <summary>Cumulative probability of each <see cref="FoodType"/>.</summary>
    static readonly float[] foodProbabilities = [0.7f, 0.85f, 0.95f, 1];

    public SnSnake snake;
    public SnObstacleManager obstacles;

    public FoodType currentType { get; private set; }
    public Cell Cell { get; private set; }

    public void SpawnFood()
    {
        var drawn = Random.Range(0f, 1);
        currentType = (FoodType)Math.Max(0, Array.FindIndex(foodProbabilities, limit => drawn < limit));
        Cell = Draw(cell => IsApart(cell) && !snake.PassesBy(cell)) ?? Draw(cell => IsFree(cell) && !snake.PassesBy(cell)) ?? Draw(IsFree) ?? default;
        Node.LocalPosition2D = new(Cell.X, Cell.Y);
        Node.SetPicture(Props.Apples[(int)currentType]);
        Node.StopTweens();
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.35f).Ease(Ease.OutBack);
    }

    Cell? Draw(Func<Cell, bool> isValid) => SnObstacleManager.Draw(Random, maxX, maxY, isValid);

    bool IsFree(Cell cell) => !snake.Cells.Contains(cell) && !obstacles.HasObstacleAt(cell);

    bool IsApart(Cell cell) => !IsNear(cell, snake.Cells[0]) && IsFree(cell) && !obstacles.Cells.Exists(stone => IsNear(cell, stone));

    /// <summary>Returns whether the snake's head is close enough to eat the fruit.</summary>
    public bool IsReached(Cell head) => Cell == head || Cell.Touches(head) && snake.Wants(Node);

    static bool IsNear(Cell cell, Cell other) => cell == other || cell.Touches(other);
}
