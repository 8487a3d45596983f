namespace Whale.Jumps.FallingFloors;

/// <summary>Creates floors that rise from below, faster and faster. The floors are children of this node.</summary>
public sealed class NsPlatformGenerator : Component
{
    /// <summary>Greatest distance from the middle to a safe floor. A button would cover floors further out.</summary>
    public const float Reach = 4.3f;

    const float FirstFloor = -1.1f, despawnY = 6;

    /// <summary>
    /// Smallest and largest horizontal distance between two floors. A panda that walks off a floor would miss one that is closer or further
    /// away.
    /// </summary>
    const float MinHorizontalDistance = 2.4f, maxHorizontalDistance = 4.2f;

    /// <summary>Longest and shortest time between two floors, in seconds.</summary>
    const float spawnInterval = 2.7f, ShortestInterval = 1.2f;

    const float IntervalByFloor = 0.008f;

    /// <summary>Initial speed of the floors, increase at each step, and highest speed, all in units per second.</summary>
    const float FirstSpeed = 0.85f, speedIncreaseRate = 0.08f, maxSpeed = 3.5f;

    const int speedIncreaseInterval = 15;

    /// <summary>Percentages of floors of each kind. All other floors are bouncy.</summary>
    const int normalPlatformChance = 75, movingPlatformChance = 12, deadlyPlatformChance = 3;

    public Template normal, moving, deadly, bouncy;

    float lastX;
    float wait;

    public float platformSpeed { get; private set; }

    public IEnumerable<NsPlatform> Floors => Node.Children.Select(floor => floor.Get<NsPlatform>()!);

    /// <summary>Returns the next safe floor below the panda.</summary>
    public NsPlatform? FloorBelow(NsPlayer player) => Floors
        .Where(floor => floor is not NsDeadlyPlatform && floor.Node.Position2D.Y < player.Node.Position2D.Y - NsPlayer.Height)
        .MaxBy(floor => floor.Node.Position2D.Y);

    public bool IsRising { get; private set; }

    /// <summary>Height below the window at which floors and coins appear.</summary>
    public float Below => VisibleArea.Window(World).Min.Y - 0.6f;

    public void Clear()
    {
        foreach (var floor in Node.Children) floor.Destroy();
        (platformSpeed, lastX, IsRising) = (FirstSpeed, 0, false);
    }

    /// <summary>Creates the first floors, which don't move yet. There are more of them in a taller window.</summary>
    public void StartGeneration()
    {
        Spawn(normal, new(0, FirstFloor));
        var next = FirstFloor - spawnInterval * FirstSpeed;
        for (; next > Below; next -= spawnInterval * FirstSpeed) SpawnRow(normal, next);
        wait = (Below - next) / FirstSpeed;
    }

    public void Rise()
    {
        IsRising = true;
        foreach (var floor in Floors) floor.moveSpeed = platformSpeed;
    }

    /// <summary>Stops all floors.</summary>
    public void StopGeneration()
    {
        IsRising = false;
        foreach (var floor in Floors) floor.Body.Velocity = default;
    }

    /// <param name="score">Number of floors that the panda has passed.</param>
    public void Advance(int score)
    {
        if (!IsRising) return;
        foreach (var floor in Node.Children)
            if (floor.Position2D.Y > despawnY) floor.Destroy();
        wait -= Time.Delta;
        if (wait > 0) return;
        wait += MathF.Max(spawnInterval - IntervalByFloor * score, ShortestInterval);
        if (score > 0 && score % speedIncreaseInterval == 0) SpeedUp();
        SpawnRow(Kind(Random.Range(0, 100)), Below);
    }

    /// <summary>Creates the next floor. If that floor is deadly, a safe one also appears on the other side.</summary>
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
        foreach (var floor in Floors) floor.moveSpeed = platformSpeed;
    }

    Template Kind(int draw) =>
        draw < normalPlatformChance ? normal
        : draw < normalPlatformChance + movingPlatformChance ? moving
        : draw < normalPlatformChance + movingPlatformChance + deadlyPlatformChance ? deadly : bouncy;

    void Spawn(Template kind, Vector2 position) => kind.Instantiate(Node, new(position, 0)).Get<NsPlatform>()!.moveSpeed = IsRising ? platformSpeed : 0;
}
