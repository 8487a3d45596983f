namespace Whale.Shooters.BlockShooter;

/// <summary>
/// Numbered blocks sink into the dark sea. A whale sprays the blocks above it, and each drop lowers a block's number by 1.
/// </summary>
public sealed class BlockShooterScene : GameScene
{
    static readonly Template Block = new("Block", node =>
    {
        node.AddPicture(Props.Blocks[0], 1.84f).With(new BoxCollider2D { Size = new(1.75f, 1.3f), IsTrigger = true });
        node.Add<BlBlock>();
    });

    static readonly Template Bullet = new("Bullet", node =>
    {
        node.AddPicture(Props.Drop, 0.5f).With(new CircleCollider { IsTrigger = true });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add<BlBullet>();
    });

    static readonly Template PowerUp = new("Power-up", node =>
    {
        var look = node.AddPicture(Props.DoubleDropPowerUp, 1.5f).With(new CircleCollider { IsTrigger = true });
        look.Order = -1; // behind the numbers of the blocks
        node.Add<BlPowerUp>();
    });

    protected override Scenery Scenery { get; } = Scenery.Sea with
    {
        TopColor = Color.Hex("#1A4A80"),
        BottomColor = Color.Hex("#0B2148"),
        FarHillColor = Color.Hex("#123765"),
        NearHillColor = Color.Hex("#0C2A52"),
    };

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        // The camera shows more than usual, so that there is space for the buttons on both sides of the columns.
        Add<Camera>().At(0, 0.6f).HalfHeight = 5.6f;
        WorldPicture(Art.Emoji("coral"), 2.2f).At(-5.2f, -4.5f);
        WorldPicture(Art.Emoji("spiral-shell"), 1).At(3.2f, -4.7f);
        WorldPicture(Art.Emoji("coral"), 1.7f).At(5, -4.6f);

        var whale = Root.AddChild("Whale").With(new CircleCollider { Radius = 0.6f, IsTrigger = true });
        whale.Add(new Body2D { Type = BodyType.Kinematic });
        whale.AddChild("Look").At(0.3f, 0).AddPicture(Art.Emoji("spouting-whale"), 1.9f);
        var player = whale.Add<BlPlayerController>();

        var gameNode = Root.AddChild("Game");
        var game = gameNode.Add(new BlGameManager
        {
            playerController = player,
            bulletManager = gameNode.Add(new BlBulletManager { normalBulletPrefab = Bullet, ship = whale }),
            blockManager = gameNode.Add(new BlBlockManager { blockPrefab = Block, powerUpPrefab = PowerUp }),
        });

        Pages(
            Panel("数字方块",
                Drawing(new SprayDemo(), 900, 400),
                Text("到数字小的方块下面去，把它喷掉！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Column(Picture(Art.Emoji("star"), 100), game.scoreText = Banner("0")).At(Anchor.Left),
                player.leftMoveButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                player.rightMoveButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("碰到方块了",
                game.finalScoreText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }
}
