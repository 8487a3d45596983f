namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Templates of all objects that are created during the game.</summary>
static class Templates
{
    /// <summary>Tag of the enemies' bullets. The word means "gun".</summary>
    public const string EnemyBulletTag = "qiang";

    public static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Bullet, 0.34f);
        node.Add(new CircleCollider { Radius = 0.25f, IsTrigger = true });
        node.Add<YzBulletController>();
    });

    static readonly Template EnemyBullet = new("Enemy bullet", node =>
    {
        node.AddPicture(Props.EnemyBullet, 0.78f).Order = 1;
        node.Add(new CircleCollider { Radius = 0.15f, IsTrigger = true });
        node.Tag = EnemyBulletTag;
    });

    /// <summary>
    /// All kinds of enemies. Despite its name, <see cref="EnemyTypeData.fireRate"/> is a time in seconds, so the ghost shoots most often.
    /// </summary>
    public static readonly Template[] Enemies =
    [
        Enemy("Octopus", Props.Octopus, width: 1.9f, new(health: 1, score: 10, speed: 2)),
        Enemy("Comet", Art.Emoji("comet"), width: 1.7f, new(health: 1, score: 15, speed: 3), angle: 45),
        Enemy("Rock", Art.Icon("rock"), width: 1.7f, new(health: 3, score: 30, speed: 1)),
        Enemy("Alien", Art.Emoji("alien-monster"), width: 1.8f, new(health: 2, score: 25, speed: 1.5f, fireRate: 3)),
        Enemy("Ghost", Art.Emoji("ghost"), width: 1.9f, new(health: 2, score: 35, speed: 1.5f, fireRate: 1.5f)),
        Enemy("Robot", Art.Emoji("robot"), width: 2, new(health: 5, score: 50, speed: 1, fireRate: 2), radius: 0.7f),
    ];

    public static readonly Template[] PowerUps =
    [
        PowerUp(PowerUpType.DoubleBullet, "双倍子弹", Props.DoubleBulletPowerUp),
        PowerUp(PowerUpType.TripleBullet, "三倍子弹", Props.TripleBulletPowerUp),
        PowerUp(PowerUpType.DamageBoost, "攻击力增加", Props.DamagePowerUp),
        PowerUp(PowerUpType.FireRateBoost, "射速增加", Props.FireRatePowerUp),
    ];

    /// <param name="radius">Radius of the enemy's collider.</param>
    /// <param name="angle">Rotation of the enemy's picture, for one that doesn't face down by itself.</param>
    public static Template Enemy(
        string name, Art look, float width, EnemyTypeData type, float radius = 0.6f, float angle = 0) => new(name, node =>
    {
        node.AddChild("Look").AddPicture(look, width).Node.LocalAngle = angle;
        node.Add(new CircleCollider { Radius = radius, IsTrigger = true });
        node.Add(new YzEnemyController { type = type, bulletPrefab = EnemyBullet });
    });

    /// <param name="name">Text that appears when the ship catches the power-up.</param>
    static Template PowerUp(PowerUpType type, string name, Art look) => new(name, node =>
    {
        node.AddPicture(look, 1.2f);
        node.Add(new CircleCollider { IsTrigger = true });
        node.Add(new YzPowerUpController { powerUpType = type });
    });
}
