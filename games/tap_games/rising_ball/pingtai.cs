namespace Whale.TapGames.RisingBall;

/// <summary>Lets platforms rise from below, ever a little faster, and takes them away at the top.</summary>
public sealed class pingtai : Component
{
    /// <summary>Units between two platforms.</summary>
    public const float Gap = 2;

    /// <summary>So far below the ball there are platforms, and so far above it they are at most.</summary>
    const float Below = 8, Above = 2.6f;

    const float HighestAtFirst = 1.5f;

    readonly List<Platform> activePlatforms = [];
    int created;

    /// <summary>A platform that is higher vanishes, also below the ball.</summary>
    public float platformDeleteHeight { get; private set; } = HighestAtFirst;

    public IReadOnlyList<Platform> Platforms => activePlatforms;

    public static float SpeedAt(int score) => MathF.Min(0.3f + 0.008f * score, 0.8f);

    public void Begin()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        activePlatforms.Clear();
        (created, platformDeleteHeight, Node.LocalRotation) = (0, HighestAtFirst, Quaternion.Identity);
        Fill(ball: 0);
    }

    public void Rise(float way, float ball)
    {
        foreach (var platform in activePlatforms) platform.Node.Position += new Vector3(0, way, 0);
        platformDeleteHeight = MathF.Min(platformDeleteHeight, ball + Above);
        if (activePlatforms[0].Node.Position.Y > platformDeleteHeight) Recycle(activePlatforms[0]);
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

    /// <summary>The first ones are harmless and have a wide gap. Below a gap is nothing red, so that nobody falls on it unwarned.</summary>
    Part[] Draw(int number)
    {
        var (gap, enemies) = (number < 20 ? 3 : 2, Math.Min(number / 10, 3));
        var (parts, first) = (new Part[Platform.Count], Random.Range(2, Platform.Count - 3));
        Array.Fill(parts, Part.Bar);
        for (var i = 0; i < gap; i++) parts[first + i] = Part.Gap;
        for (; enemies > 0; enemies--)
        {
            var free = Enumerable.Range(0, Platform.Count).Where(i => parts[i] == Part.Bar && !IsBelowGap(i)).ToArray();
            parts[Random.Pick(free)] = Part.Enmy;
        }
        return parts;
    }

    bool IsBelowGap(int part) => activePlatforms.Count > 0
        && Enumerable.Range(part + Platform.Count - 1, 3).Any(i => activePlatforms[^1].Parts[i % Platform.Count] == Part.Gap);
}
