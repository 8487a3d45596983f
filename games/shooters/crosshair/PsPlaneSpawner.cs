namespace Whale.Shooters.Crosshair;

/// <summary>Creates planes on both sides while it is enabled. The time between two planes gets shorter step by step.</summary>
public sealed class PsPlaneSpawner : Component
{
    /// <summary>Seconds between two increases in difficulty.</summary>
    const float DifficultyInterval = 10;

    /// <summary>Seconds between two planes at the start of a round.</summary>
    public float spawnInterval = 2;

    /// <summary>The time between two planes never gets shorter than this many seconds, unless it starts shorter.</summary>
    public float minSpawnInterval = 1.4f;

    /// <summary>Each increase in difficulty shortens the time between two planes by this many seconds.</summary>
    public float difficultyIncreaseRate = 0.05f;

    /// <summary>
    /// Largest number of planes on the screen at the start of a round. Each increase in difficulty allows one more, up to 1.5 times this
    /// number.
    /// </summary>
    public int maxPlanesOnScreen = 10;

    // Vertical range in which planes appear.
    public float minY = -3.3f;
    public float maxY = 2.6f;

    /// <summary>The kinds of planes. Each is equally likely. <see cref="Planes.Plane"/> creates others.</summary>
    public Template[] availablePlanePrefabs = Planes.All;

    /// <summary>Seconds between two planes.</summary>
    float currentSpawnInterval;

    /// <summary>Largest number of planes on the screen now.</summary>
    int currentMaxPlanes;

    protected override void OnEnable()
    {
        currentSpawnInterval = spawnInterval;
        currentMaxPlanes = maxPlanesOnScreen;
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
        currentMaxPlanes = Math.Min(currentMaxPlanes + 1, maxPlanesOnScreen * 3 / 2);
    }

    IEnumerator<Wait> SpawnPlanes()
    {
        while (true)
        {
            if (World.FindAll<PsPlane>().Count < currentMaxPlanes) SpawnPlane();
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
