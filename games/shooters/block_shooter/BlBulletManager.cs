namespace Whale.Shooters.BlockShooter;

/// <summary>Shoots upwards automatically. Also stores which power-ups are active.</summary>
public sealed class BlBulletManager : Component
{
    /// <summary>Seconds between two shots, without a power-up.</summary>
    public float normalShootInterval = 0.7f;

    /// <summary>Seconds between two shots, with the power-up <see cref="PowerUpType.SpeedBullet"/>.</summary>
    public float speedBoostInterval = 0.3f;

    /// <summary>Distance from the whale's centre up to the point where its shots start.</summary>
    public float shootPositionOffsetY = 0.8f;

    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    /// <summary>Horizontal distance from the whale's centre to each of two parallel shots.</summary>
    public float doubleBulletOffset = 0.3f;

    public Template normalBulletPrefab;

    /// <summary>The whale, which fires the shots.</summary>
    public Node ship;

    /// <summary>Time at which each power-up ends. The index is the <see cref="PowerUpType"/>.</summary>
    readonly double[] powerUpEnds = new double[Enum.GetValues<PowerUpType>().Length];

    double nextShotTime;

    public void StartShooting()
    {
        Array.Clear(powerUpEnds);
        nextShotTime = 0;
        IsEnabled = true;
    }

    public void StopShooting() => IsEnabled = false;

    /// <summary>Starts a power-up, or restarts its timer if it is already active. Several power-ups can be active together.</summary>
    public void Enable(PowerUpType type, float duration) => powerUpEnds[(int)type] = Time.Now + duration;

    bool IsActive(PowerUpType type) => Time.Now < powerUpEnds[(int)type];

    protected override void OnUpdate()
    {
        if (Time.Now >= nextShotTime) Shoot();
    }

    void Shoot()
    {
        var interval = IsActive(PowerUpType.SpeedBullet) ? speedBoostInterval : normalShootInterval;
        nextShotTime = Time.Now + interval;
        var muzzle = ship.Position2D + new Vector2(0, shootPositionOffsetY);
        if (IsActive(PowerUpType.DoubleBullet))
        {
            SpawnBullet(muzzle - new Vector2(doubleBulletOffset, 0));
            SpawnBullet(muzzle + new Vector2(doubleBulletOffset, 0));
        }
        else
        {
            SpawnBullet(muzzle);
        }
    }

    void SpawnBullet(Vector2 position)
    {
        var bullet = normalBulletPrefab.Instantiate(Node, new(position, 0));
        bullet.Get<Body2D>()!.Velocity = new(0, bulletSpeed);
        bullet.OnLeaveView(bullet.Destroy);
        if (IsActive(PowerUpType.LaserBullet))
        {
            bullet.Get<BlBullet>()!.damage *= 2;
            bullet.SetPicture(Props.StrongDrop);
        }
    }
}
