namespace Whale.Shooters.PlanetDefence;

/// <summary>Templates of all objects that are created during a round.</summary>
public static class Templates
{
    public static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Bullet, 0.8f).With(new CircleCollider { IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new Trail { Width = 0.6f, Seconds = 0.12f, Colors = [Theme.Yellow, Theme.Yellow.WithAlpha(0)] });
        node.Add<bwxxBullet>();
    });

    /// <summary>The small ships into which a blue ship splits.</summary>
    static readonly Template SmallEnemy = Enemy("Small ship", Props.BlueShip, width: 2, () => new()
    {
        moveSpeed = 1.2f,
        type = bwxxEnemyType.Red, // so that it doesn't split again
    });

    /// <summary>In the order of <see cref="bwxxEnemyType"/>.</summary>
    public static readonly Template[] Enemies =
    [
        Enemy("Red ship", Props.RedShip, width: 3, () => new() { moveSpeed = 1.15f }),
        Enemy("Yellow ship", Props.YellowShip, width: 2.8f, () => new() { moveSpeed = 1, type = bwxxEnemyType.Yellow }, AddShields),
        Enemy("Blue ship", Props.BlueShip, width: 3.4f, () => new()
        {
            moveSpeed = 0.9f,
            health = 2,
            type = bwxxEnemyType.Blue,
            duplicatePrefab = SmallEnemy,
        }),
    ];

    /// <summary>The game shows the name of a pickup when the player has hit it.</summary>
    public static readonly Template[] Pickups =
    [
        Pickup("炮塔来了！", bwxxPickupType.Turret, Props.TurretPickup),
        Pickup("三发子弹！", bwxxPickupType.SpeedFire, Props.SpeedFirePickup),
        Pickup("保护罩！", bwxxPickupType.PlanetShield, Props.PlanetShieldPickup),
    ];

    static Template Enemy(string name, Art look, float width, Func<bwxxEnemy> createEnemy, Action<Node>? addExtras = null) =>
        new(name, node =>
        {
            node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.42f, IsTrigger = true });
            node.Add(createEnemy());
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
        // Two of the numbers from 1 to 4 add a second shield.
        float? secondAngle = ship.World.Random.Range(1, 5) switch
        {
            1 => 89, // next to the first shield, which covers 84 degrees
            2 => 180,
            _ => null,
        };
        if (secondAngle is { } angle) AddShield(ship, "Shield2", angle);
    }

    /// <param name="angle">Position of the shield around the ship in degrees, counter-clockwise from the ship's nose.</param>
    static void AddShield(Node ship, string name, float angle)
    {
        const float radius = 2.3f; // that of the arc in the picture
        const float halfAngle = Props.ShipShieldHalfAngle;
        var shield = ship.AddChild(name);
        shield.LocalAngle = angle;
        // The collider has seven points, from one end of the arc (i = 0) to the other (i = 6).
        var pointAngles = Enumerable.Range(0, 7).Select(i => 90 - halfAngle + halfAngle * i / 3);
        var arc = pointAngles.Select(pointAngle => Angles.Direction(pointAngle) * radius);
        shield.AddPicture(Props.ShipShield, 5).With(new EdgeCollider { Points = [.. arc], IsTrigger = true });
        shield.Add<bwxxShipShield>();
    }
}
