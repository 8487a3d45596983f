namespace Whale.Dichoptic.SwingingCannon;

/// <summary>Swings to and fro by itself, and shoots where it points.</summary>
public sealed class MaCanonController : Component
{
    /// <summary>From the axle to where a monster may begin.</summary>
    const float MouthRoom = 3;

    /// <summary>Degrees to either side.</summary>
    const float maxRotationAngle = 70;

    /// <summary>Degrees a second.</summary>
    const float rotationSpeed = 30;

    public const float bulletSpeed = 10;

    /// <summary>
    /// Seconds for which the cannon smokes after a miss, for each miss in a row, so that firing without aiming doesn't pay.
    /// </summary>
    const float SmokePerMiss = 2.5f;

    /// <summary>Longest time for which the cannon smokes, in seconds.</summary>
    const float MostSmoke = 8;

    static readonly Color Soot = new(0.35f, 0.35f, 0.38f);

    public Template bulletPrefab;

    /// <summary>Where balls come out.</summary>
    public Node firePoint;

    /// <summary>What is seen of the cannon. It kicks back at each shot.</summary>
    public Node barrel;

    /// <summary>Of its swing: less than 1 where it lingers.</summary>
    public float Pace { get; set; } = 1;

    float currentAngle;

    /// <summary>1 while the angle grows, else -1.</summary>
    int swingDirection = 1;

    /// <summary>Balls in a row that hit nothing.</summary>
    int misses;

    /// <summary>One is in the air at a time.</summary>
    Node? bullet;

    /// <summary>At rest it points straight up. Later it goes on to the side to which it turned last.</summary>
    public void SetGameActive(bool active)
    {
        IsEnabled = active;
        Node.Angle = currentAngle = 0;
        misses = 0;
        Cool();
    }

    protected override void OnUpdate()
    {
        var seconds = Time.Delta * Pace;
        var turnsBack = MathF.Abs(currentAngle + swingDirection * rotationSpeed * seconds) >= maxRotationAngle;
        currentAngle = AngleIn(seconds);
        if (turnsBack) swingDirection = -swingDirection;
        Node.Angle = currentAngle;
    }

    /// <summary>Where it will point after some seconds, if it doesn't turn back twice until then.</summary>
    public float AngleIn(float seconds)
    {
        var angle = currentAngle + swingDirection * rotationSpeed * seconds;
        var tooFar = MathF.Max(0, MathF.Abs(angle) - maxRotationAngle);
        return angle - MathF.CopySign(2 * tooFar, angle);
    }

    /// <summary>Whether it can hit something there: within its swing, and not right at its mouth.</summary>
    public bool Reaches(Vector2 position)
    {
        var offset = position - Node.Position2D;
        return offset.Length() > MouthRoom && MathF.Atan2(MathF.Abs(offset.X), offset.Y) * Angles.Degrees < maxRotationAngle;
    }

    public void FireBullet(MaGameManager game)
    {
        if (!IsEnabled || bullet || game.IsCoolingDown) return;
        bullet = game.Make(bulletPrefab, firePoint.Position2D);
        bullet.Get<MaBulletController>()!.Initialize(Angles.Direction(90 + currentAngle) * bulletSpeed, () => Miss(game));
        Sound.Play(Sounds.Shot);
        barrel.LocalPosition2D = new(0, -0.3f);
        barrel.MoveTo(default, 0.15f);
    }

    public void Rejoice() => misses = 0;

    void Miss(MaGameManager game)
    {
        var smoke = MathF.Min(SmokePerMiss * ++misses, MostSmoke);
        barrel.Get<Picture>()!.Tint = Soot;
        Burst.At(firePoint, default, BurstLook.Puff, Soot, 2);
        After(smoke, Cool);
        game.CoolDown(smoke, game.fireButton);
    }

    void Cool()
    {
        Cancel(Cool);
        barrel.Get<Picture>()!.Tint = Color.White;
    }
}
