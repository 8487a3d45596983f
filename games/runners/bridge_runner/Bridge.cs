namespace Whale.Runners.BridgeRunner;

/// <summary>
/// Lays planks ahead of the runner and removes those behind. Straight sections lead forward and to the left alternately. Some names of this
/// game are odd: a plank is also called a plane, and the prefix jxq has no meaning. README.md says why such names stay.
/// </summary>
public sealed class Bridge : Component
{
    /// <summary>Width of the bridge, and of each plank.</summary>
    public const float Width = 4;

    /// <summary>Length of a plank in the runner's direction.</summary>
    public const float PlankLength = 6;

    /// <summary>
    /// Distance from the middle of a corner plank to the point where the runner turns. The next section begins beside the far end of the
    /// corner plank, so its centre line is half a width away from that end.
    /// </summary>
    public const float CornerToTurnPoint = PlankLength / 2 - Width / 2;

    static readonly Vector3 Forward = Vector3.UnitZ;
    static readonly Vector3 Left = -Vector3.UnitX;

    /// <summary>Distance behind the runner at which a plank is removed.</summary>
    const float RemovalDistance = 24;

    /// <summary>Number of planks at the start of a run up to the one on which the runner stands.</summary>
    const int PlanksUpToRunner = 4;

    /// <summary>Maximum number of sliding planks in a group. Nobody could stop more of them in time.</summary>
    const int maxPlanesInGroup = 3;

    /// <summary>At the start of a run, at least this many planks ahead of the runner don't slide.</summary>
    public int initialPlanes = 5;

    /// <summary>The bridge always has at least this many planks. With half of the default, the child sees where it ends.</summary>
    public int totalPlaneOnScene = 18;

    /// <summary>
    /// Distance by which the first sliding planks move to each side. The default is so small that the runner always lands on these planks.
    /// </summary>
    public float minFluctuationRange = 2;

    /// <summary>Largest distance by which a plank slides to each side.</summary>
    public float maxFluctuationRange = 5;

    /// <summary>Minimum number of planks in a straight section, before its corner.</summary>
    public int minPlaneNumber = 8;

    /// <summary>The number of planks in a straight section stays below this.</summary>
    public int maxPlaneNumber = 10;

    // The shortest and the longest time of a slide in one direction, in seconds. If the planks slide more slowly, the runner has to be
    // slower, too. Otherwise, not every plank reaches the middle in time.
    public float minPlaneSpeed = 2.5f;
    public float maxPlaneSpeed = 3.1f;

    /// <summary>
    /// Despite its name, this is a number of groups of sliding planks. Each time this many have been added, the next ones are larger and
    /// rarer.
    /// </summary>
    public int bridgeNumber = 5;

    /// <summary>Probability of a group of sliding planks at the start of a run.</summary>
    public float firstMovingPlaneFrequency = 0.9f;

    /// <summary>
    /// Despite its name, this is the value by which the probability of a group decreases whenever the groups get larger.
    /// </summary>
    public float amplitudeDecreases = 0.1f;

    /// <summary>Minimum probability of a group of sliding planks.</summary>
    public float limitMovingPlaneFrequency = 0.5f;

    /// <summary>Probability of a coin above a plank that doesn't slide.</summary>
    public float goldFrequency = 0.03f;

    readonly List<jxqPlaneController> planks = [];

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
    public jxqPlaneController? NextMovingPlank =>
        planks.Find(plank => plank.IsMoving && plank.IsAheadOf(RunnerPosition) && plank.IsVisible);

    public jxqPlaneController? PlankAt(Vector3 position) => planks.Find(plank => plank.Covers(position));

    /// <summary>Returns the point ahead of the runner at which the camera looks.</summary>
    /// <param name="planksOnForwardSection">Distance from the runner, in planks, if the point is on a section that leads forward.</param>
    /// <param name="planksOnLeftSection">Distance from the runner, in planks, if the point is on a section that leads to the left.</param>
    public Vector3 PositionAhead(int planksOnForwardSection, int planksOnLeftSection)
    {
        var nextIndex = planks.FindIndex(plank => plank.IsAheadOf(RunnerPosition));
        var next = planks[nextIndex];
        // Near a corner, the planks ahead have two directions. The distance for left sections counts as soon as it ends on such a section.
        var endsOnLeftSection = PlankOrLast(nextIndex + planksOnLeftSection).Direction == Left;
        var distance = endsOnLeftSection ? planksOnLeftSection : planksOnForwardSection;

        // While the runner crosses a plank, the uncrossed fraction falls from 1 to 0, and the point moves on by one plank.
        var distanceToNextMiddle = Vector3.Dot(next.Home - RunnerPosition, next.Direction);
        var planksToNextMiddle = distanceToNextMiddle / PlankLength;
        var uncrossedFraction = planksToNextMiddle - 0.5f; // the next plank begins half a plank before its middle
        var goal = PlankOrLast(nextIndex + distance).Home;
        var previousGoal = PlankOrLast(nextIndex + distance - 1).Home;
        return Vector3.Lerp(goal, previousGoal, uncrossedFraction);
    }

