namespace Whale.Shooters.PlanetDefence;

/// <summary>A gun on the planet that rotates and shoots by itself for a few seconds.</summary>
public sealed class bwxxTurret : Component
{
    /// <summary>Degrees per second.</summary>
    public float moveSpeed = 100;

    /// <summary>Seconds between two shots, not shots per second.</summary>
    public float attackRate = 0.3f;

    /// <summary>Smallest speed of a bullet, in units per second.</summary>
    public float bulletSpeed = 16;

    /// <summary>Largest random sideways speed of a bullet, in units per second.</summary>
    public float bulletSpread = 0.6f;

    /// <summary>Number of hits for which each bullet counts.</summary>
    public int damage = 1;

    /// <summary>Seconds until the turret disappears.</summary>
    public float timeAlive = 8;

    /// <summary>The visible part of the turret. This component's own node is in the centre of the planet.</summary>
    public Node turretSprite;

    protected override void OnEnable()
    {
        Node.LocalAngle = 0;
        Every(attackRate, Attack);
        After(timeAlive, Node.Hide);
        turretSprite.UniformScale = 0;
        turretSprite.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnDisable() => CancelCalls();

    protected override void OnUpdate() => Node.LocalAngle -= moveSpeed * Time.Delta;

    void Attack()
    {
        var isRoundRunning = World.Find<bwxxGame>() is { gameActive: true };
        if (isRoundRunning) bwxxBullet.Shoot(turretSprite, bulletSpeed, bulletSpread, damage);
    }
}
