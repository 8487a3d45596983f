namespace Whale.Shooters.Crosshair;

/// <summary>
/// The crosshair. It follows the finger or the arrow keys. When the finger is lifted, a shot is fired. After a miss, the child has to wait
/// before the next shot.
/// </summary>
public sealed class PsCrosshair : Component
{
    /// <summary>Seconds after a miss until the child can shoot again.</summary>
    const float PauseAfterMiss = 1;

    /// <summary>
    /// If the child keeps missing, each pause is this many seconds longer than the previous one, so that it pays to aim.
    /// </summary>
    const float PausePerFurtherMiss = 1.5f;

    /// <summary>Number of misses in a row after which the wait for the next shot stops growing.</summary>
    const int MaxCountedMisses = 5;

    /// <summary>Smallest distance between the crosshair and the edge of the screen.</summary>
    const float Margin = 0.5f;

    /// <summary>The shot is fired as soon as the crosshair is this close to the point where the finger was lifted.</summary>
    const float Arrival = 0.15f;

    /// <summary>Largest distance between a shot and a plane that still counts as a hit.</summary>
    const float Reach = 0.15f;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 11;

    /// <summary>Rate per second at which the crosshair approaches its target, by exponential smoothing.</summary>
    const float smoothSpeed = 15;

    /// <summary>Scale of the crosshair while a finger is down.</summary>
    const float clickScaleAmount = 0.8f;

    public PsGameManager game;

    Vector2 targetPosition;
    bool isTouching, isShotDue;
    int missesInARow;

    protected override void OnEnable()
    {
        Node.Position2D = targetPosition = default;
        (isTouching, isShotDue, missesInARow) = (false, false, 0);
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) (isTouching, isShotDue) = (true, false);
        var aim = isTouching ? World.Pointer.ScreenToWorld(Input.PointerPosition) : targetPosition + Steering.ArrowKeys(Input) * KeySpeed * Time.Delta;
        var room = World.Pointer.ScreenToWorld(Screen.Size) - new Vector2(Margin);
        targetPosition = Vector2.Clamp(aim, -room, room);

        isShotDue |= isTouching && !Input.IsPointerDown || Input.WasPressed(Key.Space);
        isTouching &= Input.IsPointerDown;
        Node.UniformScale = isTouching && !game.IsCoolingDown ? clickScaleAmount : 1;
        Node.Position2D = Vector2.Lerp(Node.Position2D, targetPosition, MathF.Min(1, smoothSpeed * Time.Delta));

        if (!isShotDue || game.IsCoolingDown || Vector2.Distance(Node.Position2D, targetPosition) > Arrival) return;
        isShotDue = false;
        missesInARow = Shoot() ? 0 : Math.Min(missesInARow + 1, MaxCountedMisses);
        if (missesInARow > 0) game.CoolDown(PauseAfterMiss + (missesInARow - 1) * PausePerFurtherMiss, this);
    }

    /// <summary>Shoots at the crosshair's position, and returns whether a plane was hit.</summary>
    bool Shoot()
    {
        var position = Node.Position2D;
        Sound.Play(Sounds.Shot);
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Ring, Theme.Yellow, width: 3);
        var hit = World.Physics2D.OverlapCircle(position, Reach)
            .MinBy(collider => Vector2.DistanceSquared(collider.Node.Position2D, position));
        if (!hit) return false;
        hit.Node.Get<PsPlane>()!.GetHit();
        return true;
    }
}
