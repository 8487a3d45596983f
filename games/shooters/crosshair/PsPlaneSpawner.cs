namespace Whale.Shooters.Crosshair;

/// <summary>Creates planes on both sides while it is enabled. The time between two planes gets shorter step by step.</summary>
public sealed class PsPlaneSpawner : Component
{
    /// <summary>Seconds between two increases in difficulty.</summary>
    const float DifficultyInterval = 10;

    // At most this many planes are on the screen, at the start of a round and late in the round.
    const int InitialMaxPlanes = 10;
    const int FinalMaxPlanes = 15;

    /// <summary>Seconds between two planes at the start of a round.</summary>
    public float spawnInterval = 2;

    /// <summary>The time between two planes never gets shorter than this many seconds, unless it starts shorter.</summary>
    public float minSpawnInterval = 1.4f;

    /// <summary>Each increase in difficulty shortens the time between two planes by this many seconds.</summary>
    public float difficultyIncreaseRate = 0.05f;

    // Vertical range in which planes appear.
    public float minY = -3.3f;
    public float maxY = 2.6f;

    /// <summary>The kinds of planes. Each is equally likely. <see cref="Planes.Plane"/> creates others.</summary>
    public Template[] availablePlanePrefabs = Planes.All;

    /// <summary>Seconds between two planes.</summary>
    float currentSpawnInterval;

    int maxPlanesOnScreen;

    protected override void OnEnable()
    {
        currentSpawnInterval = spawnInterval;
        maxPlanesOnScreen = InitialMaxPlanes;
        Every(DifficultyInterval, IncreaseDifficulty);
        Run(SpawnPlanes());
    }

    protected override void OnDisable()
    {
        CancelCalls();
        StopCoroutines();
    }

    void IncreaseDifficulty()
    {
        if (currentSpawnInterval > minSpawnInterval)
        {
            currentSpawnInterval = MathF.Max(minSpawnInterval, currentSpawnInterval - difficultyIncreaseRate);
        }
        maxPlanesOnScreen = Math.Min(FinalMaxPlanes, maxPlanesOnScreen + 1);
    }

    IEnumerator<Wait> SpawnPlanes()
    {
        while (true)
        {
            if (World.FindAll<PsPlane>().Count < maxPlanesOnScreen) SpawnPlane();
            yield return Wait.Seconds(currentSpawnInterval);
        }
    }

    void SpawnPlane()
    {
        var isFromLeft = Random.Chance(0.5f);
        var side = isFromLeft ? -1 : 1;
        var screenEdgeX = World.Viewport.ScreenToWorld(Screen.Size).X;
        var x = (screenEdgeX + 1) * side; // just outside the screen
        var y = Random.Range(minY, maxY);
        var plane = Random.Pick(availablePlanePrefabs).Instantiate(Node, new(x, y, 0));
        plane.Get<PsPlane>()!.moveLeftToRight = isFromLeft;
    }
}
