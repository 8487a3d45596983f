namespace Whale.Shooters.PlanetDefence;

/// <summary>A gun on the planet that rotates and shoots by itself for a few seconds.</summary>
public sealed class bwxxTurret : Component
{
    /// <summary>Degrees per second.</summary>
    const float moveSpeed = 100;

    /// <summary>Seconds between two shots, not shots per second.</summary>
    const float attackRate = 0.3f;

    /// <summary>Seconds until the turret disappears.</summary>
    const float timeAlive = 8;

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
        if (World.Find<bwxxGame>() is { gameActive: true }) bwxxBullet.Shoot(turretSprite);
    }
}
