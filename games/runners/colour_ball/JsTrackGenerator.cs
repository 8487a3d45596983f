namespace Whale.Runners.ColourBall;

/// <summary>Lays the track ahead of the ball, each section with a gate and some rows of balls, and clears it away behind.</summary>
public sealed class JsTrackGenerator : Component
{
    /// <summary>No row stands nearer to where a run begins: the child first has to see what there is.</summary>
    const float ClearStart = 28;

    public Template trackSection;
    public Template targetBall;
    public Template platform;
    public int initialTrackCount = 5;
    public int maxTrackSections = 10;
    public float trackSectionLength = 50;
    public float generateDistance = 100;
    public float deleteDistance = 50;
    public float platformOffset = 25;
    public int minBallsPerSection = 3;
    public int maxBallsPerSection = 5;

    /// <summary>Of two rows that are nearer to each other the second one is left out: nobody could reach it.</summary>
    public float minBallSpacing = 12;

    public float ballHeight = 1;
    public float[] lanePositions = [-3, 0, 3];

    readonly Queue<Node> trackSections = [];
    float lastTrackEndZ;
    float lastRowZ = float.NegativeInfinity;
    bool isGenerating;
    Node? player;

    public void StartGeneration()
    {
        isGenerating = true;
        RefreshPlayerReference();
        var most = maxTrackSections + initialTrackCount;
        for (var i = 0; i < initialTrackCount && trackSections.Count < most; i++) GenerateTrackSection();
    }

    public void StopGeneration() => isGenerating = false;

    public void ResetTrack()
    {
        isGenerating = false;
        foreach (var section in trackSections) section.Destroy();
        trackSections.Clear();
        (lastTrackEndZ, lastRowZ) = (0, float.NegativeInfinity);
    }

    protected override void OnUpdate()
    {
        if (!isGenerating) return;
        if (!player)
        {
            RefreshPlayerReference();
            return;
        }
        var ballZ = player.Position.Z;
        if (lastTrackEndZ - ballZ < generateDistance && trackSections.Count < maxTrackSections) GenerateTrackSection();
        if (!trackSections.TryPeek(out var oldest)) return;
        if (oldest && ballZ - (oldest.Position.Z + trackSectionLength) <= deleteDistance) return;
        trackSections.Dequeue();
        oldest.Destroy();
    }

    void RefreshPlayerReference()
    {
        var ball = JsGameManager.Instance?.playerController;
        if (ball) player = ball.Node;
        else player = World.FindTagged("Player");
    }

    void GenerateTrackSection()
    {
        var section = trackSection.Make(Node, new(0, 0, lastTrackEndZ));
        lastTrackEndZ += trackSectionLength;
        trackSections.Enqueue(section);
        GeneratePlatform(section);
        GenerateTargetBalls(section);
    }

    void GeneratePlatform(Node section)
    {
        platform.Make(section, new(0, 0.5f, platformOffset)).Get<JsPlatform>()!.SetRandomColor();
    }

    void GenerateTargetBalls(Node section)
    {
        var count = Random.Range(minBallsPerSection, maxBallsPerSection + 1);
        var spacing = MathF.Max(minBallSpacing, (trackSectionLength - 2 * minBallSpacing) / count);
        var first = (trackSectionLength - spacing * (count - 1)) / 2;
        for (var i = 0; i < count; i++)
        {
            var place = AwayFromGate(first + spacing * i);
            var z = section.Position.Z + place;
            if (z < ClearStart || z - lastRowZ < minBallSpacing) continue;
            lastRowZ = z;
            var colors = ShuffleColors();
            var group = JsGameManager.Instance?.GetNextBallGroupId() ?? -1;
            for (var lane = 0; lane < lanePositions.Length; lane++)
            {
                var node = targetBall.Make(section, new(lanePositions[lane], ballHeight, place));
                if (node.Get<JsTargetBall>() is not { } ball) continue;
                ball.SetColor(colors[lane]);
                ball.ballGroupId = group;
            }
        }
    }

    float AwayFromGate(float place) => MathF.Abs(place - platformOffset) >= 5
        ? place
        : Math.Clamp(place + (place < platformOffset ? -5 : 5), 5, trackSectionLength - 5);

    Color[] ShuffleColors()
    {
        var colors = JsGameManager.Colors;
        Random.Shuffle(colors);
        return colors;
    }
}
