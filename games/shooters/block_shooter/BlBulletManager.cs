namespace Whale.Shooters.BlockShooter;

/// <summary>Shoots upwards automatically while the whale isn't moving. Also stores which power-ups are active.</summary>
public sealed class BlBulletManager : Component
{
    /// <summary>Seconds between two shots, without the power-up and with it.</summary>
    const float normalShootInterval = 0.7f, speedBoostInterval = 0.3f;

    /// <summary>Distance from the whale's centre up to the point where its shots start.</summary>
    const float shootPositionOffsetY = 0.8f;

    const float bulletSpeed = 10;

    /// <summary>Horizontal distance from the whale's centre to each of two parallel shots.</summary>
    const float doubleBulletOffset = 0.3f;

    /// <summary>Seconds between the whale's arrival below a column and the first shot at that column.</summary>
    const float FirstShotDelay = 0.2f;

    public Template normalBulletPrefab;

    /// <summary>The whale, which fires the shots.</summary>
    public Node ship;

    readonly double[] boostEnds = new double[Enum.GetValues<PowerUpType>().Length];
    double nextShot;

    public void StartShooting()
    {
        Array.Clear(boostEnds);
        (IsEnabled, nextShot) = (true, 0);
    }

    public void StopShooting() => IsEnabled = false;

    /// <summary>Starts a power-up, or restarts its timer if it is already active. Several power-ups can be active together.</summary>
    public void Enable(PowerUpType boost, float duration) => boostEnds[(int)boost] = Time.Now + duration;

    bool Has(PowerUpType boost) => Time.Now < boostEnds[(int)boost];

    protected override void OnUpdate()
    {
        if (!ship.Get<BlPlayerController>()!.IsResting) nextShot = Math.Max(nextShot, Time.Now + FirstShotDelay);
        if (Time.Now < nextShot) return;
        nextShot = Time.Now + (Has(PowerUpType.SpeedBullet) ? speedBoostInterval : normalShootInterval);
        var muzzle = ship.Position2D + new Vector2(0, shootPositionOffsetY);
        if (Has(PowerUpType.DoubleBullet))
        {
            SpawnBullet(muzzle - new Vector2(doubleBulletOffset, 0));
            SpawnBullet(muzzle + new Vector2(doubleBulletOffset, 0));
        }
        else SpawnBullet(muzzle);
    }

    void SpawnBullet(Vector2 position)
    {
        var bullet = normalBulletPrefab.Instantiate(Node, new(position, 0));
        bullet.Get<Body2D>()!.Velocity = new(0, bulletSpeed);
        bullet.OnLeaveView(bullet.Destroy);
        if (!Has(PowerUpType.LaserBullet)) return;
        bullet.Get<BlBullet>()!.damage = 2;
        bullet.SetPicture(Props.StrongDrop);
    }
}
