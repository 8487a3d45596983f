namespace Whale.Runners.HillBike;

/// <summary>A panda rides a motorbike over endless hills. If the child holds the pedal for too long, the panda falls on his back.</summary>
public sealed class HillBikeScene : GameScene
{
    const float WheelRadius = 0.42f;
    const float HalfWheelbase = 0.75f;
    const float GravityScale = 1.3f;

    /// <summary>Damping of the bike. The motor has to work against it, which makes the bike tip backwards.</summary>
    const float Drag = 0.6f;

    /// <summary>Surface points of the first hills. The ground rises at its left end, so that the bike can't roll off there.</summary>
    static readonly Vector2[] FirstHills =
        [new(-40, 9), new(-16, 0), new(14, 0), new(24, 0.8f), new(34, 0.2f), new(46, 1.2f), new(58, 0.2f), new(72, 1.6f), new(84, 0.3f), new(100, 0)];

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 270 };
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var ground = Root.AddChild("Ground").Add(new Ground { Order = -1 });
        ground.Node.Tag = "Rideable";
        ground.Add([.. FirstHills]);

        var bike = Root.AddChild("Bike").At(0, WheelRadius);
        var (back, front, rider) = Look(bike);
        var wheels = AddPhysics(bike, back, front);
        var sensor = front.AddChild("Sensor").With(new CircleCollider { Radius = WheelRadius + 0.1f, IsTrigger = true }).Add<phWheelStateTracker>();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.5f;
        var game = Add(new phGameManager
        {
            bike = wheels,
            rider = rider,
            tumbler = AddTumbler(),
            score = bike.Add<phScoreTracker>(),
            generator = Root.AddChild("Generator").Add(new phInfinityLevelGenerator { shapeController = ground, player = bike }),
            follower = camera.Node.Add(new phCameraFollow { target = bike, offset = new(1.8f, 1.2f, -10), followSpeed = 4 }),
        });
        bike.Add(new phBikeDriver { game = game });
        var release = Drawing(new ReleaseDemo(), 340, 230).At(-290, 330).Node;
        bike.Add(new RearAlarm { game = game, pedal = wheels.forwardButton, forwardWheel = sensor, release = release });
        Pages(
            Panel("山地摩托车",
                Example(900),
                Text("按住前进，车头翘起来就松手！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.score.distanceText = Counter(Art.Emoji("triangular-flag"), "0").At(Anchor.Top),
                sensor.gameStateText = Banner("").At(0, 290),
                RestartButton(game.Play).At(Anchor.TopLeft),
                release,
                wheels.backwardButton, wheels.forwardButton),
            game.gameOverPanel = Panel("",
                game.endText = Title(""),
                game.finalScoreText = Text(""),
                Example(560),
                Button(Icons.Again, "再玩一次", click: game.Play)));
        game.gameOverPanel.GetInChildren<Layout>()!.At(560, -70);
    }

    static Node Example(float width)
    {
        var example = Drawing(new RoundedPanel { Color = Theme.Mist, Radius = 40 }, width, 320).Node;
        var bike = example.AddElement(Layer()).AddChild("Small bike");
        bike.UniformScale = 95;
        Look(bike);
        example.AddElement(Drawing(new RideDemo { bike = bike }, width, 320));
        return example;
    }

    Tumbler AddTumbler()
    {
        var node = Root.AddChild("Tumbler").With(new Body2D { GravityScale = GravityScale });
        node.Hide();
        return node.With(new CircleCollider { Radius = 0.55f, Bounce = 0.6f }).Add(new Tumbler { Order = 3 });
    }

    /// <summary>Adds bodies and colliders. The bike's centre of mass is just high enough for wheelies.</summary>
    static phWheelsController AddPhysics(Node bike, Node back, Node front)
    {
        bike.Add(new Body2D { Mass = 2, GravityScale = GravityScale, Damping = Drag, AngularDamping = 4 });
        bike.Add(new BoxCollider2D { Size = new(1.1f, 0.35f), Offset = new(0, 0.8f), Friction = 0.3f });
        bike.AddChild("Helmet").At(0.1f, 1.7f).Add(new CircleCollider { Radius = 0.45f, IsTrigger = true });
        return bike.Add(new phWheelsController
        {
            backWheel = Axle(back),
            forwardWheel = Axle(front),
            forwardButton = HoldButton(Icons.Right, Theme.Green).At(Anchor.BottomRight),
            backwardButton = HoldButton(Icons.Left, Theme.Coral).At(Anchor.BottomLeft),
            maxMotorSpeed = 1750,
            maxTorque = 12.5f,
            brakingForce = 6,
        });
    }

    /// <summary>Creates the visible parts of a bike, in the game or in a demo.</summary>
    static (Node Back, Node Front, Rider Rider) Look(Node bike)
    {
        var back = bike.AddChild("BackWheel").At(-HalfWheelbase, 0);
        var front = bike.AddChild("ForwardWheel").At(HalfWheelbase, 0);
        foreach (var wheel in new[] { back, front }) wheel.AddPicture(Machine.Wheel, WheelRadius * 2);
        bike.AddChild("Machine").Add(new Machine { backWheel = back, forwardWheel = front, Order = 1 });
        return (back, front, bike.AddChild("Rider").Add(new Rider { Order = 2 }));
    }

    static WheelJoint Axle(Node wheel)
    {
        wheel.Add(new Body2D { Mass = 0.4f, GravityScale = GravityScale, Damping = Drag });
        wheel.Add(new CircleCollider { Radius = WheelRadius, Friction = 1.5f });
        return wheel.Add(new WheelJoint { SpringRate = 4, SpringDamping = 0.6f });
    }
}
