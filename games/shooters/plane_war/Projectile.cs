namespace Whale.Shooters.PlaneWar;

/// <summary>
/// A bullet. The plane's bullets damage the first enemy that they hit. <see cref="Player"/> handles the enemies' bullets.
/// </summary>
public sealed class Projectile : Component
{
    /// <summary>Number of hits for which the bullet counts.</summary>
    public int damage = 1;

    public bool enemyBullet;

    protected override void OnContactStart(Contact contact)
    {
        if (enemyBullet || contact.OtherNode.Get<Enemy>() is not { } enemy) return;
        enemy.GetDamage(damage);
        Node.Destroy();
    }
}
