namespace Whale.Shooters.RivalShooter;

/// <summary>Templates of all objects that are created during a round.</summary>
public static class Templates
{
    /// <summary>Tag of all objects that the ship must not touch.</summary>
    public const string DangerTag = "zhangai"; // "obstacle" in Chinese

    public static readonly Template Bullet = Shot("Bullet", Props.Bullet, width: 0.36f, () => new FjBullet());
    public static readonly Template Laser = Shot("Laser", Props.Laser, width: 0.4f, () => new FjLaser());

    public static readonly Template EnemyBullet = new("Enemy bullet", node =>
    {
        node.AddPicture(Props.EnemyBullet, 0.5f).With(new CircleCollider { Radius = 0.2f, IsTrigger = true });
        node.Tag = DangerTag;
        node.Add(new FjBullet { isPlayerBullet = false, speed = 3 }); // slow enough for the youngest to dodge
    });

    /// <summary>The kinds of enemies, in the order in which they first appear as the ship's level rises.</summary>
    public static readonly Template[] Enemies =
    [
        Target("Green saucer", Props.GreenSaucer, width: 1.7f, () => new FjEnemy { health = 2 }),
        Target("Orange saucer", Props.OrangeSaucer, width: 1.5f, () => new FjEnemy { health = 1, speed = 2.4f }),
        Target("Purple saucer", Props.PurpleSaucer, width: 1.9f, () => new FjEnemy { health = 3, speed = 1.6f, canShoot = true }),
    ];

    public static readonly Template Meteor = Target("Meteor", Props.Meteor, width: 2.1f, () => new FjMeteor { health = 50 });

    /// <summary>In the order of <see cref="FjPowerUpType"/>. The game shows the name of a power-up when the ship catches it.</summary>
    public static readonly Template[] PowerUps =
    [
        PowerUp(FjPowerUpType.FireRate, "射得更快！", Props.FireRatePowerUp),
        PowerUp(FjPowerUpType.DoubleFire, "两发子弹！", Props.DoubleFirePowerUp),
        PowerUp(FjPowerUpType.Shield, "保护罩！", Props.ShieldPowerUp),
        PowerUp(FjPowerUpType.Laser, "彩虹激光！", Props.RainbowPowerUp),
    ];

    /// <summary>
    /// Returns a template for the ship's shots. They have a body because a contact is only reported if one of the two objects has one, and
    /// the targets have none. The enemies' bullets need no body, because the ship has one.
    /// </summary>
    public static Template Shot(string name, Art look, float width, Func<Component> createShot) => new(name, node =>
    {
        var picture = node.AddPicture(look, width);
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new BoxCollider2D { Size = picture.Size, IsTrigger = true });
        node.Add(createShot());
    });

    public static Template Target(string name, Art look, float width, Func<FjTarget> createTarget) => new(name, node =>
    {
        node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.36f, IsTrigger = true });
        node.Tag = DangerTag;
        node.Add(createTarget());
    });

    static Template PowerUp(FjPowerUpType type, string name, Art look) => new(name, node =>
    {
        // The collider is larger than the picture, because the ship's own collider covers only the pilot.
        node.AddPicture(look, 1.4f).With(new CircleCollider { Radius = 1.1f, IsTrigger = true });
        node.Add(new FjPowerUp { powerUpType = type });
    });
}
