namespace Whale.Jumps.FallingFloors;

/// <summary>Creates platforms that rise from below, faster and faster. The platforms are children of this node.</summary>
public sealed class NsPlatformGenerator : Component
{
    /// <summary>Largest horizontal distance of a safe platform from the middle. Further out, a button would hide it.</summary>
    public const float MaxPlatformX = 4.3f;

    /// <summary>Vertical position of the platform on which the panda begins.</summary>
    const float FirstPlatformY = -1.1f;

    /// <summary>Platforms above this vertical position are removed.</summary>
    const float despawnY = 6;

    /// <summary>Smallest horizontal distance between two successive platforms.</summary>
    const float MinHorizontalDistance = 2.4f;

    /// <summary>Largest horizontal distance between two successive platforms, so that the panda can glide from one to the next.</summary>
    const float maxHorizontalDistance = 4.2f;

    /// <summary>Seconds between two platforms at the start of a round.</summary>
    const float spawnInterval = 2.7f;

    const float MinSpawnInterval = 1.2f;

    /// <summary>Each platform that the panda passes shortens the interval by this many seconds.</summary>
    const float IntervalDecrease = 0.008f;

    /// <summary>Speed of the platforms at the start of a round, in units per second.</summary>
    const float StartSpeed = 0.85f;

    /// <summary>Increase in speed at each step, in units per second.</summary>
    const float speedIncreaseRate = 0.08f;

    const float maxSpeed = 3.5f;

    /// <summary>
    /// A number of points, not of seconds. Each time a platform appears while the score is a multiple of this number, the speed increases,
    /// sometimes twice at the same score.
    /// </summary>
    const int speedIncreaseInterval = 15;

    // Percentages of platforms of each kind. The rest are bouncy.
    const int normalPlatformChance = 75;
    const int movingPlatformChance = 12;
    const int deadlyPlatformChance = 3;

    public Template normal, moving, deadly, bouncy;

    /// <summary>Horizontal position of the newest safe platform.</summary>
    float newestX;

    float secondsToNextPlatform;

    /// <summary>Units per second.</summary>
    public float platformSpeed { get; private set; }

    public bool IsRising { get; private set; }

    public IEnumerable<NsPlatform> Platforms => Node.Children.Select(platform => platform.Get<NsPlatform>()!);

    /// <summary>Vertical position where platforms and coins appear, just below the visible area.</summary>
    public float SpawnY => VisibleArea.Window(World).Min.Y - 0.6f;

    /// <summary>Returns the next safe platform below the panda.</summary>
    public NsPlatform? PlatformBelow(NsPlayer player)
    {
        // This is lower than the platform on which the panda stands.
        var maxY = player.Node.Position2D.Y - NsPlayer.Height;
        var safePlatforms = Platforms.Where(platform => platform is not NsDeadlyPlatform);
        var safePlatformsBelow = safePlatforms.Where(platform => platform.Node.Position2D.Y < maxY);
        return safePlatformsBelow.MaxBy(platform => platform.Node.Position2D.Y);
    }

    /// <summary>Removes all platforms.</summary>
    public void Clear()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        platformSpeed = StartSpeed;
        newestX = 0;
        IsRising = false;
    }

    /// <summary>Creates the first platforms, which don't move yet. There are more of them in a taller window.</summary>
    public void StartGeneration()
    {
        const float verticalDistance = spawnInterval * StartSpeed;
        Spawn(normal, new(0, FirstPlatformY));
        var nextY = FirstPlatformY - verticalDistance;
        while (nextY > SpawnY)
        {
            SpawnRow(normal, nextY);
            nextY -= verticalDistance;
        }
        // The place for the next platform is at nextY, too far below the screen. It will be created when this place has risen to SpawnY.
        var distanceToSpawnY = SpawnY - nextY;
        secondsToNextPlatform = distanceToSpawnY / StartSpeed;
    }

    /// <summary>Lets all platforms rise.</summary>
    public void Rise()
    {
        IsRising = true;
        foreach (var platform in Platforms) platform.moveSpeed = platformSpeed;
    }

    /// <summary>Stops all platforms, and stops creating new ones.</summary>
    public void StopGeneration()
    {
        IsRising = false;
        // Setting moveSpeed to 0 wouldn't stop the platforms that move sideways.
        foreach (var platform in Platforms) platform.Body.Velocity = default;
    }

    /// <summary>Removes the platforms that have left the screen, and creates new ones.</summary>
    /// <param name="score">Number of platforms that the panda has passed.</param>
    public void Advance(int score)
    {
        if (!IsRising) return;
        foreach (var platform in Node.Children)
        {
            if (platform.Position2D.Y > despawnY) platform.Destroy();
        }

        secondsToNextPlatform -= Time.Delta;
        if (secondsToNextPlatform > 0) return;
        secondsToNextPlatform += MathF.Max(spawnInterval - IntervalDecrease * score, MinSpawnInterval);
        if (score > 0 && score % speedIncreaseInterval == 0) SpeedUp();
        SpawnRow(RandomKind(), SpawnY);
    }

    void SpeedUp()
    {
        platformSpeed = MathF.Min(platformSpeed + speedIncreaseRate, maxSpeed);
        foreach (var platform in Platforms) platform.moveSpeed = platformSpeed;
    }

    Template RandomKind()
    {
        var percentage = Random.Range(0, 100);
        if (percentage < normalPlatformChance) return normal;
        percentage -= normalPlatformChance;
        if (percentage < movingPlatformChance) return moving;
        percentage -= movingPlatformChance;
        return percentage < deadlyPlatformChance ? deadly : bouncy;
    }

    /// <summary>Creates a platform. If the platform is deadly, a safe one is created beside it.</summary>
    void SpawnRow(Template kind, float y)
    {
        var distance = Random.Range(MinHorizontalDistance, maxHorizontalDistance);
        var offset = Random.Chance(0.5f) ? distance : -distance;
        var isTooFarOut = MathF.Abs(newestX + offset) > MaxPlatformX;
        if (isTooFarOut) offset = -offset;

        var isDeadly = kind == deadly;
        // The safe platform is on one side of the previous platform, and the deadly one on the other side.
        if (isDeadly) Spawn(deadly, new(newestX - offset, y));
        newestX += offset;
        Spawn(isDeadly ? normal : kind, new(newestX, y));
    }

    void Spawn(Template kind, Vector2 position)
    {
        var platform = kind.Instantiate(Node, new(position, 0)).Get<NsPlatform>()!;
        platform.moveSpeed = IsRising ? platformSpeed : 0;
    }
}
