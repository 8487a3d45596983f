namespace Whale.Vision.Looming;

/// <summary>An endless exercise. Pairs of dots fly out of the middle, and now and then a UFO that only the chosen eye sees.</summary>
public sealed class YcGameManager : Game, IWatched
{
    /// <summary>Seconds between two pairs of a burst.</summary>
    const float PauseInBurst = 0.1f;

    const int MaxUFOs = 3;

    /// <summary>Seconds for which <see cref="gaze"/> shows the child where to look.</summary>
    const float GazeSeconds = 3;

    /// <summary>Number of pairs of dots at the beginning of a round.</summary>
    public int initialCircleCount = 15;

    /// <summary>Number of pairs of dots in a burst.</summary>
    public int circlesPerSpawn = 3;

    /// <summary>Seconds from the end of one burst of dots to the next burst.</summary>
    public float circleSpawnInterval = 0.5f;

    /// <summary>No new burst of dots begins while this many objects are flying.</summary>
    public int maxActiveObjects = 30;

    /// <summary>Maximum number of seconds between two UFOs.</summary>
    public float ufoSpawnInterval = 5;

    public required Template circle, blueUFO, redUFO;
    public required YcBackgroundShaker backgroundShaker;

    public Node startPanel;

    /// <summary>The star in the middle of the screen, where the child should look.</summary>
    public Picture middle;

    /// <summary>Dots that lead from a face to the <see cref="middle"/>.</summary>
    public Node gaze;

    /// <summary>All dots and UFOs. Those that have left the screen are destroyed, and convert to false.</summary>
    readonly List<FlyingOut> active = [];

    /// <summary>Eye with which the child sees the UFOs.</summary>
    Eye eye;

    /// <summary>The UFO for the chosen eye.</summary>
    public Template UFO => eye == Eye.Left ? blueUFO : redUFO;

    bool IWatched.IsMoving => IsPlaying;

    public int GetActiveObjectCount() => active.Count(item => item);

    public void SelectEye(Eye selectedEye)
    {
        eye = selectedEye;
        startPanel.Open();
    }

    /// <summary>Removes all dots and UFOs.</summary>
    protected override void ResetRound()
    {
        backgroundShaker.StopShaking();
        foreach (var item in active) item.Node.Destroy(); // has no effect on those that have left the screen
        active.Clear();
    }

    protected override void Begin()
    {
        for (var i = 0; i < initialCircleCount; i++) Spawn(circle);
        Run(SpawnCircles());
        Run(SpawnUFOs());
        backgroundShaker.StartShaking();
        middle.PunchScale(2.5f);
        ShowWhereToLook();
    }

    IEnumerator<Wait> SpawnCircles()
    {
        while (true)
        {
            if (GetActiveObjectCount() < maxActiveObjects)
            {
                Spawn(circle);
                for (var i = 1; i < circlesPerSpawn; i++)
                {
                    yield return Wait.Seconds(PauseInBurst);
                    Spawn(circle);
                }
            }
            yield return Wait.Seconds(circleSpawnInterval);
        }
    }

    IEnumerator<Wait> SpawnUFOs()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(ufoSpawnInterval * 0.1f, ufoSpawnInterval));
            var ufoCount = active.Count(item => item && item is YcUFOController);
            if (ufoCount < MaxUFOs) Spawn(UFO);
        }
    }

    /// <summary>Adds a flying object, which is drawn behind all existing ones.</summary>
    void Spawn(Template template)
    {
        var flyingObject = template.Instantiate(Node).Get<FlyingOut>()!;
        flyingObject.Node.SendToBack();
        active.RemoveAll(item => !item);
        active.Add(flyingObject);
    }

    /// <summary>Shows the child where to look after each tap.</summary>
    protected override void OnUpdate()
    {
        if (IsPlaying && World.Pointer.WasTapOrSpacePressed) ShowWhereToLook();
    }

    void ShowWhereToLook()
    {
        gaze.Show();
        Cancel(gaze.Hide); // An earlier tap may have scheduled it.
        After(GazeSeconds, gaze.Hide);
    }
}
