namespace Whale.Runners.BridgeRunner;

/// <summary>Lays planks before the runner, in straights that go forward and to the left in turn, and takes away those behind.</summary>
public sealed class Bridge : Component
{
    public const float Width = 4;
    public const float Length = 6;

    static readonly Vector3 Forward = Vector3.UnitZ;
    static readonly Vector3 Left = -Vector3.UnitX;

    /// <summary>From here on the runner leaves a plank behind for good.</summary>
    const float Behind = 24;

    const int initialPlanes = 5;
    const int totalPlaneOnScene = 18;
    const int minPlaneNumber = 8, maxPlaneNumber = 10;
    const float maxAmplitude = 5;
    const float minPlaneSpeed = 2.5f, maxPlaneSpeed = 3.1f;
    const float firstMovingPlaneFrequency = 0.9f, limitMovingPlaneFrequency = 0.5f, amplitudeDecreases = 0.1f;
    const float goldFrequency = 0.03f;

    /// <summary>After so many groups of sliding planks they get longer, and rarer.</summary>
    const int bridgeNumber = 5;

    /// <summary>As many as anybody can stop in time.</summary>
    const int maxPlanesInGroup = 3;

    readonly List<jxqPlaneController> planes = [];
    Node? run;
    Vector3 planePosition;
    Vector3 direction;
    int planeNumber, countPlane, countMovingPlane;
    float movingPlaneFrequency;
    bool isWinter;

    /// <summary>Where the runner is. What lies far behind goes.</summary>
    public Vector3 Runner { get; set; }

    /// <summary>The one that the next tap stops, as soon as the child sees it.</summary>
    public jxqPlaneController? NextMovingPlane => planes.Find(plane => plane.IsMoving && plane.IsAhead(Runner) && plane.IsVisible);

    public jxqPlaneController? PlaneAt(Vector3 position) => planes.Find(plane => plane.Covers(position));

    /// <summary>A place on the line of the bridge: so many planks before the runner, by whether the way there goes forward or to the left.</summary>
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

    /// <summary>One plank, or a group of sliding ones. Each second step may be such a group; the last one is the corner.</summary>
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
        // The first ones don't slide far enough to let anybody fall.
        var amplitude = MathF.Min(2 + countMovingPlane / 3 * 0.5f, maxAmplitude);
        while (count-- > 0) Add().Move(amplitude, Random.Range(minPlaneSpeed, maxPlaneSpeed), Random.Chance(0.5f));
    }

    /// <summary>The first plank of the next straight lies flush with the corner's outer edge.</summary>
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
        var controller = plane.Add(new jxqPlaneController { Direction = direction, Group = countMovingPlane, Look = plane.Add(new Model { Mesh = isWinter ? Props.IcePlank : Props.Plank }) });
        planes.Add(controller);
        return controller;
    }

    /// <summary>Puts a coin over a plank.</summary>
    public void CreateGold(jxqPlaneController plane)
    {
        var coin = run!.AddChild("Gold");
        coin.Position = plane.Node.Position + Vector3.UnitY * 1.3f;
        coin.Add<Coin>();
        coin.Add(new jxqGoldController { Bridge = this });
    }
}
