namespace Whale.TapGames.TapBird;

/// <summary>A bird flies between large pencils, over an endless meadow.</summary>
public sealed class TapBirdScene : GameScene
{
    /// <summary>Distance between the tips of two pencils.</summary>
    const float GapHeight = 5.6f;

    const float PencilLength = 8;

    /// <summary>Vertical position of the top of the ground.</summary>
    const float GroundY = -4.2f;

    /// <summary>Outline of a pencil that points up.</summary>
    static readonly Vector2[] PencilOutline = [new(-0.7f, -4), new(0.7f, -4), new(0.7f, 2.8f), new(0, 3.95f), new(-0.7f, 2.8f)];

    /// <summary>The obstacle: two pencils with a gap between them.</summary>
    static readonly Template PencilPair = new("Column", node =>
    {
        AddPencil(node, side: -1);
        AddPencil(node, side: 1);
        node.With(new BoxCollider2D { Size = new(0.4f, GapHeight), IsTrigger = true }).Add<Column>();
    });

    /// <summary>A star that the bird can collect. Its component has the misleading name Pipe.</summary>
    static readonly Template Star = new("Pipe", node =>
    {
        node.AddPicture(Art.Emoji("star"), 1.1f).Order = 1;
        node.With(new CircleCollider { Radius = 0.8f, IsTrigger = true }).Add<Pipe>();
    });

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 150 };
    protected override SoundClip Music => Tunes.Running;
    protected override string MuteSettingKey => "SoundMuted";

    protected override void Build()
    {
        var bird = AddBird();
        var camera = Add<Camera>();
        camera.Node.Add(new BirdFollower { bird = bird });
        var game = Root.AddChild("Game").Add(new GameControl { bird = bird, ground = AddGround() });
        bird.game = game;
        AddSpawner(game, "Columns", PencilPair, secondsBetween: 4, minY: -0.9f, maxY: 1.1f);
        AddSpawner(game, "Pipes", Star, secondsBetween: 2, minY: -0.75f, maxY: 0.75f);

        var highScoreOnFirstPage = Badge("", Theme.Purple);
        var highScoreBeforeFlight = Counter(Art.Emoji("trophy"), "");
        game.highScoreTexts = [highScoreOnFirstPage, highScoreBeforeFlight];
        Pages(
            Panel("小鸟飞飞",
                Drawing(new FlappingDemo(), 900, 420),
                Text("点一下，小鸟就往上飞一点。别碰到铅笔！"),
                Row(
                    highScoreOnFirstPage,
                    Button(Icons.Play, "开始", click: game.Play),
                    Picture(Art.Emoji("speaker-high-volume"), 80),
                    SoundSlider("MasterVolume"))),
            game.gamePanel = Layer(
                game.scoreText = Badge("", Theme.Purple).At(Anchor.Left),
                game.start = Column(Banner("点一下，起飞！"), highScoreBeforeFlight).At(0, 250),
                MuteButton().WithKey(Key.M).At(Anchor.BottomLeft)),
            game.gameOverText = Popup("哎呀，撞到了！",
                game.finalText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    /// <summary>Lets copies of a template appear ahead of the bird, each at a random height.</summary>
    static void AddSpawner(GameControl game, string name, Template template, float secondsBetween, float minY, float maxY)
    {
        var spawner = new ObjectSpawner { game = game, prefab = template, spawnRate = secondsBetween, min = minY, max = maxY };
        game.Node.AddChild(name).Add(spawner);
    }

    Bird AddBird()
    {
        var bird = Root.AddChild("Bird");
        bird.AddPicture(Props.Bird, 1.4f).Order = 3;
        var wing = bird.AddChild("Wing").At(-0.25f, -0.02f);
        wing.AddPicture(Props.Wing, 0.75f).Order = 4;
        bird.Add(new CircleCollider { Radius = 0.5f, Bounce = 0.3f });
        bird.Add(new Body2D { Mass = 2.1f, GravityScale = 0.17f, CanRotate = false });
        return bird.Add(new Bird { wing = wing });
    }

    /// <summary>Adds the ground. It follows the camera, and its tiles repeat.</summary>
    GroundDieSound AddGround()
    {
        const float tileWidth = 3;
        // Neighbouring tiles overlap a little, so that no gap is visible between them.
        const float overlap = 0.02f;
        var ground = Root.AddChild("Ground").At(0, GroundY - 1);
        ground.With(new BoxCollider2D { Size = new(60, 2) }).Add(new RepeatingBackground { Length = tileWidth });
        for (var i = -4; i <= 4; i++)
        {
            var tile = ground.AddChild("Tile").At(i * tileWidth, -1.25f);
            tile.AddPicture(Props.Ground, tileWidth + overlap).Order = 2;
        }
        return ground.Add<GroundDieSound>();
    }

    /// <param name="side">-1 adds the pencil below the gap, and 1 the pencil above the gap.</param>
    static void AddPencil(Node column, int side)
    {
        var pencil = column.AddChild("Pencil").At(0, side * (GapHeight + PencilLength) / 2);
        pencil.LocalAngle = side < 0 ? 0 : 180;
        pencil.AddPicture(Props.Pencils[0], 1.5f);
        pencil.Add(new PolygonCollider { Points = PencilOutline });
    }
}
