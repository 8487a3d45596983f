namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>
/// A car that drives straight out of the car park when it is tapped. If another car is in its path, it bumps into that car and rolls back,
/// so that the level can still be solved.
/// </summary>
public sealed class DaCarController : Component
{
    /// <summary>Width and length of a car, in units.</summary>
    public static readonly Vector2 Size = new(0.5f, 1);

    /// <summary>
    /// Cars may overlap sideways by this many units without a collision, because cars in neighbouring lanes touch each other.
    /// </summary>
    const float Tolerance = 0.03f;

    /// <summary>Units per second.</summary>
    const float moveSpeed = 5;

    static readonly Vector2[] Directions = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    public required DaGameManager game;

    Vector2 home;
    bool isGoingHome;

    /// <summary>Whether the car is driving out of the car park.</summary>
    public bool isMoving { get; private set; }

    public CarDirection currentDirection { get; private set; }

    Vector2 Forward => Directions[(int)currentDirection];
    Rect Box => BoxAt(Node.LocalPosition2D);

    public void SetDirection(CarDirection direction)
    {
        (currentDirection, home) = (direction, Node.LocalPosition2D);
        Node.LocalAngle = -90 * (int)direction;
        var look = Node.AddChild("Look");
        look.AddPicture(Random.Pick(Props.Cars), Size.X * 0.98f);
        look.ScaleTo(1.05f, Random.Range(0.35f, 0.5f)).PingPong().Repeat();
        Node.Add(new BoxCollider2D { Size = Size, IsTrigger = true });
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.35f).Ease(Ease.OutBack).Delay(home.Length() * 0.06f);
    }

    protected override void OnPointerPress()
    {
        if (!game.IsPlaying || isMoving || isGoingHome) return;
        isMoving = true;
        Sound.Play(Sounds.DriveOff);
        Burst.ShowAt(World.SceneRoot, new(home - Forward * 0.5f, 0), BurstLook.Puff, width: 1);
    }

    protected override void OnUpdate()
    {
        if (!isMoving || !game.IsPlaying) return;
        if (FindObstacle() is { } other)
        {
            Bump(other);
            return;
        }
        Node.LocalPosition2D += Forward * moveSpeed * Time.Delta;
        if (IsOutOfScreen()) RemoveFromGame();
    }

    /// <summary>Returns the car that this one would touch in the next frame, or null.</summary>
    DaCarController? FindObstacle()
    {
        var ahead = BoxAt(Node.LocalPosition2D + Forward * (moveSpeed * Time.Delta + Tolerance)).Grown(-Tolerance);
        return game.Cars.FirstOrDefault(other => other != this && other.IsAt(ahead));
    }

    bool IsAt(Rect area) => area.Overlaps(isGoingHome ? BoxAt(home) : Box);

    Rect BoxAt(Vector2 position) => Rect.Around(position, Park.IsUpright(currentDirection) ? Size : new(Size.Y, Size.X));

    void Bump(DaCarController other)
    {
        (isMoving, isGoingHome) = (false, true);
        Sound.Play(Sounds.Horn);
        other.Node.FindChild("Look")!.Shake(0.08f);
        Burst.ShowAt(World.SceneRoot, new(Node.Position2D + Forward * 0.5f, 0), BurstLook.Puff, width: 1.4f);
        var seconds = 0.15f + Vector2.Distance(home, Node.LocalPosition2D) / moveSpeed;
        Node.MoveBy(Forward * -0.06f, 0.08f).Then(Node.MoveToLocal(home, seconds).Ease(Ease.InOut)).Then(() => isGoingHome = false);
    }

    bool IsOutOfScreen()
    {
        var edge = World.Pointer.ScreenToWorld(Screen.Size) + Vector2.One;
        return MathF.Abs(Node.Position2D.X) > edge.X || MathF.Abs(Node.Position2D.Y) > edge.Y;
    }

    void RemoveFromGame()
    {
        Node.Destroy();
        game.OnCarRemoved();
    }
}
