namespace Whale.Runners.RoadRunner;

/// <summary>A car that the child has to avoid.</summary>
public sealed class kbscCarController : Component
{
    /// <summary>A car changes lanes if another one is less than this distance ahead.</summary>
    const float MinGapAhead = 16;

    /// <summary>A car changes lanes only if the child's car is at least this far away, so that the child isn't surprised.</summary>
    const float MinLaneChangeDistance = 90;

    /// <summary>A car that drives towards the child honks at this distance.</summary>
    const float HornDistance = 170;

    /// <summary>Cars beyond this distance are enlarged by the full <see cref="FarZoom"/>.</summary>
    const float FarDistance = 50;

    /// <summary>Factor by which distant cars are enlarged, so that the child sees them early.</summary>
    const float FarZoom = 1.35f;

    // Two cars collide if their middles are closer than this. Both numbers are slightly smaller than a car.
    const float CollisionWidth = 1.9f;
    const float CollisionLength = 4.2f;

    /// <summary>Horizontal position of the lane in which the car drives, or to which it is moving.</summary>
    float laneX;

    bool hasHonked;

    public required Road Road { get; init; }
    public required float speed { get; init; }

    /// <summary>Whether this is an oncoming car, which drives towards the child. Cars in both directions use all lanes.</summary>
    public required bool isReverseCar { get; init; }

    /// <summary>Whether the car no longer drives, because it was hit and is tumbling.</summary>
    public bool stopMoving { get; private set; }

    /// <summary>Velocity in the child's direction of travel. Negative if the car drives towards the child.</summary>
    public float Velocity => isReverseCar ? -speed : speed;

    protected override void OnCreate()
    {
        laneX = Node.Position.X;
        Node.UniformScale = Vehicles.ScaleOnRoad;
        Node.Rotation = Angles.FromEuler(0, isReverseCar ? 180 : 0, 0);
        Node.Add(new Model { Mesh = Random.Pick(Vehicles.Traffic) });
        Node.Add(new GroundShadow { Width = 4 });
    }

    protected override void OnUpdate()
    {
        if (stopMoving) return;
        var distanceToChild = Node.Position.Z - Road.PlayerPosition.Z;
        Node.UniformScale = Vehicles.ScaleOnRoad * float.Lerp(1, FarZoom, Math.Clamp(distanceToChild / FarDistance, 0, 1));

        var laneChangeSeconds = Road.turnTime * 2;
        var maxStep = Road.LaneWidth / laneChangeSeconds * Time.Delta;
        var sidewaysStep = Math.Clamp(laneX - Node.Position.X, -maxStep, maxStep);
        var position = Node.Position + new Vector3(sidewaysStep, 0, Velocity * Time.Delta);
        Node.Position = position;

        if (Road.Cars.Find(car => car != this && car.IsAt(position)) is { } other) Collide(other);
        else if (isReverseCar) Warn(position - Road.PlayerPosition);
        else KeepLane(position);
    }

    /// <summary>Returns whether a car at the given position would collide with this car.</summary>
    public bool IsAt(Vector3 position)
    {
        if (stopMoving) return false;
        var distanceAside = MathF.Abs(position.X - Node.Position.X);
        var distanceAlong = MathF.Abs(position.Z - Node.Position.Z);
        return distanceAside < CollisionWidth && distanceAlong < CollisionLength;
    }

    /// <summary>Throws both cars off the road, to the nearer side.</summary>
    void Collide(kbscCarController other)
    {
        var side = Node.Position.X > 0 ? 1 : -1;
        Throw(new(side * 20, 16, 0));
        other.Throw(new(side * 16, 20, 0));
        Sound.Play(Sounds.Hit, 0.5f);
        Burst.ShowAt(World.SceneRoot, Node.Position + Vector3.UnitY, BurstLook.Puff, width: 8);
    }

    public void Throw(Vector3 velocity)
    {
        stopMoving = true;
        Node.Tumble(velocity, Random);
    }

    /// <summary>Honks once if the child is in the same lane and near.</summary>
    /// <param name="offset">Offset from the child's car to this car.</param>
    void Warn(Vector3 offset)
    {
        var isInSameLane = MathF.Abs(offset.X) <= 2;
        var isNear = offset.Z is >= 0 and <= HornDistance;
        if (hasHonked || !isInSameLane || !isNear) return;
        hasHonked = true;
        Sound.Play(Sounds.Horn);
    }

    /// <summary>Steers to the middle of the lane, and changes lanes if a car is in the way.</summary>
    void KeepLane(Vector3 position)
    {
        var steeringAngle = Math.Clamp((laneX - position.X) * 8, -15, 15);
        Node.Rotation = Angles.FromEuler(0, steeringAngle, 0);

        var isInLane = position.X == laneX; // the last sideways step ends exactly there
        var isFarFromChild = position.Z > Road.PlayerPosition.Z + MinLaneChangeDistance;
        if (isInLane && isFarFromChild && IsBlocked(position)) CheckAndTurn(position);
    }

    bool IsBlocked(Vector3 position) => Road.Cars.Exists(car =>
    {
        var isInSameLane = car.Node.Position.X == position.X;
        return isInSameLane && car.Node.Position.Z - position.Z is > 0 and < MinGapAhead;
    });

    /// <summary>Moves to a neighbouring lane, if one of them is free.</summary>
    void CheckAndTurn(Vector3 position)
    {
        var offset = Random.Chance(0.5f) ? Road.LaneWidth : -Road.LaneWidth;
        if (Road.IsOnRoadAndFree(position.X + offset, position.Z)) laneX += offset;
        else if (Road.IsOnRoadAndFree(position.X - offset, position.Z)) laneX -= offset;
    }
}
