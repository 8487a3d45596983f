namespace Whale.Shooters.PlanetDefence;

/// <summary>Creates enemy ships on all sides. At first all ships are red. The other kinds gradually become more frequent.</summary>
public sealed class bwxxEnemySpawner : Component
{
    /// <summary>
    /// Ships appear only at these parts of the window's edges, because buttons would hide the ships elsewhere. Coordinates go from -1 (left
    /// or bottom) to 1 (right or top).
    /// </summary>
    static readonly (Vector2 From, Vector2 To)[] OpenEdges =
        [(new(-1, -0.35f), new(-1, 0.65f)), (new(-0.25f, 1), new(0.25f, 1)), (new(1, -0.4f), new(1, 0.65f)), (new(-0.4f, -1), new(0.6f, -1))];

    const float ShipRadius = 1.7f;

    public float timeBetweenEnemySpawn = 2.2f;

    float redSpawnRate, yellowSpawnRate, blueSpawnRate;

    /// <summary>The window with a margin, so that ships appear just outside the window.</summary>
    Rect spawnBoundry => VisibleArea.Window(World).Grown(ShipRadius);

    public void ResetSpawner()
    {
        (redSpawnRate, yellowSpawnRate, blueSpawnRate) = (5, 0, 0);
        CancelCalls();
        SpawnEnemy();
        Every(timeBetweenEnemySpawn, SpawnEnemy);
    }

    void SpawnEnemy()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true }) return;
        Templates.Enemies[(int)PickType()].Instantiate(Node, new Vector3(PickPosition(), 0));
        redSpawnRate += 0.05f;
        yellowSpawnRate += 0.03f;
        blueSpawnRate += 0.03f;
    }

    bwxxEnemyType PickType()
    {
        var number = Random.Range(0, redSpawnRate + yellowSpawnRate + blueSpawnRate);
        if (number <= redSpawnRate) return bwxxEnemyType.Red;
        return number <= redSpawnRate + yellowSpawnRate ? bwxxEnemyType.Yellow : bwxxEnemyType.Blue;
    }

    Vector2 PickPosition()
    {
        var room = spawnBoundry;
        var (from, to) = Random.Pick(OpenEdges);
        return room.Center + room.Size / 2 * Vector2.Lerp(from, to, Random.Range(0, 1f));
    }
}
