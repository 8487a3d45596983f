namespace Whale.Runners.StripSwapper;

/// <summary>A monkey runs along a bridge in space, either on top of it or upside down below it.</summary>
public sealed class StripSwapperScene : GameScene
{
    /// <summary>Limits of the camera's position: any x, but always y = 0.</summary>
    static readonly Rect CameraLimits = new(new(-1e6f, 0), new(1e6f, 0));

    static readonly Template Coin = new("Coin", node =>
    {
        node.Tag = Bridge.CoinTag;
        node.AddPicture(Art.Emoji("coin"), 0.8f);
        node.Add(new CircleCollider { Radius = 0.4f, IsTrigger = true });
    });

    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var player = AddPlayer();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.3f;
        var follower = camera.Node.Add(new CameraFollower
        {
            Target = player.Node,
            Offset = new(3, 0, 0),
            Lag = 0.15f,
            Limits = CameraLimits,
        });
        foreach (var (emoji, width, x, y) in Props.Planets)
        {
            camera.Node.AddChild("Planet").At(x, y).AddPicture(Art.Emoji(emoji), width).Order = -1;
        }

        var obstacles = Props.Stones.Select(Obstacle);
        var bridge = Root.AddChild("Bridge").Add(new Bridge
        {
            player = player,
            obstacleTemplates = [.. obstacles],
            coinTemplate = Coin,
        });
        bridge.platforms = [AddPlatform(bridge), AddPlatform(bridge), AddPlatform(bridge)];
        var game = Add(new kpGameManager { player = player, bridge = bridge, follower = follower });
        Pages(
            Panel("太空翻翻跑",
                Drawing(new SwapDemo(), width: 1000, height: 430),
                Text("石头挡路，就翻到桥的另一边。\n石头在桥中间，就跳过去！"),
                Button(Icons.Play, "开始", click: game.Play).WithKey(Key.Space)),
            game.gamePanel = Layer(
                game.currentScore = Counter(Art.Emoji("coin"), "").At(Anchor.TopLeft),
                // Only one of these two is visible at a time.
                player.downButton = ControlButton(Icons.Down, Theme.Purple).At(Anchor.BottomLeft),
                player.upButton = ControlButton(Icons.Up, Theme.Purple).At(Anchor.BottomLeft),
                player.jumpButton = ControlButton(Props.Jump, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.gameoverPanel = Popup("这次就跑到这儿！",
                game.gameOverText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    kpPlayer AddPlayer()
    {
        var node = Root.AddChild("Player");
        node.Tag = "Player";
        var look = node.AddChild("Look");
        var figure = look.AddChild("Figure").At(0, 0.45f).AddFigure(Props.Head, Theme.Amber, height: 2.1f);
        figure.Order = 2;
        node.Add(new CircleCollider { Radius = 0.6f, Friction = 0 });
        // The low mass makes the jumps high enough.
        node.Add(new Body2D { CanRotate = false, Mass = 0.5f });
        return node.Add(new kpPlayer { look = look, figure = figure });
    }

    /// <summary>Adds a part of the bridge, which consists of several equal pictures.</summary>
    static Node AddPlatform(Bridge bridge)
    {
        const float pictureWidth = 4;
        var platform = bridge.Node.AddChild("Platform");
        platform.Add(new BoxCollider2D { Size = new(Bridge.PlatformWidth, Bridge.PlatformHeight), Friction = 0 });
        var firstX = (pictureWidth - Bridge.PlatformWidth) / 2;
        for (var x = firstX; x < Bridge.PlatformWidth / 2; x += pictureWidth)
        {
            platform.AddChild("Tile").At(x, 0).AddPicture(Props.Bridge, pictureWidth);
        }
        return platform;
    }

    static Template Obstacle(Art art) => new("Obstacle", node =>
    {
        node.Tag = "Obstacle";
        node.AddPicture(art, 1.4f).Order = 1;
        // Smaller than the picture, because the monkey's picture is narrower than its own collider.
        node.Add(new CircleCollider { Radius = 0.45f, IsTrigger = true });
    });
}
