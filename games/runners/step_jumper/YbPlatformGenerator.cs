namespace Whale.Runners.StepJumper;

/// <summary>Lays floes ahead of the penguin, each one or two steps after the one before, and some with a coin.</summary>
public sealed class YbPlatformGenerator : Component
{
    /// <summary>Of every floe.</summary>
    const float platformY = -1;

    /// <summary>What is so far behind is out of sight.</summary>
    const float distant = 15;

    static readonly Vector3 coinOffset = new(0, 1, 0);

    /// <summary>In units.</summary>
    public const float stepDistance = 2;

    const float coinSpawnChance = 0.3f;

    public Template platformTemplate, coinTemplate;

    /// <summary>In steps: the last one, and the one before.</summary>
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

    /// <summary>As far as the child can see.</summary>
    public void EnsurePlatformsAhead(float x)
    {
        while (lastX < x + distant) BuildNext(NextGap());
        foreach (var platform in Node.Children)
            if (platform.Position2D.X < x - distant) platform.Destroy();
    }

    /// <summary>The floe at a place, if there is one.</summary>
    public Node? PlatformAt(float x) => Node.Children.FirstOrDefault(platform => MathF.Abs(platform.Position2D.X - x) < stepDistance / 4);

    /// <summary>Never the same three times in a row.</summary>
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
