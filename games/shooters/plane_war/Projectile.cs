namespace Whale.Shooters.PlaneWar;

/// <summary>A shot. A shot of the plane damages the first enemy that it hits. <see cref="Player"/> handles the enemies' shots.</summary>
public sealed class Projectile : Component
{
    const int damage = 1;

    public bool enemyBullet;

    protected override void OnContactStart(Contact contact)
    {
        if (enemyBullet || contact.Node.Get<Enemy>() is not { } enemy) return;
        enemy.GetDamage(damage);
        Node.Destroy();
    }
}
