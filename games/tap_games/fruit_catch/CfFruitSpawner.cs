namespace Whale.TapGames.FruitCatch;

/// <summary>Lets fruit and bombs fall while it is switched on. All of them lie below its node.</summary>
public sealed class CfFruitSpawner : Component
{
    const int maxActiveFruits = 20;

    /// <summary>Above the middle of the screen.</summary>
    const float spawnHeight = 6;

    /// <summary>Seconds from one to the next.</summary>
    public float minSpawnInterval = 0.5f, maxSpawnInterval = 2;

    /// <summary>Units a second.</summary>
    public float minFallSpeed = 2, maxFallSpeed = 5;

    public Template[] fruits = [];
    public Template bomb;
    public float bombSpawnChance = 0.2f;
    public float spawnWidth = 8;

    protected override void OnCreate() => IsEnabled = false;

    protected override void OnEnable() => Wait();

    protected override void OnDisable()
    {
        CancelAll();
        foreach (var item in Node.Children) item.Destroy();
    }

    void Wait() => After(Random.Range(minSpawnInterval, maxSpawnInterval), SpawnItem);

    void SpawnItem()
    {
        Wait();
        if (Node.Children.Count >= maxActiveFruits) return;
        var template = Random.Chance(bombSpawnChance) ? bomb : Random.Pick(fruits);
        var item = template.Make(Node, new(Random.Range(-spawnWidth / 2, spawnWidth / 2), spawnHeight, 0));
        item.Get<CfFruit>()!.fallSpeed = Random.Range(minFallSpeed, maxFallSpeed);
    }
}
