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

    /// <summary>
    /// The small ships into which a blue ship splits. They may appear beside the planet, so they are slow enough for a child to react.
    /// </summary>
    static readonly Template SmallEnemy = Enemy("Small ship", Props.BlueShip, width: 2, () => new bwxxEnemy
    {
        moveSpeed = 0.5f,
        type = bwxxEnemyType.Red, // Ships of the type Blue would split again.
    });

    /// <summary>In the order of <see cref="bwxxEnemyType"/>.</summary>
    public static readonly Template[] Enemies =
    [
        Enemy("Red ship", Props.RedShip, width: 3, () => new bwxxEnemy { moveSpeed = 1.15f }),
        Enemy("Yellow ship", Props.YellowShip, width: 2.8f, () => new bwxxEnemy
        {
            moveSpeed = 1,
            type = bwxxEnemyType.Yellow,
        }, AddShields),
        Enemy("Blue ship", Props.BlueShip, width: 3.4f, () => new bwxxEnemy
        {
            moveSpeed = 0.9f,
            health = 2,
            type = bwxxEnemyType.Blue,
            duplicatePrefab = SmallEnemy,
        }),
    ];

    /// <summary>
    /// The game shows the name of a pickup when the player has hit it. With <see cref="bwxxPickupType.SpeedFire"/>, the rocket shoots three
    /// bullets at a time.
    /// </summary>
    public static readonly Template[] Pickups =
    [
        Pickup("炮塔来了！", bwxxPickupType.Turret, Props.TurretPickup),
        Pickup("三发子弹！", bwxxPickupType.SpeedFire, Props.SpeedFirePickup),
        Pickup("保护罩！", bwxxPickupType.PlanetShield, Props.PlanetShieldPickup),
    ];

    /// <param name="addExtras">Adds more to the ship's node, such as <see cref="AddShields"/>.</param>
    public static Template Enemy(string name, Art look, float width, Func<bwxxEnemy> createEnemy, Action<Node>? addExtras = null) =>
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
    public static void AddShields(Node ship)
    {
        const float nextToFirst = 89; // The first shield covers 84 degrees.
        const float oppositeFirst = 180;
        AddShield(ship, "Shield1", angle: 0);
        var randomNumber = ship.World.Random.Range(1, 4 + 1);
        if (randomNumber == 1) AddShield(ship, "Shield2", nextToFirst);
        if (randomNumber == 2) AddShield(ship, "Shield2", oppositeFirst);
    }

    /// <param name="angle">Position of the shield around the ship in degrees, counter-clockwise from the ship's nose.</param>
    static void AddShield(Node ship, string name, float angle)
    {
        const float radius = 2.3f; // that of the arc in the picture
        const float halfAngle = Props.ShipShieldHalfAngle;
        var shield = ship.AddChild(name);
        shield.LocalAngle = angle;
        // The collider has seven points, from one end of the arc to the other. Before the shield is rotated, the middle of the arc is at
        // the top (90 degrees), like the ship's nose.
        var pointAngles = Enumerable.Range(0, 7).Select(i => float.Lerp(90 - halfAngle, 90 + halfAngle, i / 6f));
        var arc = pointAngles.Select(pointAngle => Angles.Direction(pointAngle) * radius);
        shield.AddPicture(Props.ShipShield, 5).With(new EdgeCollider { Points = [.. arc], IsTrigger = true });
        shield.Add<bwxxShipShield>();
    }
}
