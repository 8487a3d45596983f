namespace Whale.TapGames.TapBird;

/// <summary>Places one thing after another before the bird. All of them lie below its node.</summary>
public sealed class ObstaclePool : Component
{
    /// <summary>From the bird to a place beyond the edge of the screen.</summary>
    const float spawnXPosition = 18;

    public GameControl game;
    public Template prefab;

    /// <summary>Seconds from one to the next.</summary>
    public float spawnRate;

    /// <summary>How high their middle lies.</summary>
    public float min, max;

    float timeSinceLastSpawned;

    /// <summary>The first one comes at once.</summary>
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
        var node = prefab.Instantiate(Node, new(game.bird.Node.Position2D.X + spawnXPosition, Random.Range(min, max), 0));
        node.OnLeaveView(node.Destroy);
    }
}
