namespace Whale.TapGames.TapBird;

/// <summary>
/// Creates one object after another ahead of the bird, as children of this node. The game has one spawner for pencils and one for stars.
/// </summary>
public sealed class ObjectSpawner : Component
{
    /// <summary>Seconds between two objects, not objects per second.</summary>
    public float spawnRate;

    /// <summary>Lowest vertical position at which the centre of a new object can be.</summary>
    public float min;

    /// <summary>Highest vertical position at which the centre of a new object can be.</summary>
    public float max;

    /// <summary>Distance ahead of the bird at which objects appear. Below 17, a wide window shows them appear.</summary>
    public float spawnXPosition = 18;

    public GameControl game;
    public Template prefab;

    float timeSinceLastSpawned;

    /// <summary>Removes all objects. In the next round the first object appears immediately.</summary>
    public void Clear()
    {
        timeSinceLastSpawned = spawnRate;
        foreach (var node in Node.Children) node.Destroy();
    }

    protected override void OnUpdate()
    {
        if (!game.gameStarted) return;
        timeSinceLastSpawned += Time.Delta;
        if (timeSinceLastSpawned < spawnRate) return;

        timeSinceLastSpawned -= spawnRate;
        var x = game.bird.Node.Position2D.X + spawnXPosition;
        var node = prefab.Instantiate(Node, new(x, Random.Range(min, max), 0));
        node.OnLeaveView(node.Destroy);
    }
}
