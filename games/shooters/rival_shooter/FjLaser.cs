namespace Whale.Shooters.RivalShooter;

/// <summary>A piece of a rainbow that damages everything in its path. It disappears after a short time.</summary>
public sealed class FjLaser : Component
{
    /// <summary>Number of hits for which the laser counts.</summary>
    public int damage = 5;

    /// <summary>Units per second.</summary>
    public float speed = 15;

    /// <summary>Seconds until the laser disappears.</summary>
    public float lifeTime = 0.5f;

    protected override void OnStart() => Node.DestroyAfter(lifeTime);
    protected override void OnUpdate() => Node.Position2D += new Vector2(0, speed * Time.Delta);
    protected override void OnContactStart(Contact contact) => contact.OtherNode.Get<FjTarget>()?.TakeDamage(damage);
}
