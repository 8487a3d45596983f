namespace Whale.Shooters.PlanetDefence;

/// <summary>A bullet that flies away from the planet until it hits a ship, a shield or a pickup.</summary>
public sealed class bwxxBullet : Component
{
    /// <summary>Seconds until a bullet that hits nothing is removed.</summary>
    const float LifeSeconds = 2;

    /// <summary>Number of hits for which the bullet counts.</summary>
    int damage;

    /// <summary>Shoots a bullet away from the planet. Its speed and direction vary a little.</summary>
    /// <param name="speed">Smallest speed of the bullet, in units per second.</param>
    /// <param name="spread">Largest random sideways speed, in units per second.</param>
    /// <param name="damage">Number of hits for which the bullet counts.</param>
    /// <param name="sideSpeed">Speed to the right, as seen from the planet.</param>
    public static void Shoot(Node muzzle, float speed, float spread, int damage, float sideSpeed = 0)
    {
        var gameNode = muzzle.World.Find<bwxxGame>()!.Node;
        var bullet = Templates.Bullet.Instantiate(gameNode, muzzle.Position);
        bullet.Get<bwxxBullet>()!.damage = damage;

        var random = muzzle.World.Random;
        var outwards = Vector2.Normalize(muzzle.Position2D); // The planet is at (0, 0).
        var right = new Vector2(outwards.Y, -outwards.X);
        var outwardVelocity = outwards * speed * random.Range(1, 1.1f);
        var sideVelocity = right * (random.Range(-spread, spread) + sideSpeed);
        bullet.Get<Body2D>()!.Velocity = outwardVelocity + sideVelocity;
        bullet.DestroyAfter(LifeSeconds);
    }

    protected override void OnContactStart(Contact contact)
    {
        var otherNode = contact.OtherNode;
        if (otherNode.Get<bwxxEnemy>() is { } enemy) enemy.TakeDamage(damage);
        else if (otherNode.Get<bwxxPickup>() is { } pickup) pickup.TakeDamage(damage);
        else if (otherNode.Get<bwxxShipShield>() is { } shield) shield.ShieldHit();
        else return;

        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Sparkle, width: 4);
        ShakeScreen(strength: 8);
        Node.Destroy();
    }
}
