namespace Whale.TapGames.BirdCatch;

/// <summary>A bird that keeps changing its direction to stay away from the plane.</summary>
public sealed class FbBirdBehavior : Component
{
    /// <summary>The directions in which a bird can fly, including the diagonal ones. Each has a length of 1.</summary>
    static readonly Vector2[] CARDINAL_DIRECTIONS =
    [
        new(1, 0), new(-1, 0), new(0, 1), new(0, -1),
        new(0.707f, 0.707f), new(-0.707f, 0.707f), new(0.707f, -0.707f), new(-0.707f, -0.707f),
    ];

    /// <summary>Area in which the birds and the plane fly, below the counters and the back button.</summary>
    public static readonly Rect FlightArea = new(new(-5.2f, -2.65f), new(5.2f, 1.5f));

    /// <summary>Upper right corner of the joystick area. Birds avoid this area, because they are hard to see behind the joystick.</summary>
    static readonly Vector2 JoystickCorner = new(-3.2f, -0.7f);

    /// <summary>
    /// The distance to another bird is multiplied by this number before it is compared with the distance to the plane. So a bird mainly
    /// flees from the plane.
    /// </summary>
    const float BirdDistanceFactor = 3;

    /// <summary>Seconds for which a bird flies in one direction.</summary>
    public float directionChangeTime = 1.5f;

    /// <summary>Units per second.</summary>
    public float minSpeed = 1;

    /// <summary>Units per second.</summary>
    public float maxSpeed = 3;

    public Node wing;

    FbPlayerController plane = null!;
    Vector2 velocity;

    /// <param name="plane">The plane from which the bird flees.</param>
    public void Begin(FbPlayerController plane) => this.plane = plane;

    protected override void OnStart()
    {
        Every(directionChangeTime, ChangeDirection, firstDelay: 0);
        wing.LocalAngle = 35;
        wing.TurnBy(-80, 0.16f).Ease(Ease.InOut).PingPong().Repeat();
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    void ChangeDirection()
    {
        var speed = Random.Range(minSpeed, maxSpeed);
        var possibleVelocities = CARDINAL_DIRECTIONS.Select(direction => direction * speed);
        velocity = possibleVelocities.MaxBy(SafetyAfter);
    }

    /// <summary>
    /// Rates how safe the bird would be after flying with this velocity, by its distance to the nearest danger: another bird, or a point on
    /// the plane's recent path. The path counts, so that a child who flies the same circle all the time catches no bird.
    /// </summary>
    float SafetyAfter(Vector2 possibleVelocity)
    {
        var destination = Node.Position2D + possibleVelocity * directionChangeTime;
        destination = Vector2.Clamp(destination, FlightArea.Min, FlightArea.Max);
        var isBehindJoystick = destination.X < JoystickCorner.X && destination.Y < JoystickCorner.Y;
        if (isBehindJoystick) return 0;

        var distancesToPlanePath = plane.RecentPositions.Select(position => Vector2.Distance(position, destination));
        var otherBirds = Node.Parent!.GetAllInChildren<FbBirdBehavior>().Where(bird => bird != this);
        var countedBirdDistances = otherBirds.Select(bird => Vector2.Distance(bird.Node.Position2D, destination) * BirdDistanceFactor);
        return distancesToPlanePath.Concat(countedBirdDistances).Min();
    }

    protected override void OnUpdate()
    {
        var position = Node.Position2D + velocity * Time.Delta;
        Node.Position2D = Vector2.Clamp(position, FlightArea.Min, FlightArea.Max);

        // At the edge of the area, the bird turns round.
        if (Node.Position2D.X != position.X) velocity.X = -velocity.X;
        if (Node.Position2D.Y != position.Y) velocity.Y = -velocity.Y;
        if (velocity.X != 0) Node.FindChild("Look")!.LocalScale = new(MathF.Sign(velocity.X), 1, 1);
    }
}
