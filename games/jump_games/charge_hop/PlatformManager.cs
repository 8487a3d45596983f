namespace Whale.Jumps.ChargeHop;

/// <summary>The row of blocks. Each new block lies beyond the previous one, along the x axis or the z axis.</summary>
public sealed class PlatformManager : Component
{
    /// <summary>Distance between the first two blocks.</summary>
    const float PLATFRM_CUBE_DISTANCE = 3;

    const int PLATFORM_EXIST_COUNT = 3;

    /// <summary>Width of the first block, smallest width of a block, and decrease in width from one block to the next.</summary>
    const float Widest = 1.9f, Narrowest = 1.4f, NarrowerByBlock = 0.02f;

    /// <summary>Usual distance between the edges of two neighbouring blocks.</summary>
    const float Gap = 0.3f;

    /// <summary>Extra length of a wide gap, as a multiple of a block's width.</summary>
    const float FartherByWidth = 1.4f;

    /// <summary>Chance that a gap is wide. Gaps vary, so that the child can't hop without looking.</summary>
    const float FarChance = 0.3f;

    readonly Queue<Platform> platforms = [];
    Vector3 newest;
    int created;

    /// <summary>Direction from the second-newest block to the newest one.</summary>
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
        var width = WidthOf(created);
        var farther = Random.Chance(FarChance) ? width * FartherByWidth : 0;
        newest += Direction * (created == 1 ? PLATFRM_CUBE_DISTANCE : width + Gap + farther);
        Spawn().Rise();
        if (platforms.Count > PLATFORM_EXIST_COUNT) platforms.Dequeue().Sink();
    }

    public Platform? PlatformAt(Vector3 position) => platforms.Where(platform => platform.Holds(position)).MinBy(platform => platform.DistanceTo(position));

    Platform Spawn()
    {
        var platform = Node.AddChild("Platform").Add(new Platform { Position = newest, Width = WidthOf(created++) });
        platforms.Enqueue(platform);
        return platform;
    }

    static float WidthOf(int number) => MathF.Max(Widest - NarrowerByBlock * number, Narrowest);
}
