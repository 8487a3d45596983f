namespace Whale.Runners.SpeedTunnel;

/// <summary>Spawns the obstacles in the tunnel. Most are random, but sometimes several of them come in a fixed order.</summary>
public sealed class vx_ObstaclesManager : Component
{
    public const float SpeedMultiplier = 0.4f;

    /// <summary>Minimum number of stars between two fixed sequences of obstacles.</summary>
    const int SpaceBetweenSecuences = 4;

    /// <summary>Seconds between obstacles at the start of a run.</summary>
    const float maxWaitBetweenObstaclesInfinity = 2.4f;

    const int FirstObstacles = 10;

    public vx_GameManager game;

    /// <summary>IDs of the first two obstacles in each run, which are easy to avoid.</summary>
    static readonly int[] FirstSecuence = [11, 12];

    readonly Queue<int> secuence = [];
    int starsSinceSecuence;

    /// <summary>The kind of obstacle that was spawned last.</summary>
    public vx_Obstacle? LastObstacle { get; private set; }

    float Pause => MathF.Max(maxWaitBetweenObstaclesInfinity - game.point / 10f, maxWaitBetweenObstaclesInfinity / 3);

    protected override void OnStart()
    {
        for (var i = 0; i < FirstObstacles; i++) MakeObstacle();
    }

    Node MakeObstacle()
    {
        var obstacle = Obstacles.Template.InstantiateHidden(Node);
        (obstacle.Get<vx_ObstacleRoot>()!.game, obstacle.Get<vx_ObstacleRoot>()!.obstacles) = (game, this);
        return obstacle;
    }

    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Hide();
        SetSecuence(FirstSecuence);
    }

    /// <summary>Counts a collected star.</summary>
    public void Count()
    {
        if (secuence.Count == 0) starsSinceSecuence++;
    }

    public IEnumerator<Wait> SpawnSecunce()
    {
        yield return Wait.Seconds(1.5f);
        while (true)
        {
            Send();
            yield return Wait.Seconds(Pause + LastObstacle!.ExtraSpaceTime / 10);
        }
    }

    /// <summary>Spawns an obstacle. Reuses one that has passed, if possible.</summary>
    void Send()
    {
        var obstacle = Node.Children.FirstOrDefault(node => !node.IsActive) ?? MakeObstacle();
        obstacle.LocalPosition = default;
        obstacle.Show();
    }

    /// <summary>Returns the kind of obstacle to spawn next.</summary>
    public vx_Obstacle SelectNext(IReadOnlyList<vx_Obstacle> options)
    {
        if (secuence.Count == 0) BeginSecuence();
        return LastObstacle = secuence.TryDequeue(out var next) ? options.First(option => option.ID == next) : Random.Pick(Possible(options));
    }

    void BeginSecuence()
    {
        if (starsSinceSecuence < SpaceBetweenSecuences || !LastObstacle || LastObstacle.Secuence.Length == 0) return;
        if (Random.Range(0, vx_Obstacle.Possibilities) != 0) return;
        SetSecuence(LastObstacle.Secuence);
    }

    void SetSecuence(int[] ids)
    {
        secuence.Clear();
        foreach (var id in ids) secuence.Enqueue(id);
        starsSinceSecuence = 0;
    }

    List<vx_Obstacle> Possible(IEnumerable<vx_Obstacle> options)
    {
        var last = LastObstacle;
        return [.. options.Where(option => option.Level <= game.GetCurrentObstacleLevel && (!last || option.ID != last.ID && !last.Rejects.Contains(option.ID)))];
    }
}
