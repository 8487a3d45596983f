namespace Whale.Runners.RoadRunner;

/// <summary>A car that the child has to avoid.</summary>
public sealed class kbscCarController : Component
{
    const float Sight = 16;
    const float SecondsToTurn = 0.6f;

    /// <summary>A car changes lanes only if the child's car is at least this far away, so that the child isn't surprised.</summary>
    const float Nearby = 90;

    const float HornDistance = 170;

    /// <summary>Cars beyond this distance are enlarged by the full <see cref="FarZoom"/>.</summary>
    const float Far = 50;

    /// <summary>Factor by which distant cars are enlarged, so that the child sees them early.</summary>
    const float FarZoom = 1.35f;

    float lane;
    bool hasHonked;

    public required Road Road { get; init; }
    public required float speed { get; init; }

    /// <summary>Whether the car drives towards the child.</summary>
    public required bool isReverseCar { get; init; }

    /// <summary>Whether the car was hit and is tumbling.</summary>
    public bool stopMoving { get; private set; }

    /// <summary>Velocity in the child's direction of travel. Negative if the car drives towards the child.</summary>
    public float Velocity => isReverseCar ? -speed : speed;

    /// <summary>Returns whether a car at the given position would collide with this car.</summary>
    public bool IsAt(Vector3 position) =>
        !stopMoving && MathF.Abs(position.X - Node.Position.X) < 1.9f && MathF.Abs(position.Z - Node.Position.Z) < 4.2f;

    public void Throw(Vector3 speed)
    {
        stopMoving = true;
        Node.Tumble(speed, Random);
    }

    protected override void OnCreate()
    {
        lane = Node.Position.X;
        Node.UniformScale = Vehicles.Size;
        Node.Rotation = Angles.FromEuler(0, isReverseCar ? 180 : 0, 0);
        Node.Add(new Model { Mesh = Random.Pick(Vehicles.Traffic) });
        Node.Add(new GroundShadow { Width = 4 });
    }

    protected override void OnUpdate()
    {
        if (stopMoving) return;
        var step = Road.LaneWidth / SecondsToTurn * Time.Delta;
        Node.UniformScale = Vehicles.Size * float.Lerp(1, FarZoom, Math.Clamp((Node.Position.Z - Road.Runner.Z) / Far, 0, 1));
        var position = Node.Position += new Vector3(Math.Clamp(lane - Node.Position.X, -step, step), 0, Velocity * Time.Delta);
        if (Road.Cars.Find(car => car != this && car.IsAt(position)) is { } other) Collide(other);
        else if (isReverseCar) Warn(position - Road.Runner);
        else
        {
            Node.Rotation = Angles.FromEuler(0, Math.Clamp((lane - position.X) * 8, -15, 15), 0);
            if (position.X == lane && position.Z > Road.Runner.Z + Nearby && IsBlocked(position)) CheckAndTurn(position);
        }
    }

    /// <summary>Honks once when the child drives towards this car.</summary>
    void Warn(Vector3 away)
    {
        if (hasHonked || MathF.Abs(away.X) > 2 || away.Z is < 0 or > HornDistance) return;
        hasHonked = true;
        Sound.Play(Sounds.Horn);
    }

    bool IsBlocked(Vector3 position) => Road.Cars.Exists(car =>
        car.Node.Position.X == position.X && car.Node.Position.Z - position.Z is > 0 and < Sight);

    void CheckAndTurn(Vector3 position)
    {
        var side = Random.Chance(0.5f) ? Road.LaneWidth : -Road.LaneWidth;
        if (Road.IsFree(position.X + side, position.Z)) lane += side;
        else if (Road.IsFree(position.X - side, position.Z)) lane -= side;
    }

    void Collide(kbscCarController other)
    {
        var side = Node.Position.X > 0 ? 1 : -1;
        Throw(new(side * 20, 16, 0));
        other.Throw(new(side * 16, 20, 0));
        Sound.Play(Sounds.Hit, 0.5f);
        Burst.ShowAt(World.SceneRoot, Node.Position + Vector3.UnitY, BurstLook.Puff, width: 8);
    }
}
