namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>
/// A car that drives straight out of the car park when it is tapped. If another car is in its path, it bumps into that car and stays there.
/// It rolls back only if the level could no longer be won otherwise.
/// </summary>
public sealed class DaCarController : Component
{
    /// <summary>Width and length of a car, in units.</summary>
    public static readonly Vector2 Size = new(0.5f, 1);

    /// <summary>
    /// Cars may overlap sideways by this many units without a collision, because cars in neighbouring lanes touch each other.
    /// </summary>
    const float Tolerance = 0.03f;

    /// <summary>Direction of movement for each <see cref="CarDirection"/>.</summary>
    static readonly Vector2[] Directions = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    public required DaGameManager game;

    /// <summary>Whether the car has bumped into another one and is rolling to its <see cref="ParkingPosition"/>.</summary>
    bool isParking;

    /// <summary>Whether the car is driving ahead.</summary>
    public bool isMoving { get; private set; }

    /// <summary>The car's place in the car park. It stays reserved while the car is driving.</summary>
    public Vector2 ParkingPosition { get; private set; }

    public CarDirection currentDirection { get; private set; }

    /// <summary>A point straight ahead of the car, outside the car park.</summary>
    public Vector2 PathEnd => Node.LocalPosition2D + Forward * game.carGenerator.PathLength;

    /// <summary>Whether the car can leave without bumping into another one.</summary>
    public bool HasFreePath
    {
        get
        {
            var start = AreaAt(Node.LocalPosition2D);
            var end = AreaAt(PathEnd);
            var path = new Rect(Vector2.Min(start.Min, end.Min), Vector2.Max(start.Max, end.Max));
            var narrowerPath = path.Grown(-Tolerance);
            return !game.Cars.Any(other => other != this && other.IsIn(narrowerPath));
        }
    }

    Vector2 Forward => Directions[(int)currentDirection];

    /// <summary>Units per second.</summary>
    float Speed => game.carGenerator.moveSpeed;

    /// <summary>Parks the car where its node is, facing in a direction, and lets it appear.</summary>
    public void SetDirection(CarDirection direction)
    {
        currentDirection = direction;
        ParkingPosition = Node.LocalPosition2D;
        Node.LocalAngle = -90 * (int)direction;
        var look = Node.AddChild("Look");
        look.AddPicture(Random.Pick(Props.Cars), Size.X * 0.98f);
        look.ScaleTo(1.05f, Random.Range(0.35f, 0.5f)).PingPong().Repeat();
        Node.Add(new BoxCollider2D { Size = Size, IsTrigger = true });

        // The cars appear from the middle of the car park outwards.
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.35f).Ease(Ease.OutBack).Delay(ParkingPosition.Length() * 0.06f);
    }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || isMoving || isParking) return;
        if (IsPathBlocked())
        {
            Bump();
            return;
        }
        isMoving = true;
        Sound.Play(Sounds.DriveOff);
        var rearPosition = Node.Position2D - Forward * (Size.Y / 2);
        Burst.ShowAt(World.SceneRoot, new(rearPosition, 0), BurstLook.Puff, width: 1);
    }

    protected override void OnUpdate()
    {
        if (!isMoving || !game.IsPlaying) return;
        if (IsPathBlocked())
        {
            Bump();
            return;
        }
        Node.LocalPosition2D += Forward * Speed * Time.Delta;
        if (IsOutOfScreen()) RemoveFromGame();
    }

    /// <summary>Returns whether the car would touch another one in the next frame.</summary>
    bool IsPathBlocked()
    {
        // The area shrinks on all sides, so that it doesn't overlap the cars in the neighbouring lanes. To keep its front in place, it lies
        // further ahead by the same distance.
        var distanceAhead = Speed * Time.Delta + Tolerance;
        var nextArea = AreaAt(Node.LocalPosition2D + Forward * distanceAhead).Grown(-Tolerance);
        return game.Cars.Any(other => other != this && other.IsIn(nextArea));
    }

    /// <summary>Returns whether the car is in an area. A car that rolls to its parking position counts as parked already.</summary>
    bool IsIn(Rect area)
    {
        var position = isParking ? ParkingPosition : Node.LocalPosition2D;
        return area.Overlaps(AreaAt(position));
    }

    /// <summary>Returns the area that the car covers at a position.</summary>
    Rect AreaAt(Vector2 position)
    {
        var size = Park.IsVertical(currentDirection) ? Size : new(Size.Y, Size.X);
        return Rect.Around(position, size);
    }

    /// <summary>Parks beside the car in the way, or rolls back.</summary>
    void Bump()
    {
        isMoving = false;
        isParking = true;
        this.MarkWrong(Sounds.Horn);

        if (game.carGenerator.FindParkingPosition(this) is { } newPosition) ParkingPosition = newPosition;
        var rollSeconds = 0.15f + Vector2.Distance(ParkingPosition, Node.LocalPosition2D) / Speed;
        Node.MoveBy(Forward * -0.06f, 0.08f)
            .ThenStart(Node.MoveToLocal(ParkingPosition, rollSeconds).Ease(Ease.InOut))
            .Then(() => isParking = false);
    }

    bool IsOutOfScreen()
    {
        var screenCorner = World.Viewport.ScreenToWorld(Screen.Size);
        var limit = screenCorner + new Vector2(Size.Y);
        return MathF.Abs(Node.Position2D.X) > limit.X || MathF.Abs(Node.Position2D.Y) > limit.Y;
    }

    void RemoveFromGame()
    {
        Node.Destroy();
        game.OnCarRemoved();
    }
}
