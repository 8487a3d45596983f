namespace Whale.TapGames.RisingBall;

/// <summary>
/// Creates and moves all platforms. They rise from below, faster with each point. The round ends if a platform carries the ball up to the
/// red spikes. The name of the class means "platform", but a single one is a <see cref="Platform"/>.
/// </summary>
public sealed class pingtai : Component
{
    /// <summary>Vertical distance between two platforms, in units.</summary>
    const float PlatformDistance = 2;

    /// <summary>New platforms are added until the lowest one is at least this far below the ball.</summary>
    const float MinDistanceBelowBall = 8;

    /// <summary>The spikes are at most this far above the ball.</summary>
    const float MaxSpikesDistance = 3;

    // Platforms are counted from 0.

    /// <summary>From this platform on, the gaps consist of two parts instead of three.</summary>
    const int FirstPlatformWithNarrowGap = 20;

    const int FirstPlatformWithRedPart = 4;

    /// <summary>After this many further platforms, one more part is red.</summary>
    const int PlatformsPerRedPart = 10;

    const int MaxRedParts = 3;

    /// <summary>Number of parts that are never red in each direction, including the part on which the ball lands.</summary>
    const int HarmlessParts = 3;

    /// <summary>Red parts of a platform are only placed where at least this many of them fit.</summary>
    const int MinRoomForRed = 2;

    /// <summary>Speed at which the platforms rise at the start of a round, in units per second.</summary>
    public float platformSpeed = 0.2f;

    /// <summary>Platforms that the ball hasn't passed yet, from top to bottom.</summary>
    readonly List<Platform> activePlatforms = [];

    /// <summary>Number of platforms created in this round.</summary>
    int createdCount;

    /// <summary>Vertical position of the tips of the spikes above the ball, not of the highest platform.</summary>
    public float Top { get; private set; }

    public IReadOnlyList<Platform> Platforms => activePlatforms;

    /// <summary>Returns the speed at which the platforms rise, in units per second. It grows up to six times the initial speed.</summary>
    public float SpeedAt(int score) => platformSpeed * MathF.Min(1 + 0.06f * score, 6);

    /// <summary>Replaces all platforms with those of a new round.</summary>
    public void Begin()
    {
        foreach (var platform in Node.Children) platform.Destroy();
        activePlatforms.Clear();
        createdCount = 0;
        // The ball starts in the air. The spikes wait at their distance above the first platform, on which the ball will land.
        const float firstPlatformY = 0;
        Top = firstPlatformY + Player.Radius + MaxSpikesDistance;
        Fill(ballY: firstPlatformY);
    }

    /// <summary>Moves all platforms up, and lets the spikes follow a ball that has fallen.</summary>
    public void Rise(float distance, float ballY)
    {
        foreach (var platform in activePlatforms) platform.Node.Position += new Vector3(0, distance, 0);
        Top = MathF.Min(Top, ballY + MaxSpikesDistance);
        Fill(ballY);
    }

    /// <summary>Removes a platform through which the ball has fallen.</summary>
    public void Remove(Platform platform)
    {
        activePlatforms.Remove(platform);
        platform.Vanish();
    }

    /// <summary>Adds platforms below the others until there are enough of them below the ball.</summary>
    void Fill(float ballY)
    {
        if (activePlatforms.Count == 0) CreatePlatform(y: 0);
        while (LowestY() > ballY - MinDistanceBelowBall) CreatePlatform(LowestY() - PlatformDistance);

        float LowestY() => activePlatforms[^1].Node.Position.Y;
    }

    void CreatePlatform(float y)
    {
        var node = Node.AddChild("Platform");
        node.LocalPosition = new(0, y, 0);
        var randomParts = RandomParts(createdCount);
        var material = Props.HarmlessMaterials[createdCount % Props.HarmlessMaterials.Length];
        activePlatforms.Add(node.Add(new Platform { Parts = randomParts, HarmlessMaterial = material }));
        createdCount++;
    }

    /// <summary>
    /// Returns the random parts of a new platform. Red parts are on only one side of the gap, so that the ball can reach the gap from the
    /// other side.
    /// </summary>
    /// <param name="number">Number of platforms created before in this round.</param>
    PlatformPart[] RandomParts(int number)
    {
        var gapWidth = number < FirstPlatformWithNarrowGap ? 3 : 2;
        // The gap of the first platform is always right beside the ball. Later gaps start at any part from 2 to 8.
        var gapStart = number == 0 ? 1 : Random.Range(2, 8 + 1);
        var parts = new PlatformPart[Platform.PartCount];
        Array.Fill(parts, PlatformPart.Harmless);
        Array.Fill(parts, PlatformPart.Gap, gapStart, gapWidth);

        var sides = PossibleRedParts(parts);
        var possibleRedParts = Random.Pick(sides);
        var redCount = Math.Min(RedCount(number), possibleRedParts.Count);
        for (var i = 0; i < redCount; i++)
        {
            var redPart = Random.Pick(possibleRedParts);
            parts[redPart] = PlatformPart.Red;
            possibleRedParts.Remove(redPart);
        }
        return parts;
    }

    /// <summary>Returns how many parts of a platform are red.</summary>
    /// <param name="number">Number of platforms created before in this round.</param>
    static int RedCount(int number)
    {
        if (number < FirstPlatformWithRedPart) return 0;
        var additionalRedParts = (number - FirstPlatformWithRedPart) / PlatformsPerRedPart;
        return Math.Min(1 + additionalRedParts, MaxRedParts);
    }

    /// <summary>
    /// Returns the indices of the parts that may become red, in one list for each side of the gap. A side with fewer than
    /// <see cref="MinRoomForRed"/> of these parts is left out.
    /// </summary>
    List<int>[] PossibleRedParts(PlatformPart[] parts)
    {
        var landingPart = 0; // The round begins with the ball above this part.
        if (activePlatforms.Count > 0)
        {
            // The ball can fall through any part of the gap above. It is assumed to fall through the second one, and HarmlessParts leaves
            // room for the others.
            var gapStart = Array.IndexOf(activePlatforms[^1].Parts, PlatformPart.Gap);
            landingPart = gapStart + 1;
        }
        var forwards = PathToGap(parts, landingPart, step: 1);
        var backwards = PathToGap(parts, landingPart, step: -1);
        var hasRoomOnBothSides = Math.Min(forwards.Count, backwards.Count) >= MinRoomForRed;
        if (hasRoomOnBothSides) return [forwards, backwards];
        var longerSide = forwards.Count >= backwards.Count ? forwards : backwards;
        return [longerSide];
    }

    /// <summary>Returns the indices of the parts from the landing part to the gap, without the <see cref="HarmlessParts"/>.</summary>
    /// <param name="step">1 follows the indices upwards around the ring, and -1 downwards.</param>
    static List<int> PathToGap(PlatformPart[] parts, int landingPart, int step)
    {
        var path = new List<int>();
        var part = landingPart;
        while (parts[part] != PlatformPart.Gap)
        {
            path.Add(part);
            part = (part + step + Platform.PartCount) % Platform.PartCount;
        }
        return [.. path.Skip(HarmlessParts)];
    }
}