    /// <summary>Returns the plank with this index, or the last one if the bridge is shorter.</summary>
    jxqPlaneController PlankOrLast(int index) => planks[Math.Min(index, planks.Count - 1)];

    /// <summary>Removes the previous bridge and lays the first planks of a new one.</summary>
    public void Lay(bool isWinter)
    {
        if (run) run.Destroy();
        run = Node.AddChild("Run");
        planks.Clear();

        this.isWinter = isWinter;
        RunnerPosition = default;
        direction = Forward;
        planePosition = (1 - PlanksUpToRunner) * PlankLength * Forward; // so that the runner, at 0, stands on the last of these planks
        countPlane = 0;
        countMovingPlane = 0;
        movingPlaneFrequency = firstMovingPlaneFrequency;
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);

        // Planks that are passed already give no points.
        for (var i = 0; i < PlanksUpToRunner; i++) AddPlank().IsPassed = true;
        for (var i = 0; i < initialPlanes; i++) AddPlank();
    }

    protected override void OnUpdate()
    {
        while (planks.Count < totalPlaneOnScene) Extend();
        var oldest = planks[0];
        var isNear = Vector3.Distance(oldest.Node.Position, RunnerPosition) < RemovalDistance;
        if (isNear) return;
        oldest.Node.Destroy();
        planks.RemoveAt(0);
    }

    /// <summary>Adds a plank, a group of sliding planks, or the corner at the end of a section.</summary>
    void Extend()
    {
        countPlane++;
        // A plank that doesn't slide separates each two groups.
        var canSlide = countPlane % 2 == 0;
        var isSectionComplete = countPlane == planeNumber;
        if (isSectionComplete) Turn();
        else if (canSlide && Random.Chance(movingPlaneFrequency)) AddSlidingGroup();
        else AddFixedPlank();
    }

    void AddSlidingGroup()
    {
        var groupsSoFar = countMovingPlane;
        var isTimeForLargerGroups = groupsSoFar > 0 && groupsSoFar % bridgeNumber == 0;
        if (isTimeForLargerGroups)
        {
            // Larger groups come less often.
            var lowerFrequency = movingPlaneFrequency - amplitudeDecreases;
            movingPlaneFrequency = MathF.Max(limitMovingPlaneFrequency, lowerFrequency);
        }
        var groupEnlargements = groupsSoFar / bridgeNumber;
        var groupSize = Math.Min(1 + groupEnlargements, maxPlanesInGroup);
        countMovingPlane++;

        // After every three groups, the distance grows.
        var amplitudeSteps = countMovingPlane / 3;
        var amplitude = MathF.Min(minFluctuationRange + amplitudeSteps * 0.5f, maxFluctuationRange);
        for (var i = 0; i < groupSize; i++)
        {
            var plank = AddPlank();
            var slideSeconds = Random.Range(minPlaneSpeed, maxPlaneSpeed); // both are durations
            plank.Move(amplitude, slideSeconds, startsOnRight: Random.Chance(0.5f));
        }
    }

    /// <summary>Adds the plank at the corner, and the first plank of the next section.</summary>
    void Turn()
    {
        var corner = AddFixedPlank();
        corner.isTheLastPlane = true;

        // The first plank of the next section begins at the side of the corner plank, half a width away from the turn point.
        const float turnPointToPlankMiddle = Width / 2 + PlankLength / 2;
        var newDirection = direction == Forward ? Left : Forward;
        var turnPoint = corner.Node.Position + direction * CornerToTurnPoint;
        planePosition = turnPoint + newDirection * turnPointToPlankMiddle;
        direction = newDirection;
        countPlane = 0;
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);
        AddFixedPlank();
    }

    /// <summary>Adds a plank that doesn't slide, sometimes with a coin above it.</summary>
    jxqPlaneController AddFixedPlank()
    {
        var plank = AddPlank();
        if (Random.Chance(goldFrequency)) CreateGold(plank);
        return plank;
    }

    jxqPlaneController AddPlank()
    {
        var node = run!.AddChild("Plane");
        node.Position = planePosition;
        node.Rotation = Angles.FromEuler(0, direction == Forward ? 0 : -90, 0);
        planePosition += direction * PlankLength;

        var look = node.Add(new Model { Mesh = isWinter ? Props.IcePlank : Props.Plank });
        var plank = node.Add(new jxqPlaneController { Direction = direction, GroupsSoFar = countMovingPlane, Look = look });
        planks.Add(plank);
        return plank;
    }

    /// <summary>Puts a coin above a plank.</summary>
    public void CreateGold(jxqPlaneController plank)
    {
        var coin = run!.AddChild("Gold");
        coin.Position = plank.Node.Position + Vector3.UnitY * 1.3f;
        coin.Add<Coin>();
        coin.Add(new jxqGoldController { Bridge = this });
    }
}
