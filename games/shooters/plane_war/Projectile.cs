namespace Whale.Shooters.PlaneWar;

/// <summary>The plane's shots burst the first enemy that they meet. Those of enemies are noticed by the plane.</summary>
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
