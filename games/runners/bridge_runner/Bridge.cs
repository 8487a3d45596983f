namespace Whale.Runners.BridgeRunner;

/// <summary>Lays planks ahead of the runner and removes those behind. Straight sections lead forward and to the left alternately.</summary>
public sealed class Bridge : Component
{
    public const float Width = 4;
    public const float Length = 6;

    static readonly Vector3 Forward = Vector3.UnitZ;
    static readonly Vector3 Left = -Vector3.UnitX;

    /// <summary>Distance behind the runner at which a plank is removed.</summary>
    const float Behind = 24;

    const int initialPlanes = 5;
    const int totalPlaneOnScene = 18;
    const int minPlaneNumber = 8, maxPlaneNumber = 10;
    const float maxAmplitude = 5;
    const float minPlaneSpeed = 2.5f, maxPlaneSpeed = 3.1f;
    const float firstMovingPlaneFrequency = 0.9f, limitMovingPlaneFrequency = 0.5f, amplitudeDecreases = 0.1f;
    const float goldFrequency = 0.03f;

    /// <summary>Each time this many groups of sliding planks have been added, the bridge gets harder.</summary>
    const int bridgeNumber = 5;

    /// <summary>Maximum number of sliding planks in a group. Nobody could stop more of them in time.</summary>
    const int maxPlanesInGroup = 3;

    readonly List<jxqPlaneController> planes = [];
    Node? run;
    Vector3 planePosition;
    Vector3 direction;
    int planeNumber, countPlane, countMovingPlane;
    float movingPlaneFrequency;
    bool isWinter;

    /// <summary>The runner's position. Planks far behind it are removed.</summary>
    public Vector3 Runner { get; set; }

    /// <summary>The plank that the next tap stops. Null until the next sliding plank is on the screen.</summary>
    public jxqPlaneController? NextMovingPlane => planes.Find(plane => plane.IsMoving && plane.IsAhead(Runner) && plane.IsVisible);

    public jxqPlaneController? PlaneAt(Vector3 position) => planes.Find(plane => plane.Covers(position));

    /// <summary>Returns a point on the bridge ahead of the runner. The distance depends on the direction of the bridge.</summary>
    /// <param name="forward">Distance in planks if the bridge leads forward.</param>
    /// <param name="left">Distance in planks if the bridge leads to the left.</param>
    public Vector3 PositionAhead(int forward, int left)
    {
        var next = planes.FindIndex(plane => plane.IsAhead(Runner));
        var count = planes[next + left].Direction == Forward ? forward : left;
        var rest = Vector3.Dot(planes[next].Home - Runner, planes[next].Direction) / Length - 0.5f;
        return Vector3.Lerp(planes[next + count].Home, planes[next + count - 1].Home, rest);
    }

    public void Lay(bool isWinter)
    {
        if (run) run.Destroy();
        run = Node.AddChild("Run");
        planes.Clear();
        this.isWinter = isWinter;
        (direction, planePosition, Runner) = (Forward, -3 * Length * Forward, default);
        (countPlane, countMovingPlane, movingPlaneFrequency) = (0, 0, firstMovingPlaneFrequency);
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);
        for (var i = 0; i < 4 + initialPlanes; i++) Add().IsPassed = i < 4;
    }

    protected override void OnUpdate()
    {
        while (planes.Count < totalPlaneOnScene) LayStep();
        if (Vector3.Distance(planes[0].Node.Position, Runner) < Behind || planes[0].IsAhead(Runner)) return;
        planes[0].Node.Destroy();
        planes.RemoveAt(0);
    }

    /// <summary>Adds a plank, a group of sliding planks, or the corner at the end of a section.</summary>
    void LayStep()
    {
        countPlane++;
        if (countPlane == planeNumber) Turn();
        else if (countPlane % 2 == 0 && Random.Chance(movingPlaneFrequency)) AddMoving();
        else AddWithGold();
    }

    void AddMoving()
    {
        if (countMovingPlane > 0 && countMovingPlane % bridgeNumber == 0)
            movingPlaneFrequency = MathF.Max(limitMovingPlaneFrequency, movingPlaneFrequency - amplitudeDecreases);
        var count = Math.Min(countMovingPlane++ / bridgeNumber + 1, maxPlanesInGroup);
        // The first sliding planks move so little that the runner always lands on them.
        var amplitude = MathF.Min(2 + countMovingPlane / 3 * 0.5f, maxAmplitude);
        while (count-- > 0) Add().Move(amplitude, Random.Range(minPlaneSpeed, maxPlaneSpeed), Random.Chance(0.5f));
    }

    /// <summary>Adds the plank at the corner, and the first plank of the next section.</summary>
    void Turn()
    {
        var corner = AddWithGold();
        corner.isTheLastPlane = true;
        var next = direction == Forward ? Left : Forward;
        planePosition = corner.Node.Position + direction * ((Length - Width) / 2) + next * ((Length + Width) / 2);
        direction = next;
        countPlane = 0;
        planeNumber = Random.Range(minPlaneNumber, maxPlaneNumber);
        AddWithGold();
    }

    jxqPlaneController AddWithGold()
    {
        var plane = Add();
        if (Random.Chance(goldFrequency)) CreateGold(plane);
        return plane;
    }

    jxqPlaneController Add()
    {
        var plane = run!.AddChild("Plane");
        plane.Position = planePosition;
        plane.Rotation = Angles.FromEuler(0, direction == Forward ? 0 : -90, 0);
        planePosition += direction * Length;
        var controller = plane.Add(new jxqPlaneController { Direction = direction, GroupCount = countMovingPlane, Look = plane.Add(new Model { Mesh = isWinter ? Props.IcePlank : Props.Plank }) });
        planes.Add(controller);
        return controller;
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
