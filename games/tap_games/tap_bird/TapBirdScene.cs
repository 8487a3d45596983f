namespace Whale.TapGames.TapBird;

/// <summary>A bird flies between large pencils, over an endless meadow.</summary>
public sealed class TapBirdScene : GameScene
{
    const float GapHeight = 5.6f, PencilLength = 8, GroundHeight = -4.2f;

    static readonly Template Column = new("Column", node =>
    {
        Pencil(node, -1);
        Pencil(node, 1);
        node.With(new BoxCollider2D { Size = new(0.4f, GapHeight), IsTrigger = true }).Add<Column>();
    });

    static readonly Template Star = new("Pipe", node =>
    {
        node.AddPicture(Art.Emoji("star"), 1.1f).Order = 1;
        node.With(new CircleCollider { Radius = 0.8f, IsTrigger = true }).Add<Pipe>();
    });

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 150 };
    protected override SoundClip Music => Tunes.Running;
    protected override string MuteSetting => "SoundMuted";

    protected override void Build()
    {
        var bird = Bird();
        var camera = Add<Camera>();
        camera.Node.Add(new BirdFollower { bird = bird });
        Ground();

        var game = Root.AddChild("Game").Add(new GameControl { bird = bird });
        bird.game = game;
        game.Node.AddChild("Columns").Add(new ObstaclePool { game = game, prefab = Column, spawnRate = 4, min = -0.9f, max = 1.1f });
        game.Node.AddChild("Pipes").Add(new ObstaclePool { game = game, prefab = Star, spawnRate = 2, min = -0.75f, max = 0.75f });
        var (best, bestInRound) = (Badge("", Theme.Purple), Counter(Art.Emoji("trophy"), ""));
        game.highScoreTexts = [best, bestInRound];
        Pages(
            Panel("小鸟飞飞",
                Drawing(new FlappingDemo(), 900, 420),
                Text("点一下，小鸟就往上飞一点。别碰到铅笔！"),
                Row(best, Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                game.scoreText = Badge("", Theme.Purple).At(Anchor.Left),
                game.start = Column(Banner("点一下，起飞！"), bestInRound).At(0, 250),
                MuteButton().WithKey(Key.M).At(Anchor.BottomLeft)),
            game.gameOverText = Popup("哎呀，撞到了！",
                game.finalText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    Bird Bird()
    {
        var bird = Root.AddChild("Bird");
        bird.AddPicture(Props.Bird, 1.4f).Order = 3;
        var wing = bird.AddChild("Wing").At(-0.25f, -0.02f);
        wing.AddPicture(Props.Wing, 0.75f).Order = 4;
        bird.With(new CircleCollider { Radius = 0.5f, Bounce = 0.3f }).With(new Body2D { Mass = 2.1f, GravityScale = 0.17f, CanRotate = false });
        return bird.Add(new Bird { wing = wing });
    }

    /// <summary>Builds the ground. It follows the camera, and its tiles repeat.</summary>
    void Ground()
    {
        const float tile = 3;
        var ground = Root.AddChild("Ground").At(0, GroundHeight - 1);
        ground.With(new BoxCollider2D { Size = new(60, 2) }).Add(new RepeatingBackground { Length = tile });
        for (var i = -4; i <= 4; i++) ground.AddChild("Tile").At(i * tile, -1.25f).AddPicture(Props.Ground, tile + 0.02f).Order = 2;
    }

    /// <summary>Adds a pencil below the gap (side -1) or above the gap (side 1).</summary>
    static void Pencil(Node column, int side)
    {
        var pencil = column.AddChild("Pencil").At(0, side * (GapHeight + PencilLength) / 2);
        pencil.LocalAngle = side < 0 ? 0 : 180;
        pencil.AddPicture(Props.Pencils[0], 1.5f);
        pencil.With(new PolygonCollider { Points = [new(-0.7f, -4), new(0.7f, -4), new(0.7f, 2.8f), new(0, 3.95f), new(-0.7f, 2.8f)] });
    }
}
