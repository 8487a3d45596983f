namespace Whale.Vision.Looming;

/// <summary>Sends dots for both eyes and, now and then, a UFO for the chosen eye out of the middle, until it is stopped.</summary>
public sealed class YcGameManager : Game
{
    const float PauseInBurst = 0.1f;

    /// <summary>Seconds for which the child is shown where to look.</summary>
    const float GazeSeconds = 3;

    const int MostUFOs = 3;

    /// <summary>Seconds from the end of a burst to the next one.</summary>
    const float circleSpawnInterval = 0.5f;

    const int circlesPerSpawn = 3;

    /// <summary>How many set out at once when a run starts.</summary>
    const int initialCircleCount = 15;

    /// <summary>The most seconds between two UFOs.</summary>
    const float ufoSpawnInterval = 5;

    /// <summary>While so many are in the air, no burst begins.</summary>
    const int maxActiveObjects = 30;

    public required Template circle, blueUFO, redUFO;
    public required YcBackgroundShaker backgroundShaker;

    public Node startPanel;
    public Picture middle;

    /// <summary>Leads from the face that only looks to the middle.</summary>
    public Node gaze;

    readonly List<FlyingOut> active = [];

    /// <summary>The one that sees the UFOs.</summary>
    Eye eye;

    /// <summary>For the eye that was chosen.</summary>
    public Template UFO => eye == Eye.Left ? blueUFO : redUFO;

    public int GetActiveObjectCount() => active.Count(flight => flight);

    public void SelectEye(Eye chosen)
    {
        eye = chosen;
        startPanel.Open();
    }

    /// <summary>Clears the sky at once.</summary>
    protected override void ResetRound()
    {
        backgroundShaker.StopShaking();
        foreach (var flight in active) flight.Node.Destroy();
        active.Clear();
    }

    /// <summary>Who taps the balls sees where to look instead.</summary>
    protected override void OnUpdate()
    {
        if (IsPlaying && World.Pointer.HasTapped) ShowWhereToLook();
    }

    void ShowWhereToLook()
    {
        gaze.Show();
        Cancel(gaze.Hide);
        After(GazeSeconds, gaze.Hide);
    }

    protected override void Begin()
    {
        for (var i = 0; i < initialCircleCount; i++) Spawn(circle);
        Run(SpawnCircles());
        Run(SpawnUFOs());
        backgroundShaker.StartShaking();
        middle.Pop(2.5f);
        ShowWhereToLook();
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
            if (active.Count(flight => flight && flight is YcUFOController) < MostUFOs) Spawn(UFO);
        }
    }

    /// <summary>Behind all that are nearer already.</summary>
    void Spawn(Template template)
    {
        var flight = template.Instantiate(Node).Get<FlyingOut>()!;
        flight.Node.SendToBack();
        active.RemoveAll(item => !item);
        active.Add(flight);
    }
}
