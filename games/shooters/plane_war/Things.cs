namespace Whale.Shooters.PlaneWar;

/// <summary>What comes and goes during a round.</summary>
public static class Things
{
    public static readonly Template Ladybird = Insect("Ladybird", "lady-beetle", 1.6f, health: 1);
    public static readonly Template Butterfly = Insect("Butterfly", "butterfly", 1.5f, health: 1);
    public static readonly Template Beetle = Insect("Beetle", "beetle", 1.9f, health: 3);

    public static readonly Template Boss = new("Boss", node =>
    {
        node.Sprite(Props.Queen, 3.2f).With(new CircleCollider { Radius = 1.4f, IsTrigger = true });
        node.Add(new Boss { health = 20, scoreValue = 10 });
    });

    public static readonly Template Shot = Flying("Shot", Props.Shot, 0.3f, 13, () => new Projectile());
    public static readonly Template EnemyShot = Flying("Enemy shot", Props.EnemyShot, 0.5f, -3.5f, () => new Projectile { enemyBullet = true });
    public static readonly Template Powerup = Flying("Present", Props.Present, 1.4f, -1.8f, () => new Bonus());

    public static readonly Template Planet = new("Planet", node =>
    {
        var look = node.Sprite(Props.Planets[0], 2.4f);
        (look.Order, look.Tint) = (-10, Color.White.WithAlpha(0.4f));
        node.Add(new DirectMoving { speed = -0.7f });
    });

    static Template Insect(string name, string icon, float width, int health)
    {
        var look = Props.InHelmet(Art.Icon(icon));
        return new(name, node =>
        {
            node.Sprite(look, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true });
            node.Add(new Enemy { health = health });
        });
    }

    static Template Flying(string name, Art look, float width, float speed, Func<Component> make) => new(name, node =>
    {
        node.Sprite(look, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
        node.Add(new DirectMoving { speed = speed });
        node.Add(make());
    });
}
