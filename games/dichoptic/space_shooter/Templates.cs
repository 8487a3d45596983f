namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Templates of all objects that are created during the game.</summary>
static class Templates
{
    public static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Bullet, 0.34f).With(new CircleCollider { Radius = 0.25f, IsTrigger = true });
        node.Add<YzBulletController>();
    });

    static readonly Template EnemyBullet = new("Enemy bullet", node =>
    {
        node.AddPicture(Props.EnemyBullet, 0.36f).With(new CircleCollider { Radius = 0.15f, IsTrigger = true }).Order = 1;
        node.Tag = "qiang";
    });

    public static readonly Template[] Enemies =
    [
        Enemy("Octopus", Props.Octopus, 1.9f, 0.6f, new(health: 1, score: 10, speed: 2)),
        Enemy("Comet", Art.Emoji("comet"), 1.7f, 0.6f, new(health: 1, score: 15, speed: 3), angle: 45),
        Enemy("Rock", Art.Icon("rock"), 1.7f, 0.6f, new(health: 3, score: 30, speed: 1)),
        Enemy("Alien", Art.Emoji("alien-monster"), 1.8f, 0.6f, new(health: 2, score: 25, speed: 1.5f, fireRate: 3)),
        Enemy("Ghost", Art.Emoji("ghost"), 1.9f, 0.6f, new(health: 2, score: 35, speed: 1.5f, fireRate: 1.5f)),
        Enemy("Robot", Art.Emoji("robot"), 2, 0.7f, new(health: 5, score: 50, speed: 1, fireRate: 2)),
    ];

    public static readonly Template[] PowerUps =
    [
        PowerUp(PowerUpType.DoubleBullet, "双倍子弹", Props.DoubleBullet),
        PowerUp(PowerUpType.TripleBullet, "三倍子弹", Props.TripleBullet),
        PowerUp(PowerUpType.DamageBoost, "攻击力增加", Props.DamageBoost),
        PowerUp(PowerUpType.FireRateBoost, "射速增加", Props.FireRateBoost),
    ];

    /// <param name="radius">Radius of the enemy's collider.</param>
    static Template Enemy(string name, Art look, float width, float radius, EnemyTypeData type, float angle = 0) => new(name, node =>
    {
        node.AddChild("Look").AddPicture(look, width).Node.LocalAngle = angle;
        node.With(new CircleCollider { Radius = radius, IsTrigger = true });
        node.Add(new YzEnemyController { type = type, bulletPrefab = EnemyBullet });
    });

    static Template PowerUp(PowerUpType type, string name, Art look) => new(name, node =>
    {
        node.AddPicture(look, 1.2f).With(new CircleCollider { IsTrigger = true });
        node.Add(new YzPowerUpController { powerUpType = type });
    });
}
