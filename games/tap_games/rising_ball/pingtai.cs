namespace Whale.TapGames.RisingBall;

/// <summary>
/// Creates platforms that rise from below, faster with each point. The round ends if a platform carries the ball up to the red spikes.
/// </summary>
public sealed class pingtai : Component
{
    /// <summary>Distance between two platforms, in units.</summary>
    public const float Gap = 2;

    /// <summary>New platforms are added until the lowest one is at least this far below the ball.</summary>
    const float Below = 8;

    /// <summary>The spikes are at most this far above the ball.</summary>
    const float Above = 3;

    /// <summary>Red parts of a platform are only placed where at least this many of them fit.</summary>
    const int MinRoomForRed = 2;

    readonly List<Platform> activePlatforms = [];
    int created;

    /// <summary>Height of the tips of the spikes.</summary>
    public float Top { get; private set; }

    public IReadOnlyList<Platform> Platforms => activePlatforms;

    /// <summary>Units per second.</summary>
    public static float SpeedAt(int score) => MathF.Min(0.2f + 0.012f * score, 1.2f);

    public void Begin()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        activePlatforms.Clear();
        (created, Top, Node.LocalRotation) = (0, Above + Player.Radius, Quaternion.Identity);
        Fill(ball: 0);
    }

    public void Rise(float distance, float ball)
    {
        foreach (var platform in activePlatforms) platform.Node.Position += new Vector3(0, distance, 0);
        Top = MathF.Min(Top, ball + Above);
        Fill(ball);
    }

    public void Recycle(Platform platform)
    {
        activePlatforms.Remove(platform);
        platform.Vanish();
    }

    void Fill(float ball)
    {
        while (activePlatforms.Count == 0 || activePlatforms[^1].Node.Position.Y > ball - Below)
            CreatePlatform(activePlatforms.Count == 0 ? 0 : activePlatforms[^1].Node.Position.Y - Gap);
    }

    void CreatePlatform(float y)
    {
        var platform = Node.AddChild("Platform");
        platform.LocalPosition = new(0, y, 0);
        activePlatforms.Add(platform.Add(new Platform { Parts = Draw(created), Bar = Props.Bars[created++ % Props.Bars.Length] }));
    }

    /// <summary>
    /// Returns the parts of a new platform. Red parts are on only one side of the gap, so that the ball can reach the gap from the other
    /// side.
    /// </summary>
    PlatformPart[] Draw(int number)
    {
        var (gap, enemies) = (number < 20 ? 3 : 2, Math.Min((number + 6) / 10, 3));
        var (parts, first) = (new PlatformPart[Platform.Count], number == 0 ? 1 : Random.Range(2, Platform.Count - 3));
        Array.Fill(parts, PlatformPart.Bar);
        for (var i = 0; i < gap; i++) parts[first + i] = PlatformPart.Gap;
        var red = Random.Pick(Paths(parts));
        for (; enemies > 0 && red.Count > 0; enemies--)
        {
            var item = Random.Pick(red);
            parts[item] = PlatformPart.Enmy;
            red.Remove(item);
        }
        return parts;
    }

    /// <summary>
    /// Returns the indices of the parts that may become red, in one list for each side of the gap. A side with fewer than
    /// <see cref="MinRoomForRed"/> of these parts is left out.
    /// </summary>
    List<int>[] Paths(PlatformPart[] parts)
    {
        var landing = activePlatforms.Count > 0 ? Array.IndexOf(activePlatforms[^1].Parts, PlatformPart.Gap) + 1 : 0;
        var paths = new[] { PathInDirection(1), PathInDirection(-1) };
        return paths.Min(path => path.Count) >= MinRoomForRed ? paths : [paths.MaxBy(path => path.Count)!];

        List<int> PathInDirection(int step)
        {
            var path = new List<int>();
            for (var i = landing; parts[i] != PlatformPart.Gap; i = (i + step + Platform.Count) % Platform.Count) path.Add(i);
            return [.. path.Skip(3)];
        }
    }
}
