namespace Whale.Jumps.ChargeHop;

/// <summary>The row of blocks. The next one lies before or beside the newest.</summary>
public sealed class PlatformManager : Component
{
    const float PLATFRM_CUBE_DISTANCE = 3;
    const int PLATFORM_EXIST_COUNT = 3;

    /// <summary>The blocks get smaller, some of them sooner.</summary>
    const float Widest = 2.4f, Narrowest = 1.2f, NarrowerByBlock = 0.04f;

    /// <summary>The first blocks are all as far apart. Then the ways differ more and more, and the child has to look how far the next one is.</summary>
    const int AlikeFirst = 4;
    const float MostAside = 1.1f, MoreAsideByBlock = 0.08f;

    readonly Queue<Platform> platforms = [];
    Vector3 newest;
    int created;

    /// <summary>From the newest block but one to the newest.</summary>
    public Vector3 Direction { get; private set; }

    public void Begin()
    {
        foreach (var platform in platforms) platform.Node.Destroy();
        platforms.Clear();
        (created, newest, Direction) = (0, default, Vector3.UnitX);
        Spawn().Node.Position = newest;
    }

    public void SpawnNext()
    {
        Direction = Random.Chance(0.5f) ? Vector3.UnitX : Vector3.UnitZ;
        var aside = Math.Clamp((created - AlikeFirst) * MoreAsideByBlock, 0, MostAside);
        newest += Direction * (PLATFRM_CUBE_DISTANCE + Random.Range(-aside, aside));
        Spawn().Rise();
        if (platforms.Count > PLATFORM_EXIST_COUNT) platforms.Dequeue().Sink();
    }

    public Platform? PlatformAt(Vector3 place) => platforms.FirstOrDefault(platform => platform.Holds(place));

    Platform Spawn()
    {
        var width = MathF.Max(Widest - NarrowerByBlock * created++ * Random.Range(0.6f, 1.4f), Narrowest);
        var platform = Node.AddChild("Platform").Add(new Platform { Place = newest, Width = width });
        platforms.Enqueue(platform);
        return platform;
    }
}
