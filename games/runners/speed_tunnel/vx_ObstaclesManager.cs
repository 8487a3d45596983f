namespace Whale.Runners.SpeedTunnel;

/// <summary>Spawns the obstacles in the tunnel. Most are random, but sometimes several of them come in a fixed order.</summary>
public sealed class vx_ObstaclesManager : Component
{
    /// <summary>Seconds from the start of a run to its first obstacle.</summary>
    const float FirstObstacleSeconds = 1.5f;

    /// <summary>Number of obstacles that are created before the first run, because creating one during a run would cost time.</summary>
    const int PreparedObstacles = 10;

    /// <summary>IDs of the first two obstacles in each run, which are easy to avoid.</summary>
    static readonly int[] FirstSecuence = [11, 12];

    /// <summary>Whether there are obstacles. Without them, there are no stars, and a run goes on until the child leaves it.</summary>
    public bool StartObstacles = true;

    /// <summary>Factor for the speed of all obstacles. Their speed also depends on the level.</summary>
    public float SpeedMultiplier = 0.4f;

    /// <summary>Minimum number of stars between two fixed sequences of obstacles.</summary>
    public int SpaceBetweenSecuences = 4;

    /// <summary>After an obstacle that has a fixed sequence, this sequence follows with a probability of one in this many.</summary>
    public int Possibilities = 2;

    /// <summary>Seconds between obstacles at the start of a run. Each star shortens them by 0.1 s, down to a third.</summary>
    public float maxWaitBetweenObstaclesInfinity = 2.4f;

    /// <summary>Points for each obstacle that the whale has passed.</summary>
    public int ProgresivePointsPerObstacles = 5;

    /// <summary>Despite its name, this is the number of seconds between two changes of a block that changes its colour.</summary>
    public float ColorRate = 3;

    public vx_GameManager game;

    /// <summary>IDs of the next obstacles in the current fixed sequence. It is empty while the obstacles are random.</summary>
    readonly Queue<int> plannedIDs = [];

    /// <summary>Number of stars that the child has collected since the last fixed sequence.</summary>
    int starsSinceSecuence;

    /// <summary>The kind of obstacle that was spawned last.</summary>
    public vx_Obstacle? LastObstacle { get; private set; }

    float SecondsBetweenObstacles => MathF.Max(maxWaitBetweenObstaclesInfinity - game.point / 10f, maxWaitBetweenObstaclesInfinity / 3);

    protected override void OnStart()
    {
        for (var i = 0; i < PreparedObstacles; i++) CreateObstacle();
    }

    /// <summary>Creates a hidden obstacle. Only when it is shown, it chooses its kind with <see cref="SelectNext"/>.</summary>
    Node CreateObstacle()
    {
        var obstacle = Obstacles.Template.InstantiateHidden(Node);
        var root = obstacle.Get<vx_ObstacleRoot>()!;
        root.game = game;
        root.obstacles = this;
        return obstacle;
    }

    /// <summary>Removes all obstacles from the tunnel, and plans the first ones of the next run.</summary>
    public void Clear()
    {
        foreach (var obstacle in Node.Children) obstacle.Hide();
        SetSecuence(FirstSecuence);
    }

    public void CountStar()
    {
        if (plannedIDs.Count == 0) starsSinceSecuence++;
    }

    /// <summary>Spawns obstacles until the game stops this coroutine at the end of the run.</summary>
    public IEnumerator<Wait> SpawnSecunce()
    {
        yield return Wait.Seconds(FirstObstacleSeconds);
        while (true)
        {
            SpawnObstacle();
            var extraSeconds = LastObstacle!.ExtraSpaceTime / 10f; // it is in tenths of a second
            yield return Wait.Seconds(SecondsBetweenObstacles + extraSeconds);
        }
    }

    /// <summary>Spawns an obstacle, and sets <see cref="LastObstacle"/>. Reuses one that has passed, if possible.</summary>
    void SpawnObstacle()
    {
        var obstacle = Node.Children.FirstOrDefault(node => !node.IsActive) ?? CreateObstacle();
        obstacle.LocalPosition = default;
        obstacle.Show(); // calls SelectNext, which sets LastObstacle
    }

    /// <summary>Chooses the kind of obstacle to spawn next.</summary>
    public vx_Obstacle SelectNext(IReadOnlyList<vx_Obstacle> options)
    {
        if (plannedIDs.Count == 0) TryPlanSequence();
        var isPlanned = plannedIDs.TryDequeue(out var plannedID);
        var next = isPlanned ? options.First(option => option.ID == plannedID) : Random.Pick(PossibleNext(options));
        LastObstacle = next;
        return next;
    }

    /// <summary>
    /// Plans the fixed sequence that belongs to the last obstacle, if there is one. The probability is one in <see cref="Possibilities"/>.
    /// </summary>
    void TryPlanSequence()
    {
        if (starsSinceSecuence < SpaceBetweenSecuences) return;
        if (!LastObstacle || LastObstacle.Secuence.Length == 0) return;
        var isChosen = Random.Range(0, Possibilities) == 0;
        if (isChosen) SetSecuence(LastObstacle.Secuence);
    }

    void SetSecuence(int[] ids)
    {
        plannedIDs.Clear();
        foreach (var id in ids) plannedIDs.Enqueue(id);
        starsSinceSecuence = 0;
    }

    /// <summary>Returns the kinds that are easy enough for the current level and may follow the last obstacle.</summary>
    List<vx_Obstacle> PossibleNext(IEnumerable<vx_Obstacle> options)
    {
        var last = LastObstacle;
        return [.. options.Where(option => option.Level <= game.GetCurrentObstacleLevel && MayFollowLast(option))];

        bool MayFollowLast(vx_Obstacle option)
        {
            if (!last) return true;
            return option.ID != last.ID && !last.Rejects.Contains(option.ID);
        }
    }
}
