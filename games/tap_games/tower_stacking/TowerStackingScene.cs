namespace Whale.TapGames.TowerStacking;

/// <summary>The child builds a tower of pillars and platforms up into the sky.</summary>
public sealed class TowerStackingScene : GameScene
{
    static readonly (string Emoji, float X, float Size)[] Plants =
    [
        ("deciduous-tree", -8.3f, 3.4f), ("tulip", -6.4f, 0.9f), ("sunflower", -5.5f, 1.3f), ("tulip", 5.4f, 0.9f),
        ("deciduous-tree", 7.2f, 2.6f), ("evergreen-tree", 9.2f, 3.2f), ("evergreen-tree", -10.4f, 2.8f),
    ];

    static readonly Template Pillar = Piece("Pillar", Props.Pillars[0], new(BaGameManager.PillarWidth, 2.7f));
    static readonly Template Platform = Piece("Platform", Props.Platforms[0], new(5.6f, 0.8f));

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 190 };
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var camera = Add<Camera>().At(0, -0.4f);
        camera.HalfHeight = 5.5f;
        WorldPicture(Props.Terrace, 9).At(0, -4.4f).With(new BoxCollider2D { Size = new(9, 1.3f), Friction = 1 });
        AddLawn();

        var game = Root.AddChild("Tower").Add(new BaGameManager
        {
            palePillars = [AddPalePillar(-1.6f), AddPalePillar(1.6f)],
            pillarPrefab = Pillar,
            platformPrefab = Platform,
            cameraController = camera.Node.Add<BaCameraController>(),
            objectController = Add<BaObjectController>(),
            physicsChecker = Add<BaPhysicsChecker>(),
            scoreManager = Add<BaScoreManager>(),
        });
        Pages(
            Panel("搭高楼",
                Drawing(new TowerDemo(), 900, 440),
                Text("点一下，积木就落下来。先放两根柱子，再放楼板！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Column(
                    game.currentLevelText = Counter(Art.Emoji("houses"), ""),
                    game.highestLevelText = Counter(Art.Emoji("trophy"), "")).At(Anchor.Left),
                game.scoreManager.achievementText = Counter(Art.Emoji("sports-medal"), "").At(Anchor.BottomLeft),
                game.objectController.dropButton = ControlButton(Icons.Down, Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("高楼倒了！",
                game.finalScoreText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    /// <summary>Adds a transparent pillar that shows where one of the first two pillars belongs.</summary>
    static Node AddPalePillar(float x)
    {
        var pillar = WorldPicture(Props.Pillars[0], BaGameManager.PillarWidth).At(x, BaGameManager.PlannedY(piece: 0));
        pillar.Tint = Color.White.WithAlpha(0.35f);
        return pillar.Node;
    }

    /// <summary>Adds the lawn, which catches pieces that miss the terrace.</summary>
    void AddLawn()
    {
        var size = new Vector2(60, 8);
        var lawn = Root.AddChild("Lawn").At(0, -8.9f);
        lawn.Add(new RoundedPanel { Size = size, Radius = 0, Color = Color.Hex("#5DBB46"), Order = 1 });
        lawn.Add(new BoxCollider2D { Size = size, Friction = 1 });
        foreach (var (emoji, x, plantSize) in Plants)
        {
            const float rootY = -4.95f; // just below the top of the lawn
            var centerAboveRoot = plantSize * 0.45f; // less than half, because emojis have an empty margin at the bottom
            WorldPicture(Art.Emoji(emoji), plantSize).At(x, rootY + centerAboveRoot);
        }
    }

    static Template Piece(string name, Art look, Vector2 size) => new(name, node =>
    {
        node.AddPicture(look, size.X).Order = 1;
        node.Add(new BoxCollider2D { Size = size, Friction = 1 });
        node.Add(new Body2D { Type = BodyType.Kinematic });
    });
}
