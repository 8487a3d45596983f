namespace Whale.Shooters.RivalShooter;

/// <summary>
/// A bullet that flies up from the ship or down from an enemy. It damages only enemies and meteors. If it hits the ship,
/// <see cref="FjPlayerController"/> reacts.
/// </summary>
public sealed class FjBullet : Component
{
    /// <summary>Number of hits for which the bullet counts.</summary>
    public int damage = 1;

    public bool isPlayerBullet = true;

    /// <summary>Units per second.</summary>
    public float speed = 10;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        var direction = isPlayerBullet ? 1 : -1;
        Node.Position2D += new Vector2(0, direction * speed * Time.Delta);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isPlayerBullet || contact.OtherNode.Get<FjTarget>() is not { } target) return;
        target.TakeDamage(damage);
        // On a meteor, sparkles would look as if the child should go on shooting at it.
        if (target is FjEnemy) Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Sparkle, width: 2);
        Node.Destroy();
    }
}
