namespace Whale.Jumps.ChargeHop;

/// <summary>The row of blocks. Each new block lies beyond the previous one, along the x axis or the z axis.</summary>
public sealed class PlatformManager : Component
{
    /// <summary>Smallest distance between the centres of the first two blocks.</summary>
    const float PLATFRM_CUBE_DISTANCE = 3;

    /// <summary>Number of blocks that are visible at once.</summary>
    const int PLATFORM_EXIST_COUNT = 3;

    /// <summary>Decrease in width from one block to the next.</summary>
    const float WidthStep = 0.02f;

    /// <summary>Extra length of a wide gap, as a multiple of a block's width.</summary>
    const float WideGapExtra = 1.4f;

    /// <summary>Longest <see cref="Platform.ChargePause"/>, in seconds. It suits even children who need 1.2 s to react.</summary>
    const float MaxChargePause = 1;

    /// <summary>Shortest <see cref="Platform.ChargePause"/>, in seconds. It suits children who need 0.7 s to react.</summary>
    const float MinChargePause = 0.45f;

    /// <summary>Decrease in <see cref="Platform.ChargePause"/> from one block to the next, in seconds.</summary>
    const float ChargePauseStep = 0.05f;

    /// <summary>Width of the first block. The next ones get narrower and narrower.</summary>
    public float maxWidth = 1.9f;

    /// <summary>Width of the narrowest blocks.</summary>
    public float minWidth = 1.4f;

    /// <summary>Usual distance between the edges of two neighbouring blocks.</summary>
    public float gapWidth = 0.3f;

    /// <summary>Chance that a gap is wide. If gaps didn't vary, the child could hop without looking.</summary>
    public float wideGapChance = 0.3f;

    /// <summary>The blocks above the sea, from the oldest to the newest.</summary>
    readonly Queue<Platform> platforms = [];

    /// <summary>Number of blocks created in this round.</summary>
    int blockCount;

    /// <summary>The block that the rabbit has to reach next.</summary>
    public Platform NewestPlatform => platforms.Last();

    /// <summary>Direction from the second-newest block to the newest one.</summary>
    public Vector3 Direction { get; private set; }

    /// <summary>Removes all blocks, and adds the first one.</summary>
    public void Begin()
    {
        foreach (var platform in platforms) platform.Node.Destroy();
        platforms.Clear();
        blockCount = 0;
        Direction = Vector3.UnitX;
        var firstPlatform = Spawn(position: default);
        // Unlike all others, the first block doesn't rise, but is in its place at once.
        firstPlatform.Node.Position = firstPlatform.Position;
    }

    public void SpawnNext()
    {
        Direction = Random.Chance(0.5f) ? Vector3.UnitX : Vector3.UnitZ;
        var width = WidthOf(blockCount);
        var extraDistance = Random.Chance(wideGapChance) ? width * WideGapExtra : 0;
        var isSecondBlock = blockCount == 1;
        var usualDistance = width + gapWidth;
        var distance = isSecondBlock ? MathF.Max(PLATFRM_CUBE_DISTANCE, usualDistance) : usualDistance + extraDistance;
        Spawn(NewestPlatform.Position + Direction * distance).Rise();
        if (platforms.Count > PLATFORM_EXIST_COUNT) platforms.Dequeue().Sink();
    }

    Platform Spawn(Vector3 position)
    {
        var platform = Node.AddChild("Platform").Add(new Platform
        {
            Position = position,
            Width = WidthOf(blockCount),
            ChargePause = ChargePauseOf(blockCount),
        });
        platforms.Enqueue(platform);
        blockCount++;
        return platform;
    }

    /// <param name="index">Number of blocks before this one.</param>
    float WidthOf(int index) => MathF.Max(maxWidth - WidthStep * index, minWidth);

    /// <param name="index">Number of blocks before this one.</param>
    static float ChargePauseOf(int index) => MathF.Max(MaxChargePause - ChargePauseStep * index, MinChargePause);

    /// <summary>Returns the block on which a hop to this position ends, or null.</summary>
    public Platform? PlatformAt(Vector3 position)
    {
        var reachablePlatforms = platforms.Where(platform => platform.Holds(position));
        return reachablePlatforms.MinBy(platform => platform.DistanceTo(position));
    }
}
