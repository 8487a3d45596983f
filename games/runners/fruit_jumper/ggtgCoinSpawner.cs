namespace Whale.Runners.FruitJumper;

/// <summary>Adds a coin from time to time.</summary>
public sealed class ggtgCoinSpawner : Component
{
    const int maxActiveCoins = 5;

    /// <summary>Seconds between two coins. <see cref="ggtgGameManager"/> calls <see cref="Spawn"/> this often.</summary>
    public float spawnInterval = 8;

    /// <summary>New coins appear here, at the left edge, and drift to the right. Only a double jump reaches them.</summary>
    public Vector3 coinSpawnPoint = new(-11.5f, 2.6f, 0);

    public Template coin;
    public ggtgGameManager game;

    public void Spawn()
    {
        if (Node.Children.Count >= maxActiveCoins) return;
        var newCoin = coin.Instantiate(Node, coinSpawnPoint).Get<ggtgCoin>()!;
        newCoin.game = game;
    }

    public void Clear()
    {
        foreach (var node in Node.Children) node.Destroy();
    }
}
