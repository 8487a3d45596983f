namespace Whale.Runners.ColourBall;

/// <summary>Adds sections of track ahead of the ball, each with a gate and some rows of balls, and removes those behind.</summary>
public sealed class JsTrackGenerator : Component
{
    public const float trackSectionLength = 50;

    /// <summary>The track always reaches at least this far ahead of the ball.</summary>
    const float generateDistance = 200;

    /// <summary>A section is removed when its end is this far behind the ball.</summary>
    const float deleteDistance = 50;

    /// <summary>Length of the ball-free stretch in front of each gate.</summary>
    const float FreeLengthBeforeGate = 5;

    /// <summary>
    /// Length of the ball-free stretch behind each gate. It gives the child time to find a ball of the new colour, even if they notice the
    /// gate only when their own ball changes.
    /// </summary>
    const float FreeLengthBehindGate = 22;

    /// <summary>Length of the ball-free stretch at the start of a run. It gives the child time to look around.</summary>
    const float FreeLengthAtStart = 28;

    /// <summary>Height of the balls' centres.</summary>
    const float ballHeight = 1;

    /// <summary>Horizontal positions of the lanes, from left to right.</summary>
    public static readonly float[] lanePositions = [-3, 0, 3];

    /// <summary>Distance from the start of a section to its gate.</summary>
    public float platformOffset = 25;

    // Despite their names, these two are the range of the number of rows that a section should have. Each row has one ball in each lane. By
    // default, only two rows have room, because none may be close to a gate.
    public int minBallsPerSection = 3;
    public int maxBallsPerSection = 5;

    /// <summary>Minimum distance between two rows, so that the child can react. A row that would be nearer is skipped.</summary>
    public float minBallSpacing = 12;

    public Template trackSection, targetBall;

    /// <summary>The gate that changes the colour of the player's ball.</summary>
    public Template platform;

    public JsGameManager game;

    /// <summary>The player's ball.</summary>
    public Node player;

    readonly Queue<Node> trackSections = [];

    float lastTrackEndZ;
    float lastRowZ;

    /// <summary>Returns the next ball of this colour, or null if there is none within the distance <paramref name="sight"/>.</summary>
    public JsTargetBall? NextBall(Color color, float sight)
    {
        var playerZ = player.Position.Z;
        // The balls are in the order in which they were added, so the first match is also the nearest.
        return Node.GetAllInChildren<JsTargetBall>().Find(IsInSight);

        bool IsInSight(JsTargetBall ball)
        {
            var ballZ = ball.Node.Position.Z;
            return ball.ballColor == color && ballZ > playerZ && ballZ < playerZ + sight;
        }
    }

    public void ResetTrack()
    {
        foreach (var section in trackSections) section.Destroy();
        trackSections.Clear();
        lastTrackEndZ = 0;
        lastRowZ = float.NegativeInfinity;
    }

    protected override void OnUpdate()
    {
        var playerZ = player.Position.Z;
        while (lastTrackEndZ - playerZ < generateDistance) GenerateTrackSection();
        var oldestStartZ = trackSections.Peek().Position.Z;
        if (playerZ - oldestStartZ > trackSectionLength + deleteDistance) trackSections.Dequeue().Destroy();
    }

    /// <summary>
    /// Adds a section of track. The first gate of a run keeps the ball's colour, so that the child doesn't have to learn two rules at once.
    /// </summary>
    void GenerateTrackSection()
    {
        var section = trackSection.Instantiate(Node, new(0, 0, lastTrackEndZ));
        var gate = platform.Instantiate(section, new(0, Props.GateY, platformOffset)).Get<JsPlatform>()!;
        var isFirst = lastTrackEndZ == 0;
        gate.platformColor = isFirst ? game.blueColor : Random.Pick(game.Colors);
        GenerateTargetBalls(section);
        trackSections.Enqueue(section);
        lastTrackEndZ += trackSectionLength;
    }

    /// <summary>Adds several rows of balls in the middle of a section.</summary>
    void GenerateTargetBalls(Node section)
    {
        // The last section ends where the new one starts.
        var sectionStartZ = lastTrackEndZ;
        var wantedRows = Random.Range(minBallsPerSection, maxBallsPerSection + 1);
        var rowsWithSpace = (int)(trackSectionLength / minBallSpacing) + 1;
        var rowCount = Math.Min(wantedRows, rowsWithSpace);
        // Few rows spread out over the section, except its two ends. Many rows have the minimum distance.
        var lengthWithoutEnds = trackSectionLength - 2 * minBallSpacing;
        var spacing = MathF.Max(minBallSpacing, lengthWithoutEnds / rowCount);
        var firstOffset = (trackSectionLength - spacing * (rowCount - 1)) / 2;
        for (var row = 0; row < rowCount; row++)
        {
            var offset = AwayFromGate(firstOffset + spacing * row);
            var z = sectionStartZ + offset;
            var isTooEarly = z < FreeLengthAtStart;
            // Also true if AwayFromGate has moved both the last row and this one, because both are at the same position then.
            var isTooNear = z - lastRowZ < minBallSpacing;
            if (isTooEarly || isTooNear) continue;
            AddRow(section, offset);
            lastRowZ = z;
        }
    }

    /// <summary>Moves a row behind a gate if it is too close to the gate.</summary>
    /// <param name="offset">Distance from the start of the section to the row.</param>
    float AwayFromGate(float offset)
    {
        // The gate of the previous section, which can be close to the start of this one, and the gate of this section.
        float[] gateOffsets = [platformOffset - trackSectionLength, platformOffset];
        foreach (var gateOffset in gateOffsets)
        {
            var isNearGate = offset > gateOffset - FreeLengthBeforeGate && offset < gateOffset + FreeLengthBehindGate;
            if (isNearGate) return gateOffset + FreeLengthBehindGate;
        }
        return offset;
    }

    /// <summary>Adds one ball of each colour, in random order.</summary>
    void AddRow(Node section, float offset)
    {
        Color[] colors = [.. game.Colors];
        Random.Shuffle(colors);
        for (var lane = 0; lane < lanePositions.Length; lane++)
        {
            var ball = targetBall.Instantiate(section, new(lanePositions[lane], ballHeight, offset));
            ball.Get<JsTargetBall>()!.ballColor = colors[lane];
        }
    }
}
