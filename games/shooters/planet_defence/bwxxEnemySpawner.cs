namespace Whale.Shooters.PlanetDefence;

/// <summary>Creates enemy ships on all sides. At first all ships are red. The other kinds gradually become more frequent.</summary>
public sealed class bwxxEnemySpawner : Component
{
    /// <summary>Distance between the edge of the window and the centre of a new ship.</summary>
    const float ShipRadius = 1.7f;

    /// <summary>
    /// Ships appear only at these parts of the window's edges, because buttons would hide the ships elsewhere. Coordinates go from -1 (left
    /// or bottom) to 1 (right or top).
    /// </summary>
    static readonly (Vector2 From, Vector2 To)[] OpenEdges =
    [
        (new(-1, -0.35f), new(-1, 0.65f)),
        (new(-0.25f, 1), new(0.25f, 1)),
        (new(1, -0.4f), new(1, 0.65f)),
        (new(-0.4f, -1), new(0.6f, -1)),
    ];

    /// <summary>Seconds between two ships.</summary>
    public float timeBetweenEnemySpawn = 2.2f;

    /// <summary>Speed at which the shields rotate around yellow ships, in degrees per second.</summary>
    public float rotateSpeed = 50;

    // The kinds of ships. Templates.Enemy creates a stronger or weaker one.
    public Template redEnemyPrefab = Templates.Enemies[(int)bwxxEnemyType.Red];
    public Template yellowEnemyPrefab = Templates.Enemies[(int)bwxxEnemyType.Yellow];
    public Template blueEnemyPrefab = Templates.Enemies[(int)bwxxEnemyType.Blue];

    // How often each kind appears, in relation to the other kinds.
    float redSpawnRate;
    float yellowSpawnRate;
    float blueSpawnRate;

    /// <summary>The window with a margin, so that ships appear just outside the window.</summary>
    Rect spawnBoundry => VisibleArea.Window(World).Grown(ShipRadius);

    public void ResetSpawner()
    {
        redSpawnRate = 5;
        yellowSpawnRate = 0;
        blueSpawnRate = 0;
        CancelCalls();
        SpawnEnemy();
        Every(timeBetweenEnemySpawn, SpawnEnemy);
    }

    void SpawnEnemy()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true }) return;
        RandomPrefab().Instantiate(Node, new Vector3(RandomPosition(), 0));
        // Red grows fastest, but starts at 5 and the other kinds at 0. So the other kinds still become more frequent.
        redSpawnRate += 0.05f;
        yellowSpawnRate += 0.03f;
        blueSpawnRate += 0.03f;
    }

    Template RandomPrefab()
    {
        var number = Random.Range(0, redSpawnRate + yellowSpawnRate + blueSpawnRate);
        if (number <= redSpawnRate) return redEnemyPrefab;
        if (number <= redSpawnRate + yellowSpawnRate) return yellowEnemyPrefab;
        return blueEnemyPrefab;
    }

    Vector2 RandomPosition()
    {
        var (from, to) = Random.Pick(OpenEdges);
        var edgePosition = Vector2.Lerp(from, to, Random.Range(0, 1f));
        var boundary = spawnBoundry;
        return boundary.Center + boundary.Size / 2 * edgePosition;
    }
}
