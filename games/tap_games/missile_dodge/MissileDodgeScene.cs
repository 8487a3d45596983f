namespace Whale.TapGames.MissileDodge;

/// <summary>A plane flies over an endless sea, and the child steers it away from missiles.</summary>
public sealed class MissileDodgeScene : GameScene
{
    /// <summary>Horizontal and vertical distance after which the scenery repeats.</summary>
    static readonly Vector2 SeaSize = new(38, 24);

    static readonly (Art Look, float Width, float X, float Y)[] Sights =
    [
        (Props.Island, 6.5f, -7, 3),
        (Props.Island, 4.6f, 11, -7),
        (Props.Atoll, 5.5f, 6, 5),
        (Props.Atoll, 4.2f, -13.5f, -6.5f),
        (Art.Emoji("sailboat"), 1.8f, -2.5f, -5),
        (Art.Emoji("spouting-whale"), 2.2f, 2.5f, -9),
        (Art.Emoji("dolphin"), 1.7f, 14, 1.5f),
        (Art.Emoji("sailboat"), 1.6f, -15, 9),
        (Art.Emoji("turtle"), 1.5f, -8.5f, -2.5f),
        (Art.Emoji("dolphin"), 1.7f, 0, 9.5f),
    ];

    static readonly Template Missile = new("Missile", node =>
    {
        node.AddChild("Look").AddPicture(Props.Missile, 0.95f).Order = 3;
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { Radius = 0.35f, IsTrigger = true });
        node.AddChild("Smoke").At(0, -0.85f).Add(new Trail
        {
            Seconds = 1.6f,
            Width = 0.35f,
            EndWidth = 0.9f,
            Order = 1,
            Colors = [Color.White.WithAlpha(0.9f), Color.White.WithAlpha(0)],
        });
        node.Add<MissileBehaviour>();
    });

    static readonly Template BrokenPlane = new("Broken plane", node =>
    {
        foreach (var (look, width, position) in Props.PlaneParts)
        {
            var part = node.AddChild("Part").With(new Body2D { GravityScale = 0 });
            part.AddPicture(look, width).Order = 4;
            // The parts begin a little apart from each other, and turned to the side on which they are.
            part.LocalPosition2D = position * 1.5f;
            part.LocalAngle = position.X * -50;
        }
    });

    protected override Scenery Scenery => Scenery.Plain(Color.Hex("#4FB3E8"));
    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        var sea = Root.AddChild("Sea").Add(new EndlessSea { Size = SeaSize });
        foreach (var (look, width, x, y) in Sights) sea.Node.AddChild("Sight").At(x, y).AddPicture(look, width);

        var plane = AddPlane(); // The plane is also the game, which runs the rounds.
        var camera = Add<Camera>();
        camera.HalfHeight = 5.6f;
        plane.cam = camera.Node.Add(new CameraFollower { Target = plane.Node, Lag = 0.2f });
        // In spite of its name, CameraBehaviour doesn't move the camera, but launches the missiles.
        plane.launcher = Root.AddChild("Missiles").Add(new CameraBehaviour { target = plane, missilePrefab = Missile });

        Pages(
            Panel("躲开导弹",
                Drawing(new DodgeDemo(), 1000, 420),
                Text("左右转弯，让导弹追不上你！"),
                Button(Icons.Play, "开始", click: plane.Play)),
            plane.gamePanel = Layer(plane.joystick = Joystick().At(Anchor.BottomLeft)),
            plane.canvas = Popup("飞机要修一修",
                Button(Icons.Again, "再飞一次", click: plane.Play)));
    }

    PlaneBehaviour AddPlane()
    {
        var node = Root.AddChild("Plane");
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { Radius = 0.55f, IsTrigger = true });
        node.AddChild("Look").AddPicture(Props.Plane, 2.4f).Order = 2;
        return node.Add(new PlaneBehaviour { brokenPlane = BrokenPlane });
    }
}
