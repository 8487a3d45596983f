namespace Whale.Jumps.ChargeHop;

/// <summary>The row of blocks. The next one lies before or beside the newest.</summary>
public sealed class PlatformManager : Component
{
    const float PLATFRM_CUBE_DISTANCE = 3;
    const int PLATFORM_EXIST_COUNT = 3;

    /// <summary>The blocks get smaller.</summary>
    const float Widest = 2.4f, Narrowest = 1.2f, NarrowerByBlock = 0.04f;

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
        newest += Direction * PLATFRM_CUBE_DISTANCE;
        Spawn().Rise();
        if (platforms.Count > PLATFORM_EXIST_COUNT) platforms.Dequeue().Sink();
    }

    public Platform? PlatformAt(Vector3 place) => platforms.FirstOrDefault(platform => platform.Holds(place));

    Platform Spawn()
    {
        var width = MathF.Max(Widest - NarrowerByBlock * created++, Narrowest);
        var platform = Node.AddChild("Platform").Add(new Platform { Place = newest, Width = width });
        platforms.Enqueue(platform);
        return platform;
    }
}
