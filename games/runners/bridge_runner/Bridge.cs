namespace Whale.Runners.BridgeRunner;

/// <summary>Lays planks ahead of the runner and removes those behind. Straight sections lead forward and to the left alternately.</summary>
public sealed class Bridge : Component
{
    /// <summary>Width of the bridge, and of each plank.</summary>
    public const float Width = 4;

    /// <summary>Length of a plank in the runner's direction.</summary>
    public const float Length = 6;

    static readonly Vector3 Forward = Vector3.UnitZ;
    static readonly Vector3 Left = -Vector3.UnitX;

    /// <summary>Distance behind the runner at which a plank is removed.</summary>
    const float RemovalDistance = 24;

    /// <summary>Number of planks at the start of a run up to the one on which the runner stands.</summary>
    const int PlanesUpToRunner = 4;

    /// <summary>Number of planks ahead of the runner at the start of a run. None of them slides.</summary>
    const int initialPlanes = 5;

    const int totalPlaneOnScene = 18;

    /// <summary>Minimum number of planks in a straight section, before its corner.</summary>
    const int minPlaneNumber = 8;

    /// <summary>The number of planks in a straight section stays below this.</summary>
    const int maxPlaneNumber = 10;

    /// <summary>Largest distance by which a plank slides to each side.</summary>
    const float maxAmplitude = 5;

    // Despite their names, these two are the shortest and the longest time of a slide in one direction, in seconds.
    const float minPlaneSpeed = 2.5f;
    const float maxPlaneSpeed = 3.1f;

    /// <summary>Probability of a group of sliding planks at the start of a run.</summary>
    const float firstMovingPlaneFrequency = 0.9f;

    /// <summary>Minimum of <see cref="movingPlaneFrequency"/>.</summary>
    const float limitMovingPlaneFrequency = 0.5f;

    /// <summary>
    /// Despite its name, this is the value by which <see cref="movingPlaneFrequency"/> decreases whenever the groups get larger.
    /// </summary>
    const float amplitudeDecreases = 0.1f;

    /// <summary>Probability of a coin above a plank that doesn't slide.</summary>
    const float goldFrequency = 0.03f;

    /// <summary>Each time this many groups of sliding planks have been added, the groups get larger.</summary>
    const int bridgeNumber = 5;

    /// <summary>Maximum number of sliding planks in a group. Nobody could stop more of them in time.</summary>
    const int maxPlanesInGroup = 3;

    readonly List<jxqPlaneController> planes = [];

    /// <summary>Parent of all planks and coins of the current run.</summary>
    Node? run;

    /// <summary>Position of the next plank.</summary>
    Vector3 planePosition;

    /// <summary>Direction of the section that is being built.</summary>
    Vector3 direction;

    /// <summary>The current section ends with a corner when <see cref="countPlane"/> reaches this number.</summary>
    int planeNumber;

    /// <summary>Number of planks and groups in the current section so far, without the first plank after a corner.</summary>
    int countPlane;

    /// <summary>Number of groups of sliding planks since the start of the run.</summary>
    int countMovingPlane;

    /// <summary>Probability of a group of sliding planks, wherever one is possible.</summary>
    float movingPlaneFrequency;

    bool isWinter;

    /// <summary>Position of the runner. Planks far behind this position are removed.</summary>
    public Vector3 RunnerPosition { get; set; }

    /// <summary>The plank that the next tap stops. Null until the next sliding plank is on the screen.</summary>
    public jxqPlaneController? NextMovingPlane =>
        planes.Find(plane => plane.IsMoving && plane.IsAheadOf(RunnerPosition) && plane.IsVisible);

    public jxqPlaneController? PlaneAt(Vector3 position) => planes.Find(plane => plane.Covers(position));

    /// <summary>Returns a point on the bridge ahead of the runner. The distance depends on the direction of the bridge.</summary>
    /// <param name="forward">Distance in planks if the bridge leads forward.</param>
    /// <param name="left">Distance in planks if the bridge leads to the left.</param>
    public Vector3 PositionAhead(int forward, int left)
    {
        var nextIndex = planes.FindIndex(plane => plane.IsAheadOf(RunnerPosition));
        var next = planes[nextIndex];
        // There may be a corner ahead. The direction of the bridge behind it counts as soon as the corner is near enough.
        var leadsForward = planes[nextIndex + left].Direction == Forward;
        var distance = leadsForward ? forward : left;

        // The point moves on by one plank while the runner crosses one. Meanwhile, the fraction falls from 1 to 0: it is the distance from
        // the runner to the near edge of the next plank, in planks. That edge is half a plank before the middle.
        var remainingFraction = Vector3.Dot(next.Home - RunnerPosition, next.Direction) / Length - 0.5f;
        var goal = planes[nextIndex + distance].Home;
        var previousGoal = planes[nextIndex + distance - 1].Home;
        return Vector3.Lerp(goal, previousGoal, remainingFraction);
    }

