namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A cannon that swings back and forth automatically, and shoots in the direction in which it points.</summary>
public sealed class MaCanonController : Component
{
    /// <summary>Minimum distance between the cannon's pivot and a new monster.</summary>
    const float MouthRoom = 3;

    /// <summary>Maximum angle to either side, in degrees.</summary>
    const float maxRotationAngle = 70;

    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 30;

    public const float bulletSpeed = 10;

    /// <summary>
    /// Seconds for which the cannon can't fire after a miss. Each further miss in a row adds the same time, so that the child has to aim.
    /// </summary>
    const float SmokePerMiss = 2.5f;

    const float MaxSmokeSeconds = 8;

    static readonly Color Soot = new(0.35f, 0.35f, 0.38f);

    public Template bulletPrefab;

    /// <summary>The muzzle of the cannon, where balls appear.</summary>
    public Node firePoint;

    /// <summary>The visible part of the cannon, which recoils at each shot.</summary>
    public Node barrel;

    /// <summary>Multiplies the speed at which the cannon swings back and forth.</summary>
    public float Pace { get; set; } = 1;

    float currentAngle;

    /// <summary>1 while the angle grows, else -1.</summary>
    int swingDirection = 1;

    int missesInARow;

    /// <summary>The ball in the air. There is only one at a time.</summary>
    Node? bullet;

    /// <summary>Starts or stops the cannon, and points it straight up.</summary>
    public void SetGameActive(bool active)
    {
        IsEnabled = active;
        Node.LocalAngle = currentAngle = 0;
        missesInARow = 0;
        Cool();
    }

    protected override void OnUpdate()
    {
        var seconds = Time.Delta * Pace;
        var turnsBack = MathF.Abs(currentAngle + swingDirection * rotationSpeed * seconds) >= maxRotationAngle;
        currentAngle = AngleIn(seconds);
        if (turnsBack) swingDirection = -swingDirection;
        Node.LocalAngle = currentAngle;
    }

    /// <summary>
    /// Returns the cannon's angle after this many seconds. Use it only for short times, because the calculation allows for only one change
    /// of direction.
    /// </summary>
    public float AngleIn(float seconds)
    {
        var angle = currentAngle + swingDirection * rotationSpeed * seconds;
        var tooFar = MathF.Max(0, MathF.Abs(angle) - maxRotationAngle);
        return angle - MathF.CopySign(2 * tooFar, angle);
    }

    public bool Reaches(Vector2 position)
    {
        var offset = position - Node.Position2D;
        return offset.Length() > MouthRoom && MathF.Atan2(MathF.Abs(offset.X), offset.Y) * Angles.ToDegrees < maxRotationAngle;
    }

    public void FireBullet(MaGameManager game)
    {
        if (!IsEnabled || bullet || game.IsCoolingDown) return;
        bullet = game.Make(bulletPrefab, firePoint.Position2D);
        bullet.Get<MaBulletController>()!.Initialize(Angles.Direction(90 + currentAngle) * bulletSpeed, () => Miss(game));
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.3f);
        barrel.MoveToLocal(default, 0.15f);
    }

    public void Rejoice() => missesInARow = 0;

    void Miss(MaGameManager game)
    {
        var smoke = MathF.Min(SmokePerMiss * ++missesInARow, MaxSmokeSeconds);
        barrel.Get<Picture>()!.Tint = Soot;
        Burst.ShowAt(firePoint, firePoint.Position, BurstLook.Puff, Soot, 2);
        After(smoke, Cool);
        game.CoolDown(smoke, game.fireButton);
    }

    void Cool()
    {
        Cancel(Cool);
        barrel.Get<Picture>()!.Tint = Color.White;
    }
}
