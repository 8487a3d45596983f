namespace Whale.Runners.StepJumper;

/// <summary>Adds floes ahead of the penguin. Each is one or two steps after the previous one, and some have a coin.</summary>
public sealed class YbPlatformGenerator : Component
{
    /// <summary>Vertical position of all ice floes.</summary>
    const float platformY = -1;

    /// <summary>Distance from the penguin at which a floe is off-screen.</summary>
    const float OffScreenDistance = 15;

    /// <summary>Position of a coin, relative to its floe.</summary>
    static readonly Vector3 coinOffset = new(0, 1, 0);

    /// <summary>Length of a step, in units. The picture of a floe is 1.75 units wide.</summary>
    public float stepDistance = 2;

    /// <summary>Probability of a coin on each floe, from 0 to 1.</summary>
    public float coinSpawnChance = 0.3f;

    public Template platformTemplate, coinTemplate;

    // Distances between the most recent floes, in steps.
    int lastGap, gapBeforeLast;

    /// <summary>Horizontal position of the most recent floe.</summary>
    float lastX;

    public void ResetPlatforms()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        lastGap = 0;
        gapBeforeLast = 0;
        lastX = YbPlayer.startPosition.X;
        CreatePlatformAtLastX();
        AddPlatformAfterGap(steps: 1); // Every run starts with a short jump.
        EnsurePlatformsAhead(YbPlayer.startPosition.X);
    }

    /// <summary>Adds floes up to the edge of the screen, and removes those far behind.</summary>
    /// <param name="x">The penguin's position.</param>
    public void EnsurePlatformsAhead(float x)
    {
        while (lastX < x + OffScreenDistance) AddPlatformAfterGap(RandomGap());
        foreach (var platform in Node.Children)
        {
            if (platform.Position2D.X < x - OffScreenDistance) platform.Destroy();
        }
    }

    /// <summary>Returns the floe at a position, or null.</summary>
    public Node? PlatformAt(float x) => Node.Children.FirstOrDefault(platform => MathF.Abs(platform.Position2D.X - x) < stepDistance / 4);

    /// <summary>Returns the distance to the next floe in steps. It is never the same three times in a row.</summary>
    int RandomGap()
    {
        const int maxGap = 2;
        var gap = Random.Range(1, maxGap + 1);
        var isThirdTime = lastGap == gap && gapBeforeLast == gap;
        var otherGap = 3 - gap; // 2 instead of 1, and 1 instead of 2
        return isThirdTime ? otherGap : gap;
    }

    /// <summary>Adds a floe after the last one, sometimes with a coin.</summary>
    /// <param name="steps">Distance from the last floe.</param>
    void AddPlatformAfterGap(int steps)
    {
        gapBeforeLast = lastGap;
        lastGap = steps;
        lastX += steps * stepDistance;
        var platform = CreatePlatformAtLastX();
        if (Random.Chance(coinSpawnChance)) coinTemplate.Instantiate(platform, coinOffset);
    }

    /// <summary>Creates a floe at <see cref="lastX"/>.</summary>
    Node CreatePlatformAtLastX() => platformTemplate.Instantiate(Node, new(lastX, platformY, 0));
}
