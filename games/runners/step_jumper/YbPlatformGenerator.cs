namespace Whale.Runners.StepJumper;

/// <summary>Adds floes ahead of the penguin. Each is one or two steps after the previous one, and some have a coin.</summary>
public sealed class YbPlatformGenerator : Component
{
    /// <summary>Vertical position of all ice floes.</summary>
    const float platformY = -1;

    /// <summary>Distance from the penguin at which a floe is off-screen.</summary>
    const float distant = 15;

    static readonly Vector3 coinOffset = new(0, 1, 0);

    public const float stepDistance = 2;
    const float coinSpawnChance = 0.3f;

    public Template platformTemplate, coinTemplate;

    /// <summary>The two most recent distances between neighbouring floes, in steps.</summary>
    (int Last, int Before) gaps;

    float lastX;

    public void ResetPlatforms()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        gaps = default;
        lastX = YbPlayer.startPosition.X;
        CreatePlatform();
        BuildNext(1);
        EnsurePlatformsAhead(lastX);
    }

    /// <summary>Adds floes up to the edge of the screen, and removes those far behind.</summary>
    public void EnsurePlatformsAhead(float x)
    {
        while (lastX < x + distant) BuildNext(NextGap());
        foreach (var platform in Node.Children)
            if (platform.Position2D.X < x - distant) platform.Destroy();
    }

    /// <summary>Returns the floe at a position, or null.</summary>
    public Node? PlatformAt(float x) => Node.Children.FirstOrDefault(platform => MathF.Abs(platform.Position2D.X - x) < stepDistance / 4);

    /// <summary>Returns the distance to the next floe in steps. It is never the same three times in a row.</summary>
    int NextGap()
    {
        var gap = Random.Range(1, 3);
        return gaps == (gap, gap) ? 3 - gap : gap;
    }

    void BuildNext(int gap)
    {
        gaps = (gap, gaps.Last);
        lastX += gap * stepDistance;
        var platform = CreatePlatform();
        if (Random.Chance(coinSpawnChance)) coinTemplate.Instantiate(platform, coinOffset);
    }

    Node CreatePlatform() => platformTemplate.Instantiate(Node, new(lastX, platformY, 0));
}
