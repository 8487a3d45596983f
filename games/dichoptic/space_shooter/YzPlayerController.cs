namespace Whale.Dichoptic.SpaceShooter;

/// <summary>The ship, which moves left and right and shoots automatically. It shoots more often while it stands still.</summary>
public sealed class YzPlayerController : Component
{
    const float DoubleBulletGap = 0.3f;
    const float TripleBulletAngle = 15;

    const float moveSpeed = 5;
    const float leftBoundary = -5.5f;
    const float rightBoundary = 5.5f;
    const float fireRate = 0.3f;

    /// <summary>Additional seconds between shots while the ship moves, so that flying back and forth without aiming doesn't pay.</summary>
    const float DelayWhileMoving = 0.6f;

    /// <summary>
    /// The ship shoots more often while it stands still. It counts as standing still below this fraction of its full speed, because it
    /// stops gradually.
    /// </summary>
    const float Standstill = 0.1f;

    /// <summary>After this many missed volleys in a row, the ship shoots less often, so that the child has to aim.</summary>
    const int Patience = 8;

    /// <summary>After too many missed volleys in a row, the time between volleys is multiplied by this.</summary>
    const float Slowness = 1.7f;

    const float bulletSpeed = 10;
    const float powerUpDuration = 10;

    public Template bulletPrefab;

    /// <summary>The game manager, whose node is the parent of all flying objects.</summary>
    public YzGameManager gameManager;

    public Button leftMoveButton, rightMoveButton;

    readonly double[] boostEnds = new double[Enum.GetValues<PowerUpType>().Length];
    double nextFireTime;

    int missedVolleys;

    public void ResetPlayer()
    {
        Array.Clear(boostEnds);
        missedVolleys = 0;
        this.StopTweens();
        (IsEnabled, Node.UniformScale, Node.Position2D) = (true, 1, Node.Position2D with { X = 0 });
    }

    public void Vanish()
    {
        IsEnabled = false;
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack).Then(Node.Hide);
    }

    /// <summary>
    /// Starts a power-up, or restarts its timer. Triple bullets replace double ones, but double bullets never replace triple ones.
    /// </summary>
    public void Activate(PowerUpType boost)
    {
        if (boost == PowerUpType.DoubleBullet && Has(PowerUpType.TripleBullet)) return;
        if (boost == PowerUpType.TripleBullet) boostEnds[(int)PowerUpType.DoubleBullet] = 0;
        boostEnds[(int)boost] = Time.Now + powerUpDuration;
    }

    public void Rejoice() => missedVolleys = 0;

    bool Has(PowerUpType boost) => Time.Now < boostEnds[(int)boost];

    protected override void OnUpdate()
    {
        var direction = Steering.Sideways(this, leftMoveButton, rightMoveButton);
        var x = Node.Position2D.X + direction * moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, leftBoundary, rightBoundary) };
        if (Time.Now < nextFireTime + (MathF.Abs(direction) < Standstill ? 0 : DelayWhileMoving)) return;
        nextFireTime = Time.Now + (Has(PowerUpType.FireRateBoost) ? fireRate / 2 : fireRate) * (missedVolleys++ > Patience ? Slowness : 1);
        Fire();
    }

    void Fire()
    {
        Sound.Play(Sounds.Shot, 0.7f);
        if (Has(PowerUpType.TripleBullet))
        {
            foreach (var angle in (ReadOnlySpan<float>)[0, TripleBulletAngle, -TripleBulletAngle]) CreateBullet(0, angle);
        }
        else if (Has(PowerUpType.DoubleBullet))
        {
            CreateBullet(-DoubleBulletGap);
            CreateBullet(DoubleBulletGap);
        }
        else CreateBullet();
    }

    void CreateBullet(float aside = 0, float angle = 0)
    {
        var bullet = bulletPrefab.Instantiate(gameManager.Node, Node.Position + new Vector3(aside, 0.7f, 0));
        bullet.Add(new StraightFlight { Velocity = Angles.Direction(90 + angle) * bulletSpeed });
        bullet.LocalAngle = angle;
        bullet.SeenBy(gameManager.eye);
        if (!Has(PowerUpType.DamageBoost)) return;
        bullet.Get<YzBulletController>()!.damage *= 2;
        bullet.UniformScale = 1.5f;
    }

    protected override void OnContactStart(Contact contact)
    {
        switch (contact.OtherNode.Tag)
        {
            case "AI" or "qiang" when gameManager.IsPlaying:
                Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff);
                gameManager.GameOver();
                break;
            case "jiasu":
                contact.OtherNode.Get<YzPowerUpController>()?.ApplyEffect(this);
                break;
        }
    }
}
