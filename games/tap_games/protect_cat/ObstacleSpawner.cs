namespace Whale.TapGames.ProtectCat;

/// <summary>Drops fruit from the tree, faster and more often over time. The fruits are children of this node.</summary>
public sealed class ObstacleSpawner : Component
{
    /// <summary>Seconds until fruit falls in the whole <see cref="xRange"/>. At first, it falls only in the middle.</summary>
    const float WideningSeconds = 8;

    /// <summary>Longest time between two fruits, in seconds.</summary>
    public float baseSpawnInterval = 2.4f;

    /// <summary>Shortest time between two fruits, in seconds.</summary>
    public float minSpawnInterval = 1.6f;

    /// <summary>Greatest distance from the middle at which fruit falls.</summary>
    public float xRange = 5;

    /// <summary>Fixed part of the fall speed, in units per second. The difficulty adds 1 at first, and more over time.</summary>
    public float baseSpeed = 0.6f;

    /// <summary>While this many fruits are on the screen, no other one falls.</summary>
    public int maxActiveObstacles = 8;

    public xiaomaokongzhiqi game;
    public Template[] templates = [];

    /// <summary>Seconds since the last fruit fell. Time with too many fruits on the screen doesn't count.</summary>
    float timer;

    public void ClearAllObstacles()
    {
        timer = 0;
        foreach (var fruit in Node.Children) fruit.Destroy();
    }

    /// <summary>Creates the first fruit. It hangs below the leaves until <c>IsEnabled</c> is set to true.</summary>
    public Fruit HangFirst(float x)
    {
        var fruit = SpawnFruit(new(x, -1.1f));
        fruit.IsEnabled = false;
        return fruit;
    }

    protected override void OnUpdate()
    {
        if (!game.IsFruitFalling || Node.Children.Count >= maxActiveObstacles) return;
        timer += Time.Delta;
        var spawnInterval = MathF.Max(baseSpawnInterval / game.GetDifficulty(), minSpawnInterval);
        if (timer < spawnInterval) return;

        timer = 0;
        var currentRange = xRange * MathF.Min(1, game.gameTime / WideningSeconds);
        SpawnFruit(new(Random.Range(-currentRange, currentRange), 0));
    }

    Fruit SpawnFruit(Vector2 position)
    {
        var fruit = Random.Pick(templates).Instantiate(Node, new(position, 0)).Get<Fruit>()!;
        fruit.speed = baseSpeed + game.GetDifficulty();
        return fruit;
    }
}
