namespace Whale.Shooters.PlaneWar;

/// <summary>
/// The waves of enemies and their flight paths. The screen reaches from (-8.9, -5) to (8.9, 5). The paths avoid its upper corners, because
/// labels would hide the enemies there.
/// </summary>
public static class Waves
{
    static readonly Vector2[] Across = [new(-13, 0.4f), new(-7, 1.4f), new(-1, 2.8f), new(6, 1.2f), new(13, 1.6f)];

    static readonly Vector2[] Bowl =
    [
        new(-1.4f, 7), new(-1.9f, 3.5f), new(-5.6f, 1.2f), new(0, 0.4f), new(5.6f, 1.2f), new(1.9f, 3.5f), new(1.4f, 7),
    ];

    static readonly Vector2[] LoopTheLoop =
    [
        new(-13, 1.5f), new(0, 0.8f), new(2.3f, 2.4f), new(0, 3.9f), new(-2.3f, 2.4f), new(0, 0.8f), new(13, 1.5f),
    ];

    static readonly Vector2[] Zigzag =
    [
        new(-13, 1.6f), new(-8, 0.6f), new(-4, 2.4f), new(0, 0.4f), new(4, 2.4f), new(8, 0.6f), new(13, 1.6f),
    ];

    static readonly Vector2[] Snake =
    [
        new(13, 0.8f), new(7, 1.6f), new(0, 3.2f), new(-6.5f, 1.4f), new(-6.5f, 0.4f), new(0, 0.8f), new(8, 0.4f), new(13, -1),
    ];

    static readonly Vector2[] Carousel =
    [
        new(0, 7), new(1.9f, 3.5f), new(4.8f, 1.8f), new(5.6f, 0.8f), new(0, 0.2f),
        new(-5.6f, 0.8f), new(-4.8f, 1.8f), new(-1.9f, 3.5f), new(0, 7),
    ];

    static readonly Vector2[] Dive = [new(-1.4f, 7), new(-1.9f, 3.5f), new(-5, 0.4f), new(-8, -2.6f), new(-13, -2)];

    static readonly Vector2[] Swoop = [new(13, 2), new(6, 0), new(0, -1.4f), new(-6, 0), new(-13, 2)];

    /// <summary>The waves at the start of a round. <see cref="EnemyWave"/> explains the numbers.</summary>
    public static readonly EnemyWave[] Timeline =
    [
        new(timeToStart: 1, Templates.Ladybird, count: 4, timeBetween: 1.6f, speed: 8, Across),
        new(timeToStart: 8, Templates.Ladybird, count: 4, timeBetween: 1.6f, speed: 8, Mirrored(Across)),
        new(timeToStart: 8, Templates.Ladybird, count: 5, timeBetween: 1.4f, speed: 8, Bowl),
        new(timeToStart: 8, Templates.Butterfly, count: 4, timeBetween: 1.6f, speed: 9, LoopTheLoop),
        new(timeToStart: 8, Templates.Ladybird, count: 5, timeBetween: 1.3f, speed: 8, Mirrored(Bowl)),
        new(timeToStart: 7, Templates.Beetle, count: 3, timeBetween: 2, speed: 7, Snake),
        new(timeToStart: 8, Templates.Ladybird, count: 5, timeBetween: 1.2f, speed: 9, Zigzag, shotChance: 20),
        new(timeToStart: 7, Templates.Butterfly, count: 5, timeBetween: 1.3f, speed: 10, Mirrored(LoopTheLoop)),
        // These beetles shoot only near the highest point of their path, which they reach after 4 s.
        new(timeToStart: 7, Templates.Beetle, count: 4, timeBetween: 1.8f, speed: 7, Mirrored(Snake),
            shotChance: 50, shotTimeMin: 3.5f, shotTimeMax: 4.5f),
        new(timeToStart: 8, Templates.Butterfly, count: 4, timeBetween: 1.4f, speed: 9, Carousel, rotationByPath: false, Loop: true),
        new(timeToStart: 8, Templates.Ladybird, count: 3, timeBetween: 1.4f, speed: 11, Dive),
        new(timeToStart: 5, Templates.Ladybird, count: 3, timeBetween: 1.4f, speed: 11, Mirrored(Dive)),
    ];

    /// <summary>
    /// The waves after the end of the timeline. They repeat endlessly, and get a little faster each time until they reach a limit. None of
    /// them uses <c>Loop</c>, so that surviving enemies leave.
    /// </summary>
    public static readonly EnemyWave[] Endless =
    [
        new(timeToStart: 7, Templates.Beetle, count: 4, timeBetween: 1.6f, speed: 8, Across, shotChance: 50),
        new(timeToStart: 6, Templates.Butterfly, count: 6, timeBetween: 1, speed: 10, Zigzag, shotChance: 20),
        new(timeToStart: 7, Templates.Ladybird, count: 5, timeBetween: 1.2f, speed: 9, Swoop),
        new(timeToStart: 7, Templates.Beetle, count: 4, timeBetween: 1.6f, speed: 8, Mirrored(Bowl), shotChance: 50),
        new(timeToStart: 6, Templates.Ladybird, count: 6, timeBetween: 1, speed: 10, LoopTheLoop, shotChance: 40),
        new(timeToStart: 7, Templates.Butterfly, count: 4, timeBetween: 1.2f, speed: 12, Dive),
        new(timeToStart: 5, Templates.Butterfly, count: 4, timeBetween: 1.2f, speed: 12, Mirrored(Dive)),
        new(timeToStart: 6, Templates.Ladybird, count: 5, timeBetween: 1.2f, speed: 9, Mirrored(Carousel), shotChance: 50),
        new(timeToStart: 7, Templates.Beetle, count: 5, timeBetween: 1.4f, speed: 8, Mirrored(Snake), shotChance: 60),
        new(timeToStart: 7, Templates.Butterfly, count: 5, timeBetween: 1.1f, speed: 10, Mirrored(Swoop)),
        new(timeToStart: 6, Templates.Ladybird, count: 7, timeBetween: 0.9f, speed: 10, Mirrored(Zigzag), shotChance: 50),
        new(timeToStart: 7, Templates.Beetle, count: 4, timeBetween: 1.5f, speed: 8, Mirrored(LoopTheLoop), shotChance: 60),
    ];

    static Vector2[] Mirrored(Vector2[] path) => [.. path.Select(point => point with { X = -point.X })];
}
