namespace Whale.Shooters.CannonMonsters;

/// <summary>A cannon that swings by itself and shoots sweets.</summary>
public sealed class FbdCannonController : Component
{
    /// <summary>Largest angle from the vertical, in degrees.</summary>
    public const float maxRotationAngle = 45;

    /// <summary>Degrees per second.</summary>
    public const float rotationSpeed = 30;

    /// <summary>Units per second.</summary>
    const float bulletSpeed = 10;

    /// <summary>Largest aiming error at which a sweet still hits a monster, in degrees.</summary>
    const float AimTolerance = 5;

    /// <summary>Number of misses after which the wait for the next sweet stops growing.</summary>
    const int MaxCountedMisses = 6;

    /// <summary>Seconds, not a rate: when a monster has eaten a sweet, the cannon can shoot again after this time.</summary>
    const float fireRate = 0.5f;

    /// <summary>Each miss adds this many seconds to the wait for the next sweet, so that shooting without aiming doesn't pay off.</summary>
    const float WaitSecondsPerMiss = 1.75f;

    /// <summary>Speed at which the next sweet rolls to the cannon, in units per second.</summary>
    const float RollingSpeed = 0.85f;

    /// <summary>The visible part of the cannon. It recoils with each shot.</summary>
    public Node barrel;

    /// <summary>The point from which sweets are fired. A sweet is visible there while the cannon is ready to shoot.</summary>
    public Node firePoint;

    public Button fireButton;

    /// <summary>Angle from the vertical, in degrees. Positive angles are to the left.</summary>
    float angle;

    /// <summary>1 while the cannon swings to the left, -1 while it swings to the right.</summary>
    int currentDirection = 1;

    /// <summary>Each miss increases this number by 1, up to <see cref="MaxCountedMisses"/>. Each hit lowers it again.</summary>
    int countedMisses;

    /// <summary>Direction in which the cannon points, in degrees counter-clockwise from the right.</summary>
    float FiringAngle => 90 + angle;

    protected override void OnStart() => fireButton.OnPress(FireBullet);

    protected override void OnUpdate()
    {
        Swing();
        // If the child touches a monster instead of the button, the button pulses to show where to press.
        if (World.Pointer.WasPressedInWorld) fireButton.PunchScale();
    }

    void Swing()
    {
        angle += currentDirection * rotationSpeed * Time.Delta;
        if (MathF.Abs(angle) >= maxRotationAngle)
        {
            angle = currentDirection * maxRotationAngle;
            currentDirection = -currentDirection;
        }
        Node.LocalAngle = angle;
    }

    public bool PointsAt(Vector2 position)
    {
        var angleToPosition = Angles.FromDirection(position - Node.Position2D);
        return MathF.Abs(FiringAngle - angleToPosition) < AimTolerance;
    }

    void FireBullet()
    {
        var isLoaded = firePoint.IsActiveInTree;
        if (!isLoaded) return;
        firePoint.Hide();
        FbdBulletController.Fire(firePoint, Angles.Direction(FiringAngle) * bulletSpeed);
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.35f);
        barrel.MoveToLocal(default, 0.2f);
    }

    public void OnSweetEaten()
    {
        countedMisses = Math.Max(countedMisses - 1, 0);
        After(fireRate, LoadSweet);
    }

    public void OnSweetMissed()
    {
        countedMisses = Math.Min(countedMisses + 1, MaxCountedMisses);
        var waitSeconds = WaitSecondsPerMiss * countedMisses;
        After(waitSeconds, LoadSweet);
        fireButton.CoolDown(waitSeconds);
        RollIn(waitSeconds);
    }

    /// <summary>Lets the next sweet roll to the cannon, so that the child sees why the cannon can't shoot yet.</summary>
    void RollIn(float seconds)
    {
        var goal = Node.Position2D - new Vector2(0, 0.5f);
        var startX = goal.X - RollingSpeed * seconds;
        var sweet = World.SceneRoot.AddChild("Next sweet").At(startX, goal.Y).AddPicture(Art.Emoji("candy"), 0.8f);
        sweet.TurnBy(-120 * seconds, seconds).Ease(Ease.Linear);
        sweet.MoveToLocal(goal, seconds).Ease(Ease.Linear).Then(sweet.Node.Destroy);
    }

    void LoadSweet()
    {
        firePoint.Show();
        firePoint.UniformScale = 0;
        firePoint.ScaleTo(1, 0.2f).Ease(Ease.OutBack);
    }
}
