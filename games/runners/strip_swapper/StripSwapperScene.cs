namespace Whale.Runners.StripSwapper;

/// <summary>A monkey runs along a bridge in space, either on top of it or upside down below it.</summary>
public sealed class StripSwapperScene : GameScene
{
    /// <summary>Limits of the camera's position: any x, but always y = 0.</summary>
    static readonly Rect Level = new(new(-1e6f, 0), new(1e6f, 0));

    static readonly Template Coin = new("Coin", node =>
    {
        node.Tag = "jinbi";
        node.AddPicture(Art.Emoji("coin"), 0.8f);
        node.With(new CircleCollider { Radius = 0.4f, IsTrigger = true });
    });

    protected override Scenery Scenery => Scenery.Space;
    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        var player = Player();
        var camera = Add<Camera>();
        camera.HalfHeight = 4.3f;
        var follower = camera.Node.Add(new CameraFollower { Target = player.Node, Offset = new(3, 0, 0), Lag = 0.15f, Limits = Level });
        foreach (var (emoji, width, x, y) in Props.Planets) camera.Node.AddChild("Planet").At(x, y).AddPicture(Art.Emoji(emoji), width).Order = -1;

        var strip = Root.AddChild("Strip").Add(new Strip { player = player.Node, obstacleTemplates = [.. Props.Meteors.Select(Obstacle)], coinTemplate = Coin });
        strip.platforms = [Platform(strip), Platform(strip), Platform(strip)];
        var game = Add(new kpGameManager { player = player, strip = strip, follower = follower });
        Pages(
            Panel("太空翻翻跑",
                Drawing(new SwapDemo(), 1000, 430),
                Text("石头挡路，就翻到桥的另一边！"),
                Button(Icons.Play, "开始", click: game.Play).WithKey(Key.Space)),
            game.gamePanel = Layer(
                game.currentScore = Counter(Art.Emoji("coin"), "").At(Anchor.TopLeft),
                player.downButton = HoldButton(Icons.Down, Theme.Purple).At(Anchor.BottomLeft),
                player.upButton = HoldButton(Icons.Up, Theme.Purple).At(Anchor.BottomLeft),
                player.jumpButton = HoldButton(Props.Jump, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.gameoverPanel = Popup("这次就跑到这儿！",
                game.gameOverText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    kpPlayer Player()
    {
        var node = Root.AddChild("Player");
        node.Tag = "Player";
        var look = node.AddChild("Look");
        var figure = look.AddChild("Figure").At(0, 0.45f).AddFigure(Props.Head, Theme.Amber, 2.1f);
        figure.Order = 2;
        // The low mass makes the jumps high enough.
        node.With(new CircleCollider { Radius = 0.6f, Friction = 0 }).With(new Body2D { CanRotate = false, Mass = 0.5f });
        return node.Add(new kpPlayer { look = look, figure = figure });
    }

    static Node Platform(Strip strip)
    {
        var platform = strip.Node.AddChild("Platform").With(new BoxCollider2D { Size = new(Strip.PlatformWidth, Strip.PlatformHeight), Friction = 0 });
        const float tile = 4;
        for (var x = (tile - Strip.PlatformWidth) / 2; x < Strip.PlatformWidth / 2; x += tile) platform.AddChild("Tile").At(x, 0).AddPicture(Props.Bridge, tile);
        return platform;
    }

    static Template Obstacle(Art art) => new("Obstacle", node =>
    {
        node.Tag = "Obstacle";
        node.AddPicture(art, 1.4f).Order = 1;
        node.With(new CircleCollider { Radius = 0.6f, IsTrigger = true });
    });
}
