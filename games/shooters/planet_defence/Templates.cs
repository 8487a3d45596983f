namespace Whale.Shooters.PlanetDefence;

/// <summary>Templates of all objects that are created during a round.</summary>
public static class Templates
{
    public static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Bullet, 0.8f).With(new CircleCollider { IsTrigger = true }).With(new Body2D { Type = BodyType.Kinematic });
        node.Add(new Trail { Width = 0.6f, Seconds = 0.12f, Colors = [Theme.Yellow, Theme.Yellow.WithAlpha(0)] });
        node.Add<bwxxBullet>();
    });

    static readonly Template SmallEnemy = Enemy("Small ship", Props.BlueShip, 2, () => new() { moveSpeed = 1.2f, type = bwxxEnemyType.Red });

    /// <summary>In the order of <see cref="bwxxEnemyType"/>.</summary>
    public static readonly Template[] Enemies =
    [
        Enemy("Red ship", Props.RedShip, 3, () => new() { moveSpeed = 1.15f }),
        Enemy("Yellow ship", Props.YellowShip, 2.8f, () => new() { moveSpeed = 1, type = bwxxEnemyType.Yellow }, AddShields),
        Enemy("Blue ship", Props.BlueShip, 3.4f, () => new() { moveSpeed = 0.9f, health = 2, type = bwxxEnemyType.Blue, duplicatePrefab = SmallEnemy }),
    ];

    public static readonly Template[] Pickups =
    [
        Pickup("炮塔来了！", bwxxPickupType.Turret, Props.TurretPickup),
        Pickup("三发子弹！", bwxxPickupType.SpeedFire, Props.SpeedFirePickup),
        Pickup("保护罩！", bwxxPickupType.PlanetShield, Props.PlanetShieldPickup),
    ];

    static Template Enemy(string name, Art look, float width, Func<bwxxEnemy> make, Action<Node>? addExtras = null) => new(name, node =>
    {
        node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.42f, IsTrigger = true });
        node.Add(make());
        addExtras?.Invoke(node);
    });

    static Template Pickup(string name, bwxxPickupType type, Art look) => new(name, node =>
    {
        node.AddPicture(look, 2.6f).With(new CircleCollider { IsTrigger = true });
        node.Add(new bwxxPickup { type = type });
    });

    /// <summary>Adds a shield to a ship. Half of the ships get a second one on another side.</summary>
    static void AddShields(Node ship)
    {
        AddShield(ship, "Shield1", 0);
        switch (ship.World.Random.Range(1, 5))
        {
            case 1: AddShield(ship, "Shield2", 89); break;
            case 2: AddShield(ship, "Shield2", 180); break;
        }
    }

    static void AddShield(Node ship, string name, float angle)
    {
        var shield = ship.AddChild(name);
        shield.LocalAngle = angle;
        shield.AddPicture(Props.ShipShield, 5).With(new EdgeCollider
        {
            Points = [.. Enumerable.Range(0, 7).Select(i => Angles.Direction(90 - Props.ShipShieldHalf + Props.ShipShieldHalf * i / 3) * 2.3f)],
            IsTrigger = true,
        });
        shield.Add<bwxxShipShield>();
    }
}
