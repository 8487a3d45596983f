namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannon that swings back and forth automatically, and shoots in the direction in which it points.</summary>
public sealed class MaCanonController : Component
{
    /// <summary>Minimum distance between the cannon's axle and a new monster.</summary>
    const float MinMonsterDistance = 3;

    /// <summary>Seconds for which the cannon can't fire after a miss, so that the child has to aim.</summary>
    const float SmokeSeconds = 1.2f;

    static readonly Color SootColor = new(0.35f, 0.35f, 0.38f);

    /// <summary>Maximum angle to either side, in degrees.</summary>
    public float maxRotationAngle = 70;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 30;

    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    public Template bulletPrefab;

    /// <summary>The muzzle of the cannon, where balls appear.</summary>
    public Node firePoint;

    /// <summary>The visible part of the cannon, which recoils at each shot.</summary>
    public Node barrel;

    /// <summary>Angle between the barrel and the vertical, in degrees. It is positive on the left.</summary>
    float currentAngle;

    /// <summary>1 while the angle grows, else -1.</summary>
    int swingDirection = 1;

    /// <summary>The ball in the air. There is only one at a time.</summary>
    Node? bullet;

    public bool IsLoaded => !bullet;

    /// <summary>The speed at which the cannon swings back and forth is multiplied by this.</summary>
    public float SwingSpeedFactor { get; set; } = 1;

    /// <summary>Starts or stops the cannon, but not the game. Also points the cannon straight up.</summary>
    public void SetGameActive(bool active)
    {
        IsEnabled = active;
        currentAngle = 0;
        Node.LocalAngle = 0;
        RemoveSoot();
    }

    protected override void OnUpdate()
    {
        var angleWithoutLimit = AngleWithoutLimitAfter(Time.Delta);
        currentAngle = SwingBackFromLimit(angleWithoutLimit);
        Node.LocalAngle = currentAngle;
        var hasReachedLimit = MathF.Abs(angleWithoutLimit) >= maxRotationAngle;
        if (hasReachedLimit) swingDirection = -swingDirection;
    }

    /// <summary>
    /// Returns the cannon's angle after this many seconds. Use it only for short times, because the calculation allows for only one change
    /// of direction.
    /// </summary>
    public float AngleAfter(float seconds) => SwingBackFromLimit(AngleWithoutLimitAfter(seconds));

    /// <summary>Returns the angle that the cannon would have after this many seconds if it never changed its direction.</summary>
    float AngleWithoutLimitAfter(float seconds) => currentAngle + swingDirection * rotationSpeed * (seconds * SwingSpeedFactor);

    /// <summary>Returns the angle of a cannon that swings back from its limit by as much as it would have exceeded the limit.</summary>
    float SwingBackFromLimit(float angleWithoutLimit)
    {
        var excess = MathF.Max(0, MathF.Abs(angleWithoutLimit) - maxRotationAngle);
        // Subtracting the excess once gives the limit. Subtracting it twice mirrors the angle at the limit.
        return angleWithoutLimit - MathF.CopySign(2 * excess, angleWithoutLimit);
    }

    /// <summary>Returns whether the cannon can hit a monster at this position, and the monster isn't too close.</summary>
    public bool CanHit(Vector2 position)
    {
        var offset = position - Node.Position2D;
        var angleFromVertical = MathF.Atan2(MathF.Abs(offset.X), offset.Y) * Angles.ToDegrees;
        return offset.Length() > MinMonsterDistance && angleFromVertical < maxRotationAngle;
    }

    public void FireBullet(MaGameManager game)
    {
        if (!IsEnabled || !IsLoaded || game.IsCoolingDown || game.IsTapLate) return;
        bullet = game.CreateFlyingObject(bulletPrefab, firePoint.Position2D);
        var velocity = Angles.Direction(90 + currentAngle) * bulletSpeed;
        bullet.Get<MaBulletController>()!.Initialize(velocity, onMiss: () => PauseAfterMiss(game));
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.3f);
        barrel.MoveToLocal(default, 0.15f);
    }

    /// <summary>Covers the cannon with soot, and prevents it from firing for a while.</summary>
    void PauseAfterMiss(MaGameManager game)
    {
        barrel.Get<Picture>()!.Tint = SootColor;
        Burst.ShowAt(firePoint, firePoint.Position, BurstLook.Puff, SootColor, width: 2);
        After(SmokeSeconds, RemoveSoot);
        game.CoolDown(SmokeSeconds, game.fireButton);
    }

    void RemoveSoot()
    {
        Cancel(RemoveSoot); // A new round removes the soot earlier than planned.
        barrel.Get<Picture>()!.Tint = Color.White;
    }
}
