namespace Whale.Dichoptic.SpaceShooter;

/// <summary>The ship, which moves left and right and shoots.</summary>
public sealed class YzPlayerController : Component
{
    /// <summary>Distance of two parallel bullets from the middle of the ship.</summary>
    const float DoubleBulletOffset = 0.3f;

    /// <summary>Angle between the middle one of three bullets and the others, in degrees.</summary>
    const float TripleBulletAngle = 15;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 5;

    // The ship's leftmost and rightmost position. The window may end 8.9 units from the middle.
    public float leftBoundary = -5.5f;
    public float rightBoundary = 5.5f;

    /// <summary>Whether the ship shoots by itself. Otherwise, it shoots only while the space bar is held.</summary>
    public bool autoShoot = true;

    /// <summary>
    /// Despite the name, the seconds between volleys. A volley is one bullet, or two or three with a power-up. If the ship shot only
    /// every 0.5 s, many enemies would reach a child who stops below them.
    /// </summary>
    public float fireRate = 0.25f;

    /// <summary>Units per second.</summary>
    public float bulletSpeed = 10;

    /// <summary>Damage of a bullet without a power-up.</summary>
    public int baseDamage = 1;

    /// <summary>Seconds for which a power-up works.</summary>
    public float powerUpDuration = 10;

    public Template bulletPrefab;

    /// <summary>The game manager, whose node is the parent of all flying objects.</summary>
    public YzGameManager gameManager;

    public Button leftMoveButton, rightMoveButton;

    /// <summary>Time at which each power-up ends, by <see cref="PowerUpType"/>.</summary>
    readonly double[] powerUpEnds = new double[Enum.GetValues<PowerUpType>().Length];

    double nextFireTime;

    public void ResetPlayer()
    {
        Array.Clear(powerUpEnds);
        Node.Position2D = Node.Position2D with { X = 0 };

        // Undoes what Vanish has changed.
        this.StopTweens();
        IsEnabled = true;
        Node.UniformScale = 1;
        Node.Show();
    }

    protected override void OnUpdate()
    {
        var direction = Steering.Sideways(this, leftMoveButton, rightMoveButton);
        var x = Node.Position2D.X + direction * moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, leftBoundary, rightBoundary) };

        var wantsToShoot = autoShoot || Input.IsHeld(Key.Space);
        if (!wantsToShoot || Time.Now < nextFireTime) return;
        var secondsToNextVolley = Has(PowerUpType.FireRateBoost) ? fireRate / 2 : fireRate;
        nextFireTime = Time.Now + secondsToNextVolley;
        Fire();
    }

    void Fire()
    {
        Sound.Play(Sounds.Shot, volume: 0.7f);
        if (Has(PowerUpType.TripleBullet))
        {
            CreateBullet();
            CreateBullet(angle: TripleBulletAngle);
            CreateBullet(angle: -TripleBulletAngle);
        }
        else if (Has(PowerUpType.DoubleBullet))
        {
            CreateBullet(offsetX: -DoubleBulletOffset);
            CreateBullet(offsetX: DoubleBulletOffset);
        }
        else
        {
            CreateBullet();
        }
    }

    /// <param name="offsetX">Horizontal offset of the bullet from the middle of the ship.</param>
    /// <param name="angle">Direction in which the bullet flies, in degrees to the left.</param>
    void CreateBullet(float offsetX = 0, float angle = 0)
    {
        var tipOfShip = Node.Position + new Vector3(offsetX, 0.7f, 0);
        var bullet = bulletPrefab.Instantiate(gameManager.Node, tipOfShip);
        bullet.Add(new StraightFlight { Velocity = Angles.Direction(90 + angle) * bulletSpeed });
        bullet.LocalAngle = angle;
        bullet.ShowOnlyTo(gameManager.trainedEye);
        var hasBoost = Has(PowerUpType.DamageBoost);
        bullet.Get<YzBulletController>()!.damage = hasBoost ? baseDamage * 2 : baseDamage;
        if (hasBoost) bullet.UniformScale = 1.5f;
    }

    protected override void OnContactStart(Contact contact)
    {
        switch (contact.OtherNode.Tag)
        {
            case YzEnemyController.EnemyTag or Templates.EnemyBulletTag when gameManager.IsPlaying:
                Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff);
                gameManager.GameOver();
                break;
            case YzPowerUpController.PowerUpTag:
                contact.OtherNode.Get<YzPowerUpController>()?.ApplyEffect(this);
                break;
        }
    }

    /// <summary>
    /// Starts a power-up, or restarts its timer. Triple bullets replace double ones, but double bullets never replace triple ones.
    /// </summary>
    public void Activate(PowerUpType powerUp)
    {
        if (powerUp == PowerUpType.DoubleBullet && Has(PowerUpType.TripleBullet)) return;
        if (powerUp == PowerUpType.TripleBullet) powerUpEnds[(int)PowerUpType.DoubleBullet] = 0;
        powerUpEnds[(int)powerUp] = Time.Now + powerUpDuration;
    }

    bool Has(PowerUpType powerUp) => Time.Now < powerUpEnds[(int)powerUp];

    /// <summary>Shrinks the ship after a crash, until it is gone.</summary>
    public void Vanish()
    {
        IsEnabled = false;
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack).Then(Node.Hide);
    }
}
