namespace Whale.Shooters.PlanetDefence;

/// <summary>A bullet that flies away from the planet until it hits a ship, a shield or a pickup.</summary>
public sealed class bwxxBullet : Component
{
    const float Speed = 16;
    const float Spread = 0.6f;
    const float Seconds = 2;

    const int damage = 1;

    /// <summary>Shoots a bullet away from the planet. Its speed and direction vary a little.</summary>
    public static void Shoot(Node muzzle, float sideSpeed = 0)
    {
        var random = muzzle.World.Random;
        var direction = Vector2.Normalize(muzzle.Position2D);
        var right = new Vector2(direction.Y, -direction.X);
        var bullet = Templates.Bullet.Instantiate(muzzle.World.Find<bwxxGame>()!.Node, muzzle.Position);
        bullet.Get<Body2D>()!.Velocity = direction * Speed * random.Range(1, 1.1f) + right * (random.Range(-Spread, Spread) + sideSpeed);
        bullet.DestroyAfter(Seconds);
    }

    protected override void OnContactStart(Contact contact)
    {
        var hit = contact.OtherNode;
        if (hit.Get<bwxxEnemy>() is { } enemy) enemy.TakeDamage(damage);
        else if (hit.Get<bwxxPickup>() is { } pickup) pickup.TakeDamage(damage);
        else if (hit.Get<bwxxShipShield>() is { } shield) shield.ShieldHit();
        else return;
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Sparkle, width: 4);
        ShakeScreen(8);
        Node.Destroy();
    }
}
