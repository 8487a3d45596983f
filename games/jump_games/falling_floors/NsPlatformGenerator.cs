namespace Whale.Jumps.FallingFloors;

/// <summary>Creates platforms that rise from below, faster and faster. The platforms are children of this node.</summary>
public sealed class NsPlatformGenerator : Component
{
    /// <summary>Vertical position of the platform on which the panda begins.</summary>
    const float FirstPlatformY = -1.1f;

    /// <summary>Smallest horizontal distance between two successive platforms.</summary>
    const float MinHorizontalDistance = 2.4f;

    /// <summary>Smallest vertical distance between two successive platforms. The panda just fits between them.</summary>
    const float MinVerticalDistance = NsPlayer.Height + NsPlatform.Thickness + 0.05f;

    const float MinSpawnInterval = 1.2f;

    /// <summary>Each platform that the panda passes shortens the interval by this many seconds.</summary>
    const float IntervalDecrease = 0.008f;

    /// <summary>
    /// Upward speed of the platforms and coins, in units per second. It increases during a round. Each round begins with the speed that the
    /// scene has set.
    /// </summary>
    public float platformSpeed = 0.85f;

    /// <summary>
    /// Seconds between two platforms at the start of a round. At the default <see cref="platformSpeed"/>, less than 2.5 s has no effect,
    /// because the panda has to fit between the platforms.
    /// </summary>
    public float spawnInterval = 2.7f;

    // Safe platforms stay between these horizontal positions. Further out, a button would hide them.
    public float leftBoundary = -4.3f;
    public float rightBoundary = 4.3f;

    /// <summary>Platforms above this vertical position are removed. Below 5.4, the child would see them vanish.</summary>
    public float despawnY = 6;

    /// <summary>
    /// Largest horizontal distance between two successive platforms. Above 5, the panda can't always glide from one to the next.
    /// </summary>
    public float maxHorizontalDistance = 4.2f;

    /// <summary>Increase in speed at each step, in units per second.</summary>
    public float speedIncreaseRate = 0.08f;

    /// <summary>Units per second.</summary>
    public float maxSpeed = 3.5f;

    /// <summary>
    /// A number of points, not of seconds. Each time a platform appears while the score is a multiple of this number, the speed increases,
    /// sometimes twice at the same score. With 0, the speed stays the same.
    /// </summary>
    public int speedIncreaseInterval = 15;

    // Percentages of platforms of each kind. The rest are bouncy.
    public int normalPlatformChance = 75;
    public int movingPlatformChance = 12;
    public int deadlyPlatformChance = 3;

    public Template normal, moving, deadly, bouncy;

    /// <summary>Value of <see cref="platformSpeed"/> at the start of each round.</summary>
    float startSpeed;

    /// <summary>Horizontal position of the newest safe platform.</summary>
    float newestX;

    float secondsToNextPlatform;

    public bool IsRising { get; private set; }

    public IEnumerable<NsPlatform> Platforms => Node.Children.Select(platform => platform.Get<NsPlatform>()!);

    /// <summary>Vertical position where platforms and coins appear, just below the visible area.</summary>
    public float SpawnY => VisibleArea.Window(World).Min.Y - 0.6f;

    /// <summary>Returns the next safe platform below the panda.</summary>
    public NsPlatform? PlatformBelow(NsPlayer player)
    {
        // This is lower than the platform on which the panda stands.
        var maxY = player.Node.Position2D.Y - NsPlayer.Height;
        return SafePlatformBelow(maxY);
    }

    /// <summary>Returns whether even a slow child has had time to see the next safe platform below this one.</summary>
    public bool HasShownPlatformBelow(Node platform)
    {
        if (!IsRising) return true; // The first platforms are visible from the start.
        var nextPlatform = SafePlatformBelow(platform.Position2D.Y);
        if (!nextPlatform) return false;
        var riseDuringReaction = platformSpeed * Game.SlowestReaction;
        var yBeforeReaction = nextPlatform.Node.Position2D.Y - riseDuringReaction;
        return yBeforeReaction > VisibleArea.Window(World).Min.Y;
    }

    NsPlatform? SafePlatformBelow(float maxY)
    {
        var safePlatforms = Platforms.Where(platform => platform is not NsDeadlyPlatform);
        var safePlatformsBelow = safePlatforms.Where(platform => platform.Node.Position2D.Y < maxY);
        return safePlatformsBelow.MaxBy(platform => platform.Node.Position2D.Y);
    }

    protected override void OnCreate() => startSpeed = platformSpeed;

    /// <summary>Removes all platforms.</summary>
    public void Clear()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        platformSpeed = startSpeed;
        newestX = 0;
        IsRising = false;
    }

    /// <summary>Creates the first platforms, which don't move yet. There are more of them in a taller window.</summary>
    public void StartGeneration()
    {
        // The second platform has to be visible, because no platform rises before the panda has left the first one.
        var maxVerticalDistance = FirstPlatformY - SpawnY - 1;
        var verticalDistance = Math.Clamp(spawnInterval * platformSpeed, MinVerticalDistance, maxVerticalDistance);
        Spawn(normal, new(0, FirstPlatformY));
        var nextY = FirstPlatformY - verticalDistance;
        while (nextY > SpawnY)
        {
            SpawnRow(normal, nextY);
            nextY -= verticalDistance;
        }
        // The place for the next platform is at nextY, too far below the screen. It will be created when this place has risen to SpawnY.
        var distanceToSpawnY = SpawnY - nextY;
        secondsToNextPlatform = distanceToSpawnY / platformSpeed;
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
        var interval = MathF.Max(spawnInterval - IntervalDecrease * score, MinSpawnInterval);
        secondsToNextPlatform += MathF.Max(interval, MinVerticalDistance / platformSpeed);
        var isSpeedUpDue = score > 0 && speedIncreaseInterval > 0 && score % speedIncreaseInterval == 0;
        if (isSpeedUpDue) SpeedUp();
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
        var x = newestX + offset;
        var isTooFarOut = x < leftBoundary || x > rightBoundary;
        if (isTooFarOut) offset = -offset;

        var isDeadly = kind == deadly;
        // The safe platform is on one side of the previous platform, and the deadly one on the other side.
        if (isDeadly) Spawn(deadly, new(newestX - offset, y));
        newestX = Math.Clamp(newestX + offset, leftBoundary, rightBoundary);
        Spawn(isDeadly ? normal : kind, new(newestX, y));
    }

    void Spawn(Template kind, Vector2 position)
    {
        var platform = kind.Instantiate(Node, new(position, 0)).Get<NsPlatform>()!;
        platform.moveSpeed = IsRising ? platformSpeed : 0;
    }
}
