namespace Whale.Shooters.PlaneWar;

/// <summary>
/// A bullet. The plane's bullets damage the first enemy that they hit. <see cref="Player"/> handles the enemies' bullets.
/// </summary>
public sealed class Projectile : Component
{
    const int damage = 1;

    public bool enemyBullet;

    protected override void OnContactStart(Contact contact)
    {
        if (enemyBullet || contact.OtherNode.Get<Enemy>() is not { } enemy) return;
        enemy.GetDamage(damage);
        Node.Destroy();
    }
}
