using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Sends obstacles through the tunnel: by chance, and now and then a row that belongs together.</summary>
public sealed class vx_ObstaclesManager : Single<vx_ObstaclesManager>
{
    /// <summary>One of them holds all kinds of obstacles and shows one.</summary>
    public Template ObstacleTemplate;

    /// <summary>Where they begin.</summary>
    public Node SpawnObtacles;

    public float SpeedMultiplier = 2;

    /// <summary>Stars to be collected between two rows that belong together.</summary>
    public int SpaceBetweenSecuences = 4;

    /// <summary>How many are on their way at once, at most.</summary>
    public int maxObstacles = 5;

    /// <summary>Seconds between two obstacles. They get fewer with each star, down to a third.</summary>
    public float maxWaitBetweenObstaclesInfinity = 2;

    public int ProgresivePointsPerObstacles = 5;

    readonly Queue<int> secuence = [];
    int starsSinceSecuence;
    int Score;

    /// <summary>The one that was sent last.</summary>
    public vx_Obstacle? LastObstacle { get; private set; }

    float Pause => MathF.Max(maxWaitBetweenObstaclesInfinity - Score / 10f, maxWaitBetweenObstaclesInfinity / 3);

    protected override void OnStart()
    {
        for (var i = 0; i < maxObstacles * 2; i++) ObstacleTemplate.MakeHidden(SpawnObtacles);
        vx_Event.Global.AddListener<OnStartPlay>(_ => Begin());
        vx_Event.Global.AddListener<OnFailGame>(_ => StopRoutines());
        vx_Event.Global.AddListener<OnPoint>(happened => Count(happened.Point));
    }

    void Begin()
    {
        StopRoutines();
        foreach (var obstacle in SpawnObtacles.Children) obstacle.Hide();
        Run(SpawnSecunce());
    }

    void Count(int point)
    {
        Score = point;
        if (point > 0 && secuence.Count == 0) starsSinceSecuence++;
    }

    IEnumerator<Wait> SpawnSecunce()
    {
        yield return Wait.Seconds(1.5f);
        while (true)
        {
            Send();
            yield return Wait.Seconds(Pause + LastObstacle!.ExtraSpaceTime / 10);
        }
    }

    /// <summary>One that has passed comes again as another one.</summary>
    void Send()
    {
        var obstacle = SpawnObtacles.Children.FirstOrDefault(one => !one.IsActive) ?? ObstacleTemplate.MakeHidden(SpawnObtacles);
        obstacle.LocalPosition = default;
        obstacle.Show();
    }

    /// <summary>Chooses what is sent next.</summary>
    public vx_Obstacle SelectNext(IReadOnlyList<vx_Obstacle> options)
    {
        if (secuence.Count == 0) BeginSecuence();
        return LastObstacle = secuence.TryDequeue(out var next) ? options.First(option => option.ID == next) : Random.Pick(Possible(options));
    }

    void BeginSecuence()
    {
        if (starsSinceSecuence < SpaceBetweenSecuences || !LastObstacle || LastObstacle.Secuence.Length == 0) return;
        if (Random.Range(0, LastObstacle.Possibilities) != 0) return;
        foreach (var id in LastObstacle.Secuence) secuence.Enqueue(id);
        starsSinceSecuence = 0;
    }

    List<vx_Obstacle> Possible(IEnumerable<vx_Obstacle> options)
    {
        var level = vx_GameManager.Instance?.GetCurrentObstacleLevel ?? 0;
        var last = LastObstacle;
        return [.. options.Where(option => option.Level <= level && (!last || option.ID != last.ID && !last.Rejects.Contains(option.ID)))];
    }
}
