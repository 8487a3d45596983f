namespace Whale.Dichoptic.SpaceShooter;

/// <summary>The ship. It moves to the left and to the right and shoots by itself, above all where it stands still.</summary>
public sealed class YzPlayerController : Component
{
    const float DoubleBulletGap = 0.3f;
    const float TripleBulletAngle = 15;

    const float moveSpeed = 5;
    const float leftBoundary = -5.5f;
    const float rightBoundary = 5.5f;
    const float fireRate = 0.3f;

    /// <summary>Seconds that a shot on the way comes later: who stops below an enemy hits it, who only flies to and fro doesn't.</summary>
    const float DelayWhileMoving = 0.6f;

    /// <summary>So slowly, as a share of its speed, it comes to rest below a finger.</summary>
    const float Standstill = 0.1f;

    /// <summary>After so many volleys in a row that met nothing there are fewer, until one hits: who aims hardly notices.</summary>
    const int Patience = 8;

    /// <summary>So many times as long it takes then from one volley to the next.</summary>
    const float Slowness = 1.7f;

    const float bulletSpeed = 10;
    const float powerUpDuration = 10;

    public Template bulletPrefab;

    /// <summary>Holds all that flies.</summary>
    public YzGameManager gameManager;

    public Button leftMoveButton, rightMoveButton;

    readonly double[] boostEnds = new double[Enum.GetValues<PowerUpType>().Length];
    double nextFireTime;

    /// <summary>Since the last hit.</summary>
    int volleys;

    public void ResetPlayer()
    {
        Array.Clear(boostEnds);
        volleys = 0;
        this.StopTweens();
        (IsEnabled, Node.Zoom, Node.Position2D) = (true, 1, Node.Position2D with { X = 0 });
    }

    public void Vanish()
    {
        IsEnabled = false;
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack).Then(Node.Hide);
    }

    /// <summary>The same power again begins anew. Three bullets take the place of two, and two never that of three.</summary>
    public void Activate(PowerUpType boost)
    {
        if (boost == PowerUpType.DoubleBullet && Has(PowerUpType.TripleBullet)) return;
        if (boost == PowerUpType.TripleBullet) boostEnds[(int)PowerUpType.DoubleBullet] = 0;
        boostEnds[(int)boost] = Time.Now + powerUpDuration;
    }

    public void Rejoice() => volleys = 0;

    bool Has(PowerUpType boost) => Time.Now < boostEnds[(int)boost];

    protected override void OnUpdate()
    {
        var direction = Steering.Sideways(this, leftMoveButton, rightMoveButton);
        var x = Node.Position2D.X + direction * moveSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, leftBoundary, rightBoundary) };
        if (Time.Now < nextFireTime + (MathF.Abs(direction) < Standstill ? 0 : DelayWhileMoving)) return;
        nextFireTime = Time.Now + (Has(PowerUpType.FireRateBoost) ? fireRate / 2 : fireRate) * (volleys++ > Patience ? Slowness : 1);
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
        bullet.Angle = angle;
        bullet.SeenBy(gameManager.eye);
        if (!Has(PowerUpType.DamageBoost)) return;
        bullet.Get<YzBulletController>()!.damage *= 2;
        bullet.Zoom = 1.5f;
    }

    protected override void OnContactStart(Contact contact)
    {
        switch (contact.Node.Tag)
        {
            case "AI" or "qiang" when gameManager.IsPlaying:
                Burst.At(World.SceneRoot, Node.Position, BurstLook.Puff);
                gameManager.GameOver();
                break;
            case "jiasu":
                contact.Node.Get<YzPowerUpController>()?.ApplyEffect(this);
                break;
        }
    }
}