    /// <summary>Removes the previous bridge and lays the first planks of a new one.</summary>
    public void Lay(bool isWinter)
    {
        if (run) run.Destroy();
        run = Node.AddChild("Run");
        planes.Clear();

        this.isWinter = isWinter;
        RunnerPosition = default;
        direction = Forward;
        planePosition = (1 - PlanesUpToRunner) * Length * Forward; // so that the runner, at 0, stands on the last of these planks
        countPlane = 0;
        countMovingPlane = 0;
        movingPlaneFrequency = firstMovingPlaneFrequency;
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);

        // Planks that are passed already give no points.
        for (var i = 0; i < PlanesUpToRunner; i++) AddPlane().IsPassed = true;
        for (var i = 0; i < initialPlanes; i++) AddPlane();
    }

    protected override void OnUpdate()
    {
        while (planes.Count < totalPlaneOnScene) Extend();
        var oldest = planes[0];
        var isNear = Vector3.Distance(oldest.Node.Position, RunnerPosition) < RemovalDistance;
        if (isNear || oldest.IsAheadOf(RunnerPosition)) return;
        oldest.Node.Destroy();
        planes.RemoveAt(0);
    }

    /// <summary>Adds a plank, a group of sliding planks, or the corner at the end of a section.</summary>
    void Extend()
    {
        countPlane++;
        // A plank that doesn't slide separates each two groups.
        var canSlide = countPlane % 2 == 0;
        if (countPlane == planeNumber) Turn();
        else if (canSlide && Random.Chance(movingPlaneFrequency)) AddSlidingGroup();
        else AddPlaneWithGold();
    }

    void AddSlidingGroup()
    {
        var getsHarder = countMovingPlane > 0 && countMovingPlane % bridgeNumber == 0;
        if (getsHarder) movingPlaneFrequency = MathF.Max(limitMovingPlaneFrequency, movingPlaneFrequency - amplitudeDecreases);
        var groupSize = Math.Min(countMovingPlane / bridgeNumber + 1, maxPlanesInGroup);
        countMovingPlane++;

        // The first sliding planks move so little that the runner always lands on them. After every three groups, the distance grows.
        var amplitudeSteps = countMovingPlane / 3;
        var amplitude = MathF.Min(2 + amplitudeSteps * 0.5f, maxAmplitude);
        for (var i = 0; i < groupSize; i++)
        {
            var plane = AddPlane();
            var slideSeconds = Random.Range(minPlaneSpeed, maxPlaneSpeed);
            plane.Move(amplitude, slideSeconds, startsOnRight: Random.Chance(0.5f));
        }
    }

    /// <summary>Adds the plank at the corner, and the first plank of the next section.</summary>
    void Turn()
    {
        var corner = AddPlaneWithGold();
        corner.isTheLastPlane = true;

        // The next section begins at the side of the corner's far end.
        var newDirection = direction == Forward ? Left : Forward;
        planePosition = corner.Node.Position + direction * ((Length - Width) / 2) + newDirection * ((Length + Width) / 2);
        direction = newDirection;
        countPlane = 0;
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);
        AddPlaneWithGold();
    }

    /// <summary>Adds a plank that doesn't slide, sometimes with a coin above it.</summary>
    jxqPlaneController AddPlaneWithGold()
    {
        var plane = AddPlane();
        if (Random.Chance(goldFrequency)) CreateGold(plane);
        return plane;
    }

    jxqPlaneController AddPlane()
    {
        var node = run!.AddChild("Plane");
        node.Position = planePosition;
        node.Rotation = Angles.FromEuler(0, direction == Forward ? 0 : -90, 0);
        planePosition += direction * Length;

        var look = node.Add(new Model { Mesh = isWinter ? Props.IcePlank : Props.Plank });
        var plane = node.Add(new jxqPlaneController { Direction = direction, GroupCount = countMovingPlane, Look = look });
        planes.Add(plane);
        return plane;
    }

    /// <summary>Puts a coin above a plank.</summary>
    public void CreateGold(jxqPlaneController plane)
    {
        var coin = run!.AddChild("Gold");
        coin.Position = plane.Node.Position + Vector3.UnitY * 1.3f;
        coin.Add<Coin>();
        coin.Add(new jxqGoldController { Bridge = this });
    }
}
