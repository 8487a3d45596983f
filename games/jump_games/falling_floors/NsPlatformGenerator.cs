namespace Whale.Jumps.FallingFloors;

/// <summary>Creates platforms that rise from below, faster and faster. The platforms are children of this node.</summary>
public sealed class NsPlatformGenerator : Component
{
    /// <summary>Largest horizontal distance of a safe platform from the middle. Further out, a button would hide it.</summary>
    public const float Reach = 4.3f;

    const float FirstPlatform = -1.1f, despawnY = 6;

    /// <summary>
    /// Smallest and largest horizontal distance between two successive platforms, so that the panda can glide from one to the next.
    /// </summary>
    const float MinHorizontalDistance = 2.4f, maxHorizontalDistance = 4.2f;

    /// <summary>Longest and shortest time between two platforms, in seconds.</summary>
    const float spawnInterval = 2.7f, ShortestInterval = 1.2f;

    const float IntervalByPlatform = 0.008f;

    /// <summary>Initial speed of the platforms, increase at each step, and highest speed, all in units per second.</summary>
    const float FirstSpeed = 0.85f, speedIncreaseRate = 0.08f, maxSpeed = 3.5f;

    const int speedIncreaseInterval = 15;

    /// <summary>Percentages of platforms of each kind; the rest are bouncy.</summary>
    const int normalPlatformChance = 75, movingPlatformChance = 12, deadlyPlatformChance = 3;

    public Template normal, moving, deadly, bouncy;

    float lastX;
    float wait;

    public float platformSpeed { get; private set; }

    public IEnumerable<NsPlatform> Platforms => Node.Children.Select(platform => platform.Get<NsPlatform>()!);

    /// <summary>Returns the next safe platform below the panda.</summary>
    public NsPlatform? PlatformBelow(NsPlayer player) => Platforms
        .Where(platform => platform is not NsDeadlyPlatform && platform.Node.Position2D.Y < player.Node.Position2D.Y - NsPlayer.Height)
        .MaxBy(platform => platform.Node.Position2D.Y);

    public bool IsRising { get; private set; }

    /// <summary>Vertical position where platforms and coins appear, just below the visible area.</summary>
    public float Below => VisibleArea.Window(World).Min.Y - 0.6f;

    public void Clear()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        (platformSpeed, lastX, IsRising) = (FirstSpeed, 0, false);
    }

    /// <summary>Creates the first platforms, which don't move yet. There are more of them in a taller window.</summary>
    public void StartGeneration()
    {
        Spawn(normal, new(0, FirstPlatform));
        var next = FirstPlatform - spawnInterval * FirstSpeed;
        for (; next > Below; next -= spawnInterval * FirstSpeed) SpawnRow(normal, next);
        wait = (Below - next) / FirstSpeed;
    }

    public void Rise()
    {
        IsRising = true;
        foreach (var platform in Platforms) platform.moveSpeed = platformSpeed;
    }

    /// <summary>Stops all platforms, and stops creating new ones.</summary>
    public void StopGeneration()
    {
        IsRising = false;
        foreach (var platform in Platforms) platform.Body.Velocity = default;
    }

    /// <param name="score">Number of platforms that the panda has passed.</param>
    public void Advance(int score)
    {
        if (!IsRising) return;
        foreach (var platform in Node.Children)
            if (platform.Position2D.Y > despawnY) platform.Destroy();
        wait -= Time.Delta;
        if (wait > 0) return;
        wait += MathF.Max(spawnInterval - IntervalByPlatform * score, ShortestInterval);
        if (score > 0 && score % speedIncreaseInterval == 0) SpeedUp();
        SpawnRow(Kind(Random.Range(0, 100)), Below);
    }

    /// <summary>Creates a platform. If the platform is deadly, a safe one is created beside it.</summary>
    void SpawnRow(Template kind, float y)
    {
        var offset = Random.Range(MinHorizontalDistance, maxHorizontalDistance) * (Random.Chance(0.5f) ? 1 : -1);
        if (MathF.Abs(lastX + offset) > Reach) offset = -offset;
        if (kind == deadly) Spawn(deadly, new(lastX - offset, y));
        lastX += offset;
        Spawn(kind == deadly ? normal : kind, new(lastX, y));
    }

    void SpeedUp()
    {
        platformSpeed = MathF.Min(platformSpeed + speedIncreaseRate, maxSpeed);
        foreach (var platform in Platforms) platform.moveSpeed = platformSpeed;
    }

    Template Kind(int draw) =>
        draw < normalPlatformChance ? normal
        : draw < normalPlatformChance + movingPlatformChance ? moving
        : draw < normalPlatformChance + movingPlatformChance + deadlyPlatformChance ? deadly : bouncy;

    void Spawn(Template kind, Vector2 position) => kind.Instantiate(Node, new(position, 0)).Get<NsPlatform>()!.moveSpeed = IsRising ? platformSpeed : 0;
}
