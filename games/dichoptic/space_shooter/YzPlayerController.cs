namespace Whale.Dichoptic.SpaceShooter;

/// <summary>The ship, which moves left and right and shoots automatically. It shoots more often while it stands still.</summary>
public sealed class YzPlayerController : Component
{
    const float moveSpeed = 5;
    const float leftBoundary = -5.5f;
    const float rightBoundary = 5.5f;

    /// <summary>
    /// Despite the name, the seconds between volleys while the ship stands still. A volley is one bullet, or two or three with a power-up.
    /// </summary>
    const float fireRate = 0.3f;

    /// <summary>Additional seconds between volleys while the ship moves, so that flying around without aiming doesn't pay.</summary>
    const float DelayWhileMoving = 0.6f;

    /// <summary>The ship counts as standing still below this fraction of its full speed, because it stops gradually.</summary>
    const float MaxStandstillSpeed = 0.1f;

    /// <summary>After this many missed volleys in a row, the ship shoots less often, so that the child has to aim.</summary>
    const int MaxMissedVolleys = 8;

    /// <summary>After too many missed volleys in a row, the time between volleys is multiplied by this.</summary>
    const float MissedDelayFactor = 1.7f;

    const float bulletSpeed = 10;

    /// <summary>Distance of two parallel bullets from the middle of the ship.</summary>
    const float DoubleBulletOffset = 0.3f;

    /// <summary>Angle between the middle one of three bullets and the others, in degrees.</summary>
    const float TripleBulletAngle = 15;

    const float powerUpDuration = 10;

    public Template bulletPrefab;

    /// <summary>The game manager, whose node is the parent of all flying objects.</summary>
    public YzGameManager gameManager;

    public Button leftMoveButton, rightMoveButton;

    /// <summary>Time at which each power-up ends, by <see cref="PowerUpType"/>.</summary>
    readonly double[] powerUpEnds = new double[Enum.GetValues<PowerUpType>().Length];

    /// <summary>Time of the next volley if the ship stands still.</summary>
    double nextFireTime;

    /// <summary>Number of volleys since a bullet last hit an enemy.</summary>
    int missedVolleys;

    public void ResetPlayer()
    {
        Array.Clear(powerUpEnds);
        missedVolleys = 0;
        Node.Position2D = Node.Position2D with { X = 0 };

        // Undoes what Vanish has changed.
        this.StopTweens();
        IsEnabled = true;
        Node.UniformScale = 1;
        Node.Show();
    }

    protected override void OnUpdate()
    {
        // From -1 to 1, where 0 is standstill.
        var direction = Steering.Sideways(this, leftMoveButton, rightMoveButton);
        var x = Node.Position2D.X + direction * moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, leftBoundary, rightBoundary) };

        var isMoving = MathF.Abs(direction) >= MaxStandstillSpeed;
        var fireTime = isMoving ? nextFireTime + DelayWhileMoving : nextFireTime;
        if (Time.Now < fireTime) return;
        nextFireTime = Time.Now + SecondsToNextVolley();
        // Each volley counts as missed until a bullet hits an enemy and calls ResetMisses.
        missedVolleys++;
        Fire();
    }

    float SecondsToNextVolley()
    {
        var seconds = fireRate;
        if (Has(PowerUpType.FireRateBoost)) seconds /= 2;
        return missedVolleys > MaxMissedVolleys ? seconds * MissedDelayFactor : seconds;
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
        if (Has(PowerUpType.DamageBoost))
        {
            bullet.Get<YzBulletController>()!.damage *= 2;
            bullet.UniformScale = 1.5f;
        }
    }

    /// <summary>Lets the ship shoot as often as usual again after a bullet has hit an enemy.</summary>
    public void ResetMisses() => missedVolleys = 0;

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
