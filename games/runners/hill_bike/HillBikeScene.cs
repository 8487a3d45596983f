namespace Whale.Runners.HillBike;

/// <summary>A panda rides a motorbike over endless hills. If the child holds the pedal for too long, the panda falls on his back.</summary>
public sealed class HillBikeScene : GameScene
{
    const float WheelRadius = 0.42f;

    /// <summary>Distance from the middle of the bike to each axle.</summary>
    const float HalfWheelbase = 0.75f;

    const float GravityScale = 1.3f;

    /// <summary>Damping of the bike. The motor has to work against it, which makes the bike tip backwards.</summary>
    const float Drag = 0.6f;

    /// <summary>Surface points of the first hills. The ground rises at its left end, so that the bike can't roll off there.</summary>
    static readonly Vector2[] FirstHills =
    [
        new(-40, 9), new(-16, 0), new(14, 0), new(24, 0.8f), new(34, 0.2f),
        new(46, 1.2f), new(58, 0.2f), new(72, 1.6f), new(84, 0.3f), new(100, 0),
    ];

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 270 };
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var ground = Root.AddChild("Ground").Add(new Ground { Order = -1 });
        ground.Node.Tag = "Rideable";
        ground.AddPoints([.. FirstHills]);

        var bike = Root.AddChild("Bike").At(0, WheelRadius);
        var (backWheel, frontWheel, rider) = AddLook(bike);
        var motor = AddPhysics(bike, backWheel, frontWheel);
        var sensor = frontWheel.AddChild("Sensor").With(new CircleCollider { Radius = WheelRadius + 0.1f, IsTrigger = true });
        var frontWheelTracker = sensor.Add<phWheelStateTracker>();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.5f;

        var game = Add(new phGameManager
        {
            motor = motor,
            rider = rider,
            fallenPanda = AddFallenPanda(),
            score = bike.Add<phScoreTracker>(),
            generator = Root.AddChild("Generator").Add(new phInfinityLevelGenerator { shapeController = ground, player = bike }),
            follower = camera.Node.Add(new phCameraFollow { target = bike, offset = new(1.8f, 1.2f, -10), followSpeed = 4 }),
        });
        bike.Add(new phBikeDriver { game = game });
        var releaseDemo = Drawing(new ReleaseDemo(), 340, 230).At(-290, 330).Node;
        bike.Add(new WheelieAlarm
        {
            game = game,
            pedal = motor.forwardButton,
            frontWheelTracker = frontWheelTracker,
            releaseDemo = releaseDemo,
        });

        Pages(
            Panel("山地摩托车",
                DemoWithBike(width: 900),
                Text("按住前进，车头翘起来就松手！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.score.distanceText = Counter(Art.Emoji("triangular-flag"), "0").At(Anchor.Top),
                frontWheelTracker.gameStateText = Banner("").At(0, 290), // says "forward" while the front wheel is in the air
                RestartButton(game.Play).At(Anchor.TopLeft),
                releaseDemo,
                motor.backwardButton,
                motor.forwardButton),
            game.gameOverPanel = Panel("",
                game.endText = Title(""),
                game.finalScoreText = Text(""),
                DemoWithBike(width: 560),
                Button(Icons.Again, "再玩一次", click: game.Play)));
        // The content of the result page is on the right, so that the child sees the panda bounce beside it.
        var resultContent = game.gameOverPanel.GetInChildren<Layout>()!;
        resultContent.At(560, -70);
    }

    /// <summary>Creates the demo, with a small bike that consists of the same parts as the one in the game.</summary>
    static Node DemoWithBike(float width)
    {
        var panel = Drawing(new RoundedPanel { Color = Theme.Mist, Radius = 40 }, width, 320).Node;
        var bikeLayer = panel.AddElement(Layer()); // above the background, and below the hand of the demo
        var bike = bikeLayer.AddChild("Small bike");
        bike.UniformScale = 95;
        AddLook(bike);
        panel.AddElement(Drawing(new RideDemo { bike = bike }, width, 320));
        return panel;
    }

    /// <summary>Adds the panda who bounces over the ground after a fall. Until then, he is hidden.</summary>
    FallenPanda AddFallenPanda()
    {
        var node = Root.AddChild("FallenPanda").With(new Body2D { GravityScale = GravityScale });
        node.Hide();
        node.Add(new CircleCollider { Radius = 0.55f, Bounce = 0.6f });
        return node.Add(new FallenPanda { Order = 3 });
    }

    /// <summary>Adds bodies and colliders. The bike's centre of mass is just high enough for wheelies.</summary>
    static phWheelsController AddPhysics(Node bike, Node backWheel, Node frontWheel)
    {
        bike.Add(new Body2D { Mass = 2, GravityScale = GravityScale, Damping = Drag, AngularDamping = 4 });
        bike.Add(new BoxCollider2D { Size = new(1.1f, 0.35f), Offset = new(0, 0.8f), Friction = 0.3f });
        bike.AddChild("Helmet").At(0.1f, 1.7f).Add(new CircleCollider { Radius = 0.45f, IsTrigger = true });
        return bike.Add(new phWheelsController
        {
            backWheel = AddAxle(backWheel),
            forwardWheel = AddAxle(frontWheel),
            forwardButton = ControlButton(Icons.Right, Theme.Green).At(Anchor.BottomRight),
            backwardButton = ControlButton(Icons.Left, Theme.Coral).At(Anchor.BottomLeft),
            maxMotorSpeed = 1750,
            maxTorque = 12.5f,
            brakingForce = 6,
        });
    }

    /// <summary>Creates the visible parts of a bike, in the game or in a demo.</summary>
    static (Node BackWheel, Node FrontWheel, Rider Rider) AddLook(Node bike)
    {
        var backWheel = bike.AddChild("BackWheel").At(-HalfWheelbase, 0);
        var frontWheel = bike.AddChild("ForwardWheel").At(HalfWheelbase, 0);
        backWheel.AddPicture(BikeFrame.Wheel, WheelRadius * 2);
        frontWheel.AddPicture(BikeFrame.Wheel, WheelRadius * 2);
        bike.AddChild("Frame").Add(new BikeFrame { backWheel = backWheel, forwardWheel = frontWheel, Order = 1 });
        var rider = bike.AddChild("Rider").Add(new Rider { Order = 2 });
        return (backWheel, frontWheel, rider);
    }

    static WheelJoint AddAxle(Node wheel)
    {
        wheel.Add(new Body2D { Mass = 0.4f, GravityScale = GravityScale, Damping = Drag });
        wheel.Add(new CircleCollider { Radius = WheelRadius, Friction = 1.5f });
        return wheel.Add(new WheelJoint { SpringRate = 4, SpringDamping = 0.6f });
    }
}
