namespace Whale.Dichoptic.SpaceShooter;

/// <summary>What comes and goes while the game runs.</summary>
static class Things
{
    public static readonly Template Bullet = new("Bullet", node =>
    {
        node.Sprite(Props.Bullet, 0.34f).With(new CircleCollider { Radius = 0.25f, IsTrigger = true });
        node.Add<YzBulletController>();
    });

    static readonly Template EnemyBullet = new("Enemy bullet", node =>
    {
        node.Sprite(Props.EnemyBullet, 0.36f).With(new CircleCollider { Radius = 0.15f, IsTrigger = true }).Order = -1;
        node.Tag = "qiang";
    });

    public static readonly Template[] Enemies =
    [
        Enemy("octopus", 1.3f, new(health: 1, score: 10, speed: 2)),
        Enemy("comet", 1.7f, new(health: 1, score: 15, speed: 3), angle: 45),
        Enemy("rock", 1.7f, new(health: 3, score: 30, speed: 1)),
        Enemy("alien-monster", 1.5f, new(health: 2, score: 25, speed: 1.5f, fireRate: 3)),
        Enemy("ghost", 1.4f, new(health: 2, score: 35, speed: 1.5f, fireRate: 1.5f)),
        Enemy("robot", 2, new(health: 5, score: 50, speed: 1, fireRate: 2)),
    ];

    public static readonly Template[] PowerUps =
    [
        PowerUp(PowerUpType.DoubleBullet, "双倍子弹", Props.DoubleBullet),
        PowerUp(PowerUpType.TripleBullet, "三倍子弹", Props.TripleBullet),
        PowerUp(PowerUpType.DamageBoost, "攻击力增加", Props.DamageBoost),
        PowerUp(PowerUpType.FireRateBoost, "射速增加", Props.FireRateBoost),
    ];

    static Template Enemy(string icon, float width, EnemyTypeData type, float angle = 0) => new(icon, node =>
    {
        node.AddChild("Look").Sprite(Art.Icon(icon), width).Node.Angle = angle;
        node.With(new CircleCollider { Radius = width * 0.35f, IsTrigger = true });
        node.Add(new YzEnemyController { type = type, bulletPrefab = EnemyBullet });
    });

    static Template PowerUp(PowerUpType type, string name, Art look) => new(name, node =>
    {
        node.Sprite(look, 1.2f).With(new CircleCollider { IsTrigger = true });
        node.Add(new YzPowerUpController { powerUpType = type });
    });
}
