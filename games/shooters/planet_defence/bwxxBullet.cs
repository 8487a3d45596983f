namespace Whale.Shooters.PlanetDefence;

/// <summary>A bullet that flies away from the planet until it hits a ship, a shield or a pickup.</summary>
public sealed class bwxxBullet : Component
{
    /// <summary>Smallest speed of a bullet, in units per second.</summary>
    const float MinSpeed = 16;

    /// <summary>Largest random sideways speed of a bullet, in units per second.</summary>
    const float MaxRandomSideSpeed = 0.6f;

    /// <summary>Seconds until a bullet that hits nothing is removed.</summary>
    const float LifeSeconds = 2;

    const int damage = 1;

    /// <summary>Shoots a bullet away from the planet. Its speed and direction vary a little.</summary>
    /// <param name="sideSpeed">Speed to the right, as seen from the planet.</param>
    public static void Shoot(Node muzzle, float sideSpeed = 0)
    {
        var gameNode = muzzle.World.Find<bwxxGame>()!.Node;
        var bullet = Templates.Bullet.Instantiate(gameNode, muzzle.Position);

        var random = muzzle.World.Random;
        var outwards = Vector2.Normalize(muzzle.Position2D); // The planet is at (0, 0).
        var right = new Vector2(outwards.Y, -outwards.X);
        var outwardVelocity = outwards * MinSpeed * random.Range(1, 1.1f);
        var sideVelocity = right * (random.Range(-MaxRandomSideSpeed, MaxRandomSideSpeed) + sideSpeed);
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
