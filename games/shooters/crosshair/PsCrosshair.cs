namespace Whale.Shooters.Crosshair;

/// <summary>
/// The crosshair. It follows the finger or the arrow keys. When the finger is lifted, a shot is fired. After a miss, the child has to wait
/// before the next shot.
/// </summary>
public sealed class PsCrosshair : Component
{
    /// <summary>Seconds after a miss until the child can shoot again, so that it pays to aim.</summary>
    const float PauseAfterMiss = 0.5f;

    /// <summary>Smallest distance between the crosshair and the edge of the screen.</summary>
    const float ScreenMargin = 0.5f;

    /// <summary>The shot is fired as soon as the crosshair is this close to the point where the finger was lifted.</summary>
    const float ArrivalDistance = 0.15f;

    /// <summary>Largest distance between a shot and a plane that still counts as a hit.</summary>
    const float ShotRadius = 0.15f;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 11;

    /// <summary>Rate per second at which the crosshair approaches its target, by exponential smoothing.</summary>
    public float smoothSpeed = 15;

    /// <summary>Scale of the crosshair while a finger is down.</summary>
    public float clickScaleAmount = 0.8f;

    public PsGameManager game;

    /// <summary>Position that the crosshair approaches.</summary>
    Vector2 targetPosition;

    /// <summary>Whether a finger aims. It can be down without aiming, if it was put on a button.</summary>
    bool isTouching;

    /// <summary>Whether the child wants to shoot, but the crosshair hasn't arrived yet.</summary>
    bool isShotDue;

    protected override void OnEnable()
    {
        Node.Position2D = default;
        targetPosition = default;
        isTouching = false;
        isShotDue = false;
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld)
        {
            isTouching = true;
            isShotDue = false;
        }
        // Aims before isTouching changes, so that the point where the finger was lifted still counts.
        Aim();

        var wasLifted = isTouching && !Input.IsPointerHeld;
        if (wasLifted)
        {
            isTouching = false;
            isShotDue = !Input.IsInterrupted;
        }
        if (Input.WasPressed(Key.Space)) isShotDue = true;
        // A shot that waited for the end of the pause would miss, because the planes fly on.
        if (game.IsCoolingDown) isShotDue = false;

        Node.UniformScale = isTouching && !game.IsCoolingDown ? clickScaleAmount : 1;
        Node.Position2D = Vector2.Lerp(Node.Position2D, targetPosition, Smoothing.Fraction(smoothSpeed, Time.Delta));
        var hasArrived = Vector2.Distance(Node.Position2D, targetPosition) <= ArrivalDistance;
        if (isShotDue && hasArrived) Shoot();
    }

    /// <summary>Moves the target position with the finger or the arrow keys, but keeps it on the screen.</summary>
    void Aim()
    {
        var newTarget = isTouching
            ? World.Pointer.PositionInWorld
            : targetPosition + Steering.ArrowKeys(Input) * KeySpeed * Time.Delta;
        var upperRight = World.Viewport.ScreenToWorld(Screen.Size) - new Vector2(ScreenMargin);
        var lowerLeft = -upperRight; // The middle of the screen is at (0, 0).
        targetPosition = Vector2.Clamp(newTarget, lowerLeft, upperRight);
    }

    /// <summary>Shoots at the crosshair's position. After a miss, the child has to wait.</summary>
    void Shoot()
    {
        isShotDue = false;
        Sound.Play(Sounds.Shot);
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Ring, Theme.Yellow, width: 3);

        if (NearestPlane() is { } plane)
        {
            plane.GetHit();
            return;
        }
        game.CoolDown(PauseAfterMiss, this); // fades the crosshair meanwhile
    }

    /// <summary>Returns the plane that a shot hits now, or null.</summary>
    PsPlane? NearestPlane()
    {
        var position = Node.Position2D;
        var colliders = World.Physics2D.OverlapCircle(position, ShotRadius);
        var nearest = colliders.MinBy(collider => Vector2.DistanceSquared(collider.Node.Position2D, position));
        return nearest ? nearest.Node.Get<PsPlane>() : null;
    }
}
