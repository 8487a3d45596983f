namespace Whale.TapGames.TruckCatch;

/// <summary>A hundred balls lie in a funnel over a road, and trucks drive past below it.</summary>
public sealed class TruckCatchScene : GameScene
{
    const float BallRadius = 0.25f, BallGravity = 1.5f;

    /// <summary>Half the width of the opening at the bottom of the funnel.</summary>
    const float MouthHalf = 0.8f;

    /// <summary>Vertical position of the opening at the bottom of the funnel.</summary>
    const float MouthHeight = 1;

    /// <summary>Outline of the funnel's right side, from top to bottom.</summary>
    static readonly Vector2[] Wall = [new(4.3f, 14), new(4.3f, 4), new(MouthHalf + 0.1f, MouthHeight)];

    static readonly Template Ball = new("Ball", node =>
    {
        node.AddPicture(node.World.Random.Pick(Props.Balls), BallRadius * 2).Order = 2;
        node.With(new CircleCollider { Radius = BallRadius, Friction = 0, Bounce = 0.1f }).With(new Body2D { GravityScale = BallGravity });
        node.Add<Ball>();
    });

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 120 };
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.8f;
        Root.AddChild("Road").At(0, -5.4f).With(new RoundedPanel { Size = new(60, 1.5f), Radius = 0, Color = Color.Hex("#5E6E8C") });
        for (var x = -14; x <= 14; x += 4) Root.AddChild("Dash").At(x, -5.4f).With(new RoundedPanel { Size = new(1.8f, 0.16f), Radius = 0.08f });
        Funnel();

        var game = Add<sgdMenus>();
        (game.ball, game.balls, game.gate) = (Ball, Root.AddChild("Balls"), Gate());
        game.traffic = Root.AddChild("Traffic").Add(new sgdTruckMovement { trucks = [Truck(), Truck(), Truck()] });
        game.bottom = Root.AddChild("Bottom").At(0, -6.5f).With(new BoxCollider2D { Size = new(80, 1), IsTrigger = true }).Add<sgdBottomBoundaryCollider>();
        var fade = new sgdMenuTransitionAnimation();
        game.PausePanel = Popup("暂停", Row(
            Button(Icons.Left, "返回菜单", Theme.Blue, () => fade.Run(game.LeaveRound)),
            Button(Icons.Again, "重新开始", Theme.Purple, () => fade.Run(game.Play)),
            Button(Icons.Play, "继续", click: game.Resume)));
        Pages(
            Panel("小球装车",
                Drawing(new LoadingDemo(), 900, 420),
                Text("卡车来了就按住，让小球掉进车里！"),
                Button(Icons.Play, "开始", click: () => fade.Run(game.Play))),
            game.gamePanel = Layer(
                Column(game.numberOfBalls = Counter(Props.Balls[0], ""), game.totalScore = Counter(Art.Emoji("star"), "")).At(Anchor.Left),
                Column(
                    game.currentLevel = Badge("", Theme.Purple),
                    Row(game.comboSlider = Bar(Theme.Amber, 190), game.multiplierText = Title("")),
                    Button(Icons.Pause, click: World.GoBack)).At(Anchor.Right)),
            game.PausePanel,
            game.gameOverUI = Popup("小球都用完了！",
                game.finalScore = Number(""),
                Button(Icons.Again, "再玩一次", click: () => fade.Run(game.Play))));
        Layer().Add(fade);
    }

    void Funnel()
    {
        foreach (var side in new[] { -1, 1 })
        {
            var wall = Root.AddChild("Wall");
            var points = Wall.Select(point => point * new Vector2(side, 1)).ToArray();
            wall.With(new EdgeCollider { Points = points, Friction = 0 });
            foreach (var (width, color) in new[] { (0.5f, Theme.Ink), (0.3f, Theme.Amber) })
            {
                var line = wall.AddChild("Line").Add(new Line { Width = width, Colors = [color], Order = 3 });
                line.Points.AddRange(points.Select(point => point + new Vector2(side * 0.2f, 0)));
            }
        }
    }

    sgdGateControl Gate()
    {
        var gate = Root.AddChild("Gate").At(0, MouthHeight);
        var bar = new BoxCollider2D { Size = new(MouthHalf * 2 + 0.4f, 0.3f), Friction = 0 };
        return gate.With(bar).Add(new sgdGateControl { bar = bar, leftGate = Wing(gate, -1), rightGate = Wing(gate, 1) });
    }

    static Node Wing(Node gate, int side)
    {
        var wing = gate.AddChild("Wing").At(side * (MouthHalf + 0.1f), 0);
        wing.AddChild("Look").At(-side * (MouthHalf + 0.1f) / 2, 0).With(new RoundedPanel { Size = new(MouthHalf + 0.1f, 0.3f), Radius = 0.12f, Color = Theme.Coral, Order = 4 });
        return wing;
    }

    sgdTruckScoreCalculator Truck()
    {
        var body = new Body2D { Type = BodyType.Kinematic };
        var truck = Root.AddChild("Truck").At(0, -3.7f).With(body);
        truck.AddPicture(Props.Truck, 8).Order = 4;
        truck.AddChild("Cab").At(2.9f, -0.1f).With(new BoxCollider2D { Size = new(1.8f, 2.2f), Bounce = 0.5f });
        var trailer = new RoundedPanel { Size = new(5.2f, 1.45f), Radius = 0.25f, Order = 5 };
        truck.AddChild("Trailer").At(-1.05f, -0.25f).With(trailer);
        var zone = truck.AddChild("ScoreCalculator").At(-1.05f, -0.4f).With(new BoxCollider2D { Size = new(4.8f, 0.8f), IsTrigger = true });
        return zone.Add(new sgdTruckScoreCalculator
        {
            truck = body,
            trailer = trailer,
            multiplierText = TextOn(truck, -2.6f, Theme.White),
            scoreText = TextOn(truck, 0, Theme.Yellow),
            wheels = [Wheel(truck, -2.6f), Wheel(truck, 2.5f)],
        });
    }

    static Node Wheel(Node truck, float x)
    {
        var wheel = truck.AddChild("Wheel").At(x, -1.25f);
        wheel.AddPicture(Props.Wheel, 1.1f).Order = 6;
        return wheel;
    }

    static Label TextOn(Node truck, float x, Color color) => truck.AddChild("Text").At(x, -0.2f).Add(new Label
    {
        Text = "",
        FontSize = 0.95f,
        Weight = Weight.Black,
        Tint = color,
        Outline = Theme.Ink,
        OutlineWidth = 0.12f,
        Order = 7,
    });
}
