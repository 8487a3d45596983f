namespace Whale.Jumps.ChargeHop;

/// <summary>The row of blocks. Each new one lies beyond the last along x or along z.</summary>
public sealed class PlatformManager : Component
{
    /// <summary>Distance from the first block to the second.</summary>
    const float PLATFRM_CUBE_DISTANCE = 3;

    const int PLATFORM_EXIST_COUNT = 3;

    /// <summary>Width of the first block, width of the smallest, and how much narrower each block is than the one before it.</summary>
    const float Widest = 1.9f, Narrowest = 1.4f, NarrowerByBlock = 0.02f;

    /// <summary>
    /// Usual gap between two blocks, how many block widths wider it sometimes is, and the chance of that. The same press hardly fits both,
    /// so the child has to look.
    /// </summary>
    const float Gap = 0.3f, FartherByWidth = 1.4f, FarChance = 0.3f;

    readonly Queue<Platform> platforms = [];
    Vector3 newest;
    int created;

    /// <summary>Direction from the last block but one to the last block.</summary>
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
