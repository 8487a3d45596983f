namespace Whale.SportsBoard.Basketball;

/// <summary>The child throws balls from the left into a basket. A drag from the ball to the hoop makes a good throw.</summary>
public sealed class BasketballScene : GameScene
{
    const float FloorY = -4;
    const float BallRadius = 0.42f;
    const float RingRadius = 1.15f;

    /// <summary>Position of the ball in the hands of the player.</summary>
    static readonly Vector2 HandPosition = new(-7, -2.5f);

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 130 };
    protected override SoundClip Music => Tunes.Sport;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.4f;
        AddCourt();
        Figure[] friends =
        [
            AddFriend("panda", Theme.Green, -3),
            AddFriend("rabbit-face", Theme.Pink, -0.8f),
            AddFriend("bear", Theme.Purple, 1.4f),
        ];
        var screens = Add<tlUIManager>();
        var game = Root.AddChild("Game").Add(new tlGameManager { uiManager = screens, inputManager = AddThrower(), friends = friends });
        game.inputManager.game = game;
        game.ring = AddRing();

        screens.screenGlow = Drawing(new Glow(), Screen.Size.X, Screen.Size.Y);
        Pages(
            Panel("投篮",
                Drawing(new ThrowDemo(), 900, 400),
                Text("按住篮球，拖到篮筐，再松手！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(screens.scoreText = Counter(Props.Ball, "0"), screens.ballCountText = Badge("", Theme.Purple)).At(Anchor.TopLeft),
                Row(
                    screens.timerBar = Bar(Theme.Amber, width: 340),
                    game.timer = RoundClock(warnsAt: -1) // never turns red
                ).At(Anchor.TopRight),
                screens.comboText = Banner("").At(0, 280)),
            game.gameOverPanel = Popup("",
                screens.resultBalls = Grid(columns: 10),
                screens.resultGradeText = Banner(""),
                screens.resultScoreText = Text(""),
                Row(screens.resultMissedText = Note(""), screens.resultComboText = Note("")),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }

    void AddCourt()
    {
        const float height = 8; // reaches below the lower edge of any window
        var court = Root.AddChild("Court").At(0, FloorY - height / 2);
        court.Add(new Court { Size = new(26, height) });
        court.Add(new BoxCollider2D { Size = new(80, height), Bounce = 0.6f });
        court.Tag = tlGameManager.GroundTag;
    }

    Figure AddFriend(string face, Color coat, float x) =>
        Root.AddChild("Friend").At(x, FloorY + 1).AddFigure(Art.Emoji(face), coat, 1.9f);

    /// <summary>Creates the player who throws the balls.</summary>
    tlInputManager AddThrower()
    {
        var player = Root.AddChild("Player").At(HandPosition.X - 1.4f, FloorY + 1.7f).AddFigure(Art.Emoji("fox"), Theme.Blue, 3.4f);
        player.IsAiming = true;
        var ball = Root.AddChild("Ball in hands").At(HandPosition.X, HandPosition.Y);
        ball.AddPicture(Props.Ball, BallRadius * 2).Order = 3;
        var line = Root.AddChild("Trajectory").Add(new Line { Width = 0.4f, Texture = Props.Dot, HasRoundEnds = false, Order = 10 });
        return Root.AddChild("Input").Add(new tlInputManager
        {
            ballTemplate = new("Basketball", BuildBall),
            trajectoryLine = line.Node.Add(new tlTrajectoryLine { line = line, lowestBallY = FloorY + BallRadius }),
            player = player,
            ballSpawnPoint = ball,
        });
    }

    static void BuildBall(Node node)
    {
        node.AddPicture(Props.Ball, BallRadius * 2).Order = 3;
        node.Add(new CircleCollider { Radius = BallRadius, Bounce = 0.5f });
        var body = node.Add(new Body2D { AngularDamping = 0.1f });
        node.Add(new tlBasketball { body = body });
    }

    /// <summary>Creates the ring of the basket, with the net, the backboard and the pole.</summary>
    Node AddRing()
    {
        const float boardX = RingRadius + 0.4f;
        var basket = Root.AddChild("Basket"); // tlBasket sets its position.
        basket.AddChild("Pole").At(boardX + 0.3f, -4.1f).AddPicture(Props.Pole, 0.5f).Order = -1;
        var board = basket.AddChild("Backboard").At(boardX, 1.1f);
        board.AddPicture(Props.Backboard, 0.55f).Order = 1;
        board.Add(new BoxCollider2D { Size = new(0.4f, 2.8f), Bounce = 0.4f });

        var ring = basket.AddChild("Ring");
        ring.AddPicture(Props.RingBack, RingRadius * 2.2f).Order = 2;
        var net = ring.AddChild("Net").At(0, -0.85f * RingRadius).AddPicture(Props.Net, RingRadius * 2.2f);
        net.Order = 4;
        // The ball bounces off the near edge of the hoop, and falls through the rest.
        ring.AddChild("Edge").At(-RingRadius, 0).Add(new CircleCollider { Radius = 0.08f, Bounce = 0.4f });
        ring.Add(new CircleCollider { Radius = RingRadius, IsTrigger = true });
        ring.Add(new tlBasket { net = net, basket = basket });
        return ring;
    }
}
