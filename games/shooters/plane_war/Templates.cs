namespace Whale.Shooters.PlaneWar;

/// <summary>Templates of all objects that are created during a round.</summary>
public static class Templates
{
    public static readonly Template Ladybird = Insect("Ladybird", "lady-beetle", 1.6f, health: 1);
    public static readonly Template Butterfly = Insect("Butterfly", "butterfly", 1.5f, health: 1);
    public static readonly Template Beetle = Insect("Beetle", "beetle", 1.9f, health: 3);

    public static readonly Template Boss = new("Boss", node =>
    {
        node.AddPicture(Props.Queen, 3.2f).With(new CircleCollider { Radius = 1.4f, IsTrigger = true });
        node.Add(new Boss { health = 20, scoreValue = 10 });
    });

    public static readonly Template Shot = Flying("Shot", Props.Shot, 0.3f, 13, () => new Projectile());
    public static readonly Template EnemyShot = Flying("Enemy shot", Props.EnemyShot, 0.5f, -2.7f, () => new Projectile { enemyBullet = true });
    public static readonly Template Powerup = Flying("Present", Props.Present, 1.4f, -1.8f, () => new Bonus());

    /// <summary>Small planets in the background, with plants and houses on them.</summary>
    public static readonly Template[] Planets =
    [
        Planet("#5FB8A8", "#469C92", "sunflower", "house-with-garden", "tulip", "deciduous-tree", "tulip", "mushroom"),
        Planet("#C97BA8", "#AE5F92", "mushroom", "hibiscus", "evergreen-tree", "castle", "mushroom", "hibiscus"),
        Planet("#7C9BE0", "#5F7FCB", "evergreen-tree", "cherry-blossom", "evergreen-tree", "house", "evergreen-tree", "tulip"),
        Planet("#D9A066", "#BF844E", "cactus", "sunflower", "palm-tree", "cactus", "hibiscus", "palm-tree"),
    ];

    static readonly Color DistantTint = Color.Hex("#958FCE");

    /// <param name="decorations">Emojis of the plants and houses that stand around the planet.</param>
    static Template Planet(string color, string spots, params string[] decorations)
    {
        const float radius = 1.6f, size = 1.2f;
        var globe = Props.Globe(color, spots);
        return new("Planet", node =>
        {
            foreach (var (i, emoji) in decorations.Index())
            {
                var angle = i * 360f / decorations.Length;
                var position = Angles.Direction(angle + 90) * (radius + size * 0.4f);
                var look = node.AddChild("Garden").At(position.X, position.Y).AddPicture(Art.Emoji(emoji), size);
                (look.Node.LocalAngle, look.Order, look.Tint) = (angle, -11, DistantTint);
            }
            var ground = node.AddChild("Ground").AddPicture(globe, radius * 2);
            (ground.Order, ground.Tint) = (-10, DistantTint);
            node.Add<DriftingScenery>();
        });
    }

    static Template Insect(string name, string emoji, float width, int health)
    {
        var look = Props.InHelmet(Art.Emoji(emoji));
        return new(name, node =>
        {
            node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true });
            node.Add(new Enemy { health = health });
        });
    }

    static Template Flying(string name, Art look, float width, float speed, Func<Component> make) => new(name, node =>
    {
        node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true }).With(new Body2D { Type = BodyType.Kinematic }).Order = 1;
        node.Add(new DirectMoving { speed = speed });
        node.Add(make());
    });
}
