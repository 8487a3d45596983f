namespace Whale.Shooters.PlanetDefence;

/// <summary>Sends ships from all sides, at first only red ones, and with each ship more of the others.</summary>
public sealed class bwxxEnemySpawner : Component
{
    /// <summary>How much of an edge ships come from. Its ends lie behind the buttons.</summary>
    const float OpenShare = 0.65f;

    const float ShipRadius = 1.7f;

    public float timeBetweenEnemySpawn = 2.5f;

    float redSpawnRate, yellowSpawnRate, blueSpawnRate;

    /// <summary>Ships come from its edges, just beyond the window.</summary>
    Rect spawnBoundry => Sight.Window(World).Grown(ShipRadius);

    public void ResetSpawner()
    {
        (redSpawnRate, yellowSpawnRate, blueSpawnRate) = (5, 0, 0);
        CancelAll();
        Every(timeBetweenEnemySpawn, SpawnEnemy, first: 0);
    }

    void SpawnEnemy()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true }) return;
        Things.Enemies[(int)DrawType()].Make(Node, new Vector3(DrawPlace(), 0));
        redSpawnRate += 0.05f;
        yellowSpawnRate += 0.03f;
        blueSpawnRate += 0.03f;
    }

    bwxxEnemyType DrawType()
    {
        var drawn = Random.Range(0, redSpawnRate + yellowSpawnRate + blueSpawnRate);
        if (drawn <= redSpawnRate) return bwxxEnemyType.Red;
        return drawn <= redSpawnRate + yellowSpawnRate ? bwxxEnemyType.Yellow : bwxxEnemyType.Blue;
    }

    Vector2 DrawPlace()
    {
        var room = spawnBoundry;
        var along = Random.Range(-OpenShare, OpenShare);
        return room.Middle + room.Size / 2 * Random.Range(0, 4) switch
        {
            0 => new Vector2(-1, along),
            1 => new Vector2(along, 1),
            2 => new Vector2(1, along),
            _ => new Vector2(along, -1),
        };
    }
}
