namespace Whale.Shooters.Crosshair;

/// <summary>Creates planes on both sides while it is enabled. The time between two planes gets shorter step by step.</summary>
public sealed class PsPlaneSpawner : Component
{
    const float StepSeconds = 10;
    const int FirstMost = 10, LastMost = 15;

    /// <summary>Seconds between two planes at the start of a round.</summary>
    const float spawnInterval = 2;

    /// <summary>Shortest time between two planes, in seconds.</summary>
    const float minSpawnInterval = 1.4f;

    /// <summary>Each increase in difficulty shortens the time between two planes by this many seconds.</summary>
    const float difficultyIncreaseRate = 0.05f;

    const float minY = -3.3f, maxY = 2.6f;

    /// <summary>No plane appears within this vertical distance of the middle, because the crosshair rests there.</summary>
    const float FreeHeight = 0.7f;

    float currentSpawnInterval;
    int maxPlanesOnScreen;

    protected override void OnEnable()
    {
        (currentSpawnInterval, maxPlanesOnScreen) = (spawnInterval, FirstMost);
        Every(StepSeconds, IncreaseDifficulty);
        Run(SpawnPlanes());
    }

    protected override void OnDisable()
    {
        CancelCalls();
        StopCoroutines();
    }

    void IncreaseDifficulty()
    {
        currentSpawnInterval = MathF.Max(minSpawnInterval, currentSpawnInterval - difficultyIncreaseRate);
        maxPlanesOnScreen = Math.Min(LastMost, maxPlanesOnScreen + 1);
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
        var x = (World.Pointer.ScreenToWorld(Screen.Size).X + 1) * (isFromLeft ? -1 : 1);
        var y = Random.Range(minY + FreeHeight, maxY - FreeHeight);
        var plane = Random.Pick(Planes.All).Instantiate(Node, new(x, y + FreeHeight * MathF.Sign(y), 0));
        plane.Get<PsPlane>()!.moveLeftToRight = isFromLeft;
    }
}
