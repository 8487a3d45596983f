namespace Whale.Shooters.RivalShooter;

/// <summary>The ship. It flies left and right near the lower edge, and shoots upwards automatically.</summary>
public sealed class FjPlayerController : Component
{
    /// <summary>Vertical position at which the ship flies.</summary>
    public const float ShipY = -3.5f;

    const int MaxFireRateUpgrades = 5;

    /// <summary>Quieter than usual, because the sound is played up to six times per second.</summary>
    const float ShotVolume = 0.56f;

    /// <summary>Seconds for which the ship is invulnerable after it has lost its shield.</summary>
    const float InvulnerableSeconds = 0.8f;

    /// <summary>Angle by which the ship leans in the direction of its flight, in degrees.</summary>
    const float LeanAngle = 8;

    /// <summary>Horizontal offset of each of two parallel shots.</summary>
    const float DoubleFireOffset = 0.3f;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 5;

    /// <summary>Seconds between two shots without power-ups, not shots per second.</summary>
    public float baseFireRate = 0.5f;

    /// <summary>Shortest time between two shots with power-ups, in seconds.</summary>
    public float minFireRate = 0.01f;

    // Templates.Shot creates bullets and lasers with other values.
    public Template bulletPrefab = Templates.Bullet;
    public Template laserPrefab = Templates.Laser;

    /// <summary>Largest horizontal distance between the ship and the middle of the screen.</summary>
    public float xBoundary;

    public Node shieldObject;
    public Button leftMoveButton, rightMoveButton;

    FjGameManager game = null!;
    bool hasDoubleFire;
    bool hasLaser;
    int fireRateUpgradeCount;
    double nextFireTime;

    /// <summary>Time until which the ship is invulnerable.</summary>
    double invulnerableUntil;

    /// <summary>Level of the ship, starting at 1.</summary>
    public int currentLevel { get; private set; } = 1;

    public bool IsFlying => game.IsPlaying;

    /// <summary>Seconds between two shots. Each upgrade shortens this time by a fifth.</summary>
    float fireRate => MathF.Max(minFireRate, baseFireRate * MathF.Pow(0.8f, fireRateUpgradeCount));

    protected override void OnStart() => game = World.Find<FjGameManager>()!;

    public void ResetPlayer()
    {
        currentLevel = 1;
        fireRateUpgradeCount = 0;
        hasDoubleFire = false;
        hasLaser = false;
        shieldObject.Hide();
        this.SetPicture(Props.Ships[0]);
        this.StopTweens();
        Node.Position2D = new(0, ShipY);
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    public void Vanish()
    {
        this.StopTweens();
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Puff, width: 8);
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack);
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        var direction = SteeringDirection();
        var x = Node.Position2D.X + direction * moveSpeed * Time.Delta;
        Node.Position2D = new(Math.Clamp(x, -xBoundary, xBoundary), ShipY);
        Node.LocalAngle = -LeanAngle * direction;
        if (Time.Now >= nextFireTime) Fire();
    }

    /// <summary>
    /// Returns the direction in which the player steers, from -1 (left) to 1 (right). Near the finger, the value gets close to 0, so that
    /// the ship slows down and stops there.
    /// </summary>
    float SteeringDirection()
    {
        var buttonDirection = Steering.ByButtons(leftMoveButton, rightMoveButton);
        if (buttonDirection != 0 || !World.Pointer.IsHeldInWorld) return buttonDirection;
        var finger = World.Pointer.PositionInWorld;
        return Math.Clamp((finger.X - Node.Position2D.X) * 4, -1, 1);
    }

    void Fire()
    {
        nextFireTime = Time.Now + fireRate;
        if (hasDoubleFire)
        {
            FireBullet(-DoubleFireOffset);
            FireBullet(DoubleFireOffset);
        }
        else
        {
            FireBullet(0);
        }
        Sound.Play(Sounds.Shot, ShotVolume);
    }

    void FireBullet(float offsetX)
    {
        var template = hasLaser ? laserPrefab : bulletPrefab;
        template.Instantiate(game.Node, Node.Position + new Vector3(offsetX, 1, 0));
    }

    public void ApplyPowerUp(FjPowerUpType type)
    {
        switch (type)
        {
            case FjPowerUpType.FireRate:
                fireRateUpgradeCount = Math.Min(fireRateUpgradeCount + 1, MaxFireRateUpgrades);
                break;
            case FjPowerUpType.DoubleFire:
                hasDoubleFire = true;
                break;
            case FjPowerUpType.Laser:
                hasLaser = true;
                hasDoubleFire = false; // To double the laser, the ship has to catch another double fire.
                break;
            case FjPowerUpType.Shield:
                shieldObject.Show();
                break;
        }
    }

    /// <summary>Upgrades the ship to a level. Does nothing if the ship already has this level or a higher one.</summary>
    public void UpgradePlayer(int level)
    {
        if (currentLevel >= level) return;
        currentLevel = level;
        this.SetPicture(Props.Ships[level - 1]);
        this.PunchScale(1.5f);
        this.ShowBurst();
        Sound.Play(Sounds.LevelUp);
    }

    protected override void OnContactStart(Contact contact)
    {
        var isDangerous = contact.OtherNode.Tag == Templates.DangerTag;
        var isInvulnerable = Time.Now < invulnerableUntil;
        if (!game.IsPlaying || !isDangerous || isInvulnerable) return;

        var isBullet = contact.OtherNode.Get<FjBullet>() != null;
        if (isBullet) contact.OtherNode.Destroy();
        ShakeScreen();
        if (shieldObject.IsActiveInTree) LoseShield();
        else game.GameOver();
    }

    void LoseShield()
    {
        shieldObject.Hide();
        invulnerableUntil = Time.Now + InvulnerableSeconds;
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Bubbles, width: 5);
        Sound.Play(Sounds.Pop);
    }
}
