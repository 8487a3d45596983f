namespace Whale.Shooters.PlaneWar;

/// <summary>Templates of all objects that are created during a round.</summary>
public static class Templates
{
    const float PlanetRadius = 1.6f;

    /// <summary>Size of the plants and houses on a planet.</summary>
    const float DecorationSize = 1.2f;

    public static readonly Template Ladybird = Insect("Ladybird", "lady-beetle", width: 1.6f, health: 1);
    public static readonly Template Butterfly = Insect("Butterfly", "butterfly", width: 1.5f, health: 1);
    public static readonly Template Beetle = Insect("Beetle", "beetle", width: 1.9f, health: 3);

    public static readonly Template Boss = Queen(() => new());

    public static readonly Template Shot = FlyingObject(
        "Shot", Props.Shot, width: 0.3f, radius: 0.14f, speed: 13, () => new Projectile());

    public static readonly Template EnemyShot = FlyingObject(
        "Enemy shot", Props.EnemyShot, width: 0.5f, radius: 0.22f, speed: -2.7f, () => new Projectile { enemyBullet = true });

    // The collider is larger than the picture, because the plane's own collider doesn't cover the wings.
    public static readonly Template Powerup = FlyingObject(
        "Power-up", Props.Powerup, width: 1.4f, radius: 1.4f, speed: -1.8f, () => new Bonus());

    /// <summary>Small planets in the background, with plants and houses on them.</summary>
    public static readonly Template[] Planets =
    [
        Planet("#5FB8A8", "#469C92", "sunflower", "house-with-garden", "tulip", "deciduous-tree", "tulip", "mushroom"),
        Planet("#C97BA8", "#AE5F92", "mushroom", "hibiscus", "evergreen-tree", "castle", "mushroom", "hibiscus"),
        Planet("#7C9BE0", "#5F7FCB", "evergreen-tree", "cherry-blossom", "evergreen-tree", "house", "evergreen-tree", "tulip"),
        Planet("#D9A066", "#BF844E", "cactus", "sunflower", "palm-tree", "cactus", "hibiscus", "palm-tree"),
    ];

    /// <summary>Tint that makes the planets look distant.</summary>
    static readonly Color DistantTint = Color.Hex("#958FCE");

    public static Template Insect(string name, string emoji, float width, int health)
    {
        var look = Props.InHelmet(Art.Emoji(emoji));
        return new(name, node =>
        {
            node.AddPicture(look, width).With(new CircleCollider { Radius = width * 0.45f, IsTrigger = true });
            node.Add(new Enemy { health = health });
        });
    }

    public static Template Queen(Func<Boss> createBoss) => new("Boss", node =>
    {
        node.AddPicture(Props.Queen, 3.2f).With(new CircleCollider { Radius = 1.4f, IsTrigger = true });
        node.Add(createBoss());
    });

    /// <param name="radius">Radius of the collider.</param>
    /// <param name="speed">Upward speed in units per second. Negative if the object flies down.</param>
    /// <param name="createHitReaction">Creates the component that reacts when the object hits something.</param>
    static Template FlyingObject(
        string name, Art look, float width, float radius, float speed, Func<Component> createHitReaction) => new(name, node =>
    {
        var picture = node.AddPicture(look, width);
        picture.Order = 1;
        node.Add(new CircleCollider { Radius = radius, IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new DirectMoving { speed = speed });
        node.Add(createHitReaction());
    });

    /// <param name="decorations">Emojis of the plants and houses that stand around the planet.</param>
    static Template Planet(string color, string spotColor, params string[] decorations)
    {
        var globe = Props.Globe(color, spotColor);
        return new("Planet", node =>
        {
            foreach (var (i, emoji) in decorations.Index())
            {
                var angle = i * 360f / decorations.Length;
                AddDecoration(node, emoji, angle);
            }
            var ground = node.AddChild("Ground").AddPicture(globe, PlanetRadius * 2);
            ground.Order = -10;
            ground.Tint = DistantTint;
            node.Add<DriftingScenery>();
        });
    }

    /// <param name="angle">Position around the planet in degrees, counter-clockwise from the top.</param>
    static void AddDecoration(Node planet, string emoji, float angle)
    {
        var position = Angles.Direction(angle + 90) * (PlanetRadius + DecorationSize * 0.4f);
        var picture = planet.AddChild("Garden").At(position.X, position.Y).AddPicture(Art.Emoji(emoji), DecorationSize);
        picture.Node.LocalAngle = angle;
        picture.Order = -11; // behind the planet, which hides the lowest part
        picture.Tint = DistantTint;
    }
}
