namespace Whale.TapGames.TruckCatch;

/// <summary>A hundred balls lie in a funnel over a road, and trucks drive past below it.</summary>
public sealed class TruckCatchScene : GameScene
{
    const float BallRadius = 0.25f;
    const float BallGravity = 1.5f;

    /// <summary>Vertical position of the opening at the bottom of the funnel.</summary>
    const float MouthY = 1;

    /// <summary>Width of each of the gate's two wings. Together, they are as wide as the opening.</summary>
    const float GateWingWidth = 0.9f;

    /// <summary>Vertical position of the middle of the road.</summary>
    const float RoadY = -5.4f;

    /// <summary>Outline of the funnel's right side, from top to bottom.</summary>
    static readonly Vector2[] FunnelOutline = [new(4.3f, 14), new(4.3f, 4), new(GateWingWidth, MouthY)];

    static readonly Template BallTemplate = new("Ball", node =>
    {
        var look = node.World.Random.Pick(Props.Balls);
        node.AddPicture(look, BallRadius * 2).Order = 2;
        node.Add(new CircleCollider { Radius = BallRadius, Friction = 0, Bounce = 0.1f });
        node.Add(new Body2D { GravityScale = BallGravity });
        node.Add<Ball>();
    });

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 120 };
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.8f;
        AddRoad();
        AddFunnelSide(side: -1);
        AddFunnelSide(side: 1);

        var game = Add<sgdMenus>(); // runs the rounds, in spite of its name
        game.ball = BallTemplate;
        game.balls = Root.AddChild("Balls");
        game.gate = AddGate();
        game.traffic = Root.AddChild("Traffic").Add(new sgdTruckMovement { trucks = [AddTruck(), AddTruck(), AddTruck()] });
        game.bottom = AddBottom();

        var fade = new sgdMenuTransitionAnimation();
        game.PausePanel = Popup("暂停", Row(
            Button(Icons.Left, "返回菜单", Theme.Blue, () => fade.Run(game.LeaveRound)),
            Button(Icons.Again, "重新开始", Theme.Purple, () => fade.Run(game.Play)),
            Button(Icons.Play, "继续", click: game.Resume)));
        Pages(
            Panel("小球装车",
                Drawing(new TruckDemo(), 900, 420),
                Text("车头到了就按住，车头过去就松手！"),
                Button(Icons.Play, "开始", click: () => fade.Run(game.Play))),
            game.gamePanel = Layer(
                Column(
                    game.numberOfBalls = Counter(Props.Balls[0], ""),
                    game.totalScore = Counter(Art.Emoji("star"), "")).At(Anchor.Left),
                Column(
                    game.currentLevel = Badge("", Theme.Purple),
                    Row(game.comboSlider = Bar(Theme.Amber, 190), game.multiplierText = Title(""))).At(Anchor.Right),
                // The button is at the top, because the child presses anywhere else to open the gate. During a round, GoBack opens the
                // PausePanel.
                Button(Icons.Pause, click: World.GoBack).At(Anchor.TopLeft)),
            game.PausePanel,
            game.gameOverUI = Popup("小球都用完了！",
                game.finalScore = NumberLabel(""),
                Button(Icons.Again, "再玩一次", click: () => fade.Run(game.Play))));
        // This layer comes last, because it covers all pages.
        Layer().Add(fade);
    }

    void AddRoad()
    {
        var asphalt = new RoundedPanel { Size = new(60, 1.5f), Radius = 0, Color = Color.Hex("#5E6E8C") };
        Root.AddChild("Road").At(0, RoadY).With(asphalt);
        for (var x = -14; x <= 14; x += 4)
        {
            var dash = new RoundedPanel { Size = new(1.8f, 0.16f), Radius = 0.08f };
            Root.AddChild("Dash").At(x, RoadY).With(dash);
        }
    }

    /// <param name="side">-1 adds the left side of the funnel, and 1 the right side.</param>
    void AddFunnelSide(int side)
    {
        var wall = Root.AddChild("Wall");
        var points = FunnelOutline.Select(point => point * new Vector2(side, 1)).ToArray();
        wall.Add(new EdgeCollider { Points = points, Friction = 0 });

        // The line is shifted outwards, so that its inner edge lies at the collider.
        var linePoints = points.Select(point => point + new Vector2(side * 0.2f, 0)).ToArray();
        AddLine(wall, linePoints, width: 0.5f, Theme.Ink);
        AddLine(wall, linePoints, width: 0.3f, Theme.Amber);
    }

    static void AddLine(Node wall, Vector2[] points, float width, Color color)
    {
        var line = new Line { Width = width, Colors = [color], Order = 3 };
        line.Points.AddRange(points);
        wall.AddChild("Line").Add(line);
    }

    sgdGateControl AddGate()
    {
        var gate = Root.AddChild("Gate").At(0, MouthY);
        var bar = new BoxCollider2D { Size = new(GateWingWidth * 2 + 0.2f, 0.3f), Friction = 0 };
        gate.With(bar);
        return gate.Add(new sgdGateControl
        {
            bar = bar,
            leftGate = AddGateWing(gate, side: -1),
            rightGate = AddGateWing(gate, side: 1),
        });
    }

    /// <summary>Adds a wing of the gate, which turns around its outer end.</summary>
    /// <param name="side">-1 is left, 1 is right.</param>
    static Node AddGateWing(Node gate, int side)
    {
        var hinge = gate.AddChild("Wing").At(side * GateWingWidth, 0);
        var panel = new RoundedPanel { Size = new(GateWingWidth, 0.3f), Radius = 0.12f, Color = Theme.Coral, Order = 4 };
        hinge.AddChild("Look").At(-side * GateWingWidth / 2, 0).With(panel);
        return hinge;
    }

    /// <summary>Adds a truck and returns the inside of its trailer, which also has references to the other parts of the truck.</summary>
    sgdTruckScoreCalculator AddTruck()
    {
        var body = new Body2D { Type = BodyType.Kinematic };
        var truck = Root.AddChild("Truck").At(0, -3.7f).With(body);
        truck.AddPicture(Props.Truck, 8).Order = 4;
        // The windscreen slopes.
        Vector2[] cabOutline = [new(-0.9f, -1.1f), new(0.9f, -1.1f), new(0.9f, 0), new(0.3f, 1.1f), new(-0.9f, 1.1f)];
        truck.AddChild("Cab").At(2.9f, -0.1f).With(new PolygonCollider { Points = cabOutline, Bounce = 0.5f });
        var trailer = new RoundedPanel { Size = new(5.2f, 1.45f), Radius = 0.25f, Order = 5 };
        truck.AddChild("Trailer").At(-1.05f, -0.25f).With(trailer);

        var catchArea = truck.AddChild("ScoreCalculator").At(-1.05f, -0.4f);
        catchArea.Add(new BoxCollider2D { Size = new(4.8f, 0.8f), IsTrigger = true });
        return catchArea.Add(new sgdTruckScoreCalculator
        {
            truckBody = body,
            trailer = trailer,
            multiplierText = AddText(truck, x: -2.6f, maxWidth: 1.8f, Theme.White),
            scoreText = AddText(truck, x: 0, maxWidth: 2.4f, Theme.Yellow), // narrower than its space, because it grows with each ball
            wheels = [AddWheel(truck, -2.6f), AddWheel(truck, 2.5f)],
        });
    }

    /// <summary>Adds a number to the trailer. A number that is too wide shrinks, so that it doesn't cover the other one.</summary>
    static Label AddText(Node truck, float x, float maxWidth, Color color) => truck.AddChild("Text").At(x, -0.2f).Add(new Label
    {
        Text = "",
        FontSize = 0.95f,
        MaxWidth = maxWidth,
        Shrinks = true,
        Weight = Weight.Black,
        Tint = color,
        Outline = Theme.Ink,
        OutlineWidth = 0.12f,
        Order = 7,
    });

    static Node AddWheel(Node truck, float x)
    {
        var wheel = truck.AddChild("Wheel").At(x, -1.25f);
        wheel.AddPicture(Props.Wheel, 1.1f).Order = 6;
        return wheel;
    }

    /// <summary>Adds the trigger below the road that detects lost balls.</summary>
    sgdBottomBoundaryCollider AddBottom()
    {
        var bottom = Root.AddChild("Bottom").At(0, -6.5f);
        return bottom.With(new BoxCollider2D { Size = new(80, 1), IsTrigger = true }).Add<sgdBottomBoundaryCollider>();
    }
}
