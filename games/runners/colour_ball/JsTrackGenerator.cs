namespace Whale.Runners.ColourBall;

/// <summary>Adds sections of track ahead of the ball, each with a gate and some rows of balls, and removes those behind.</summary>
public sealed class JsTrackGenerator : Component
{
    const float trackSectionLength = 50, generateDistance = 200, deleteDistance = 50;

    /// <summary>Distance from the start of a section to its gate.</summary>
    const float platformOffset = 25;

    const int minBallsPerSection = 3, maxBallsPerSection = 5;

    /// <summary>Minimum distance between two rows, so that the child can react. A row that would be nearer is skipped.</summary>
    const float minBallSpacing = 12;

    /// <summary>Length of the ball-free stretch in front of each gate.</summary>
    const float BeforeGate = 5;

    /// <summary>Length of the ball-free stretch behind each gate. It gives the child time to find a ball of the new colour.</summary>
    const float BehindGate = 13;

    /// <summary>Length of the ball-free stretch at the start of a run. It gives the child time to look around.</summary>
    const float ClearStart = 28;

    const float ballHeight = 1;

    public static readonly float[] lanePositions = [-3, 0, 3];

    public Template trackSection, targetBall, platform;
    public Node player;

    readonly Queue<Node> trackSections = [];
    float lastTrackEndZ, lastRowZ;

    /// <summary>Returns the next ball of this colour, or null if there is none within the distance <paramref name="sight"/>.</summary>
    public JsTargetBall? NextBall(Color color, float sight)
    {
        var here = player.Position.Z;
        return Node.GetAllInChildren<JsTargetBall>().Find(ball => ball.ballColor == color && ball.Node.Position.Z > here && ball.Node.Position.Z < here + sight);
    }

    public void ResetTrack()
    {
        foreach (var section in trackSections) section.Destroy();
        trackSections.Clear();
        (lastTrackEndZ, lastRowZ) = (0, float.NegativeInfinity);
    }

    protected override void OnUpdate()
    {
        var ballZ = player.Position.Z;
        while (lastTrackEndZ - ballZ < generateDistance) GenerateTrackSection();
        if (ballZ - trackSections.Peek().Position.Z > trackSectionLength + deleteDistance) trackSections.Dequeue().Destroy();
    }

    /// <summary>
    /// Adds a section of track. The first gate of a run keeps the ball's colour, so that the child doesn't have to learn two rules at once.
    /// </summary>
    void GenerateTrackSection()
    {
        var section = trackSection.Instantiate(Node, new(0, 0, lastTrackEndZ));
        var gate = platform.Instantiate(section, new(0, 0.5f, platformOffset)).Get<JsPlatform>()!;
        gate.platformColor = lastTrackEndZ == 0 ? Props.Blue : Random.Pick(Props.Colors);
        GenerateTargetBalls(section);
        trackSections.Enqueue(section);
        lastTrackEndZ += trackSectionLength;
    }

    void GenerateTargetBalls(Node section)
    {
        var count = Random.Range(minBallsPerSection, maxBallsPerSection + 1);
        var first = (trackSectionLength - minBallSpacing * (count - 1)) / 2;
        for (var i = 0; i < count; i++)
        {
            var x = AwayFromGate(first + minBallSpacing * i);
            var z = lastTrackEndZ + x;
            if (z < ClearStart || z - lastRowZ < minBallSpacing) continue;
            lastRowZ = z;
            var colors = Props.Colors.ToArray();
            Random.Shuffle(colors);
            for (var lane = 0; lane < lanePositions.Length; lane++)
                targetBall.Instantiate(section, new(lanePositions[lane], ballHeight, x)).Get<JsTargetBall>()!.ballColor = colors[lane];
        }
    }

    static float AwayFromGate(float x) =>
        x > platformOffset - BeforeGate && x < platformOffset + BehindGate ? platformOffset + BehindGate : x;
}
