namespace Whale.Runners.FruitJumper;

/// <summary>Lets a coin come now and then.</summary>
public sealed class ggtgCoinSpawner : Component
{
    const int maxActiveCoins = 5;
    const float initialWait = 1;

    /// <summary>So high that only the second jump reaches it.</summary>
    static readonly Vector3 coinSpawnPoint = new(-11.5f, 2.6f, 0);

    /// <summary>Seconds from one to the next.</summary>
    public float spawnInterval = 8;

    public Template coin;
    public ggtgGameManager game;

    public void StartSpawning() => Every(spawnInterval, Spawn, first: initialWait);

    public void StopSpawning() => CancelAll();

    public void ClearCoins()
    {
        StopSpawning();
        foreach (var one in Node.Children) one.Destroy();
    }

    void Spawn()
    {
        if (Node.Children.Count < maxActiveCoins) coin.Make(Node, coinSpawnPoint).Get<ggtgCoin>()!.game = game;
    }
}
