namespace Whale.Vision.Looming;

/// <summary>Sends dots for both eyes and, now and then, a UFO for the chosen eye out of the middle, until it is stopped.</summary>
public sealed class YcGameManager : Single<YcGameManager>
{
    const float PauseInBurst = 0.1f;
    const int MostUFOs = 3;

    /// <summary>Seconds from the end of a burst to the next one.</summary>
    public float circleSpawnInterval = 0.5f;

    public int circlesPerSpawn = 3;

    /// <summary>How many set out at once when a run starts.</summary>
    public int initialCircleCount = 15;

    /// <summary>The most seconds between two UFOs.</summary>
    public float ufoSpawnInterval = 5;

    /// <summary>While so many are in the air, no burst begins.</summary>
    public int maxActiveObjects = 30;

    public required Template circle, blueUFO, redUFO;
    public required YcBackgroundShaker backgroundShaker;

    readonly List<Flight> active = [];
    Routine? circles, ufos;

    public bool IsGameRunning { get; private set; }
    public bool IsLeftEyeSelected { get; private set; }

    /// <summary>In the units in which things fly.</summary>
    public Vector2 GetScreenSize() => Screen.Size;

    public int GetActiveObjectCount() => active.Count(one => one);

    public void SetEyeSelection(bool isLeft) => IsLeftEyeSelected = isLeft;

    public void StartGame()
    {
        if (IsGameRunning) return;
        IsGameRunning = true;
        for (var i = 0; i < initialCircleCount; i++) Spawn(circle);
        circles = Run(SpawnCircles());
        ufos = Run(SpawnUFOs());
        backgroundShaker.StartShaking();
    }

    /// <summary>Clears the sky at once.</summary>
    public void StopGame()
    {
        if (!IsGameRunning) return;
        IsGameRunning = false;
        circles?.Stop();
        ufos?.Stop();
        backgroundShaker.StopShaking();
        foreach (var one in active) one.Node.Destroy();
        active.Clear();
    }

    IEnumerator<Wait> SpawnCircles()
    {
        while (true)
        {
            for (var i = 0; i < circlesPerSpawn && (i > 0 || GetActiveObjectCount() < maxActiveObjects); i++)
            {
                if (i > 0) yield return Wait.Seconds(PauseInBurst);
                Spawn(circle);
            }
            yield return Wait.Seconds(circleSpawnInterval);
        }
    }

    IEnumerator<Wait> SpawnUFOs()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(ufoSpawnInterval * 0.1f, ufoSpawnInterval));
            if (active.Count(one => one && one is YcUFOController) < MostUFOs) Spawn(IsLeftEyeSelected ? blueUFO : redUFO);
        }
    }

    /// <summary>Behind all that are nearer already.</summary>
    void Spawn(Template template)
    {
        var flight = template.Make(Node).Get<Flight>()!;
        flight.Node.SendToBack();
        active.RemoveAll(one => !one);
        active.Add(flight);
    }
}
