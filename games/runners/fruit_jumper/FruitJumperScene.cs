namespace Whale.Runners.FruitJumper;

/// <summary>A fruit on a tree stump jumps over spiked balls that fly in from both sides.</summary>
public sealed class FruitJumperScene : GameScene
{
    /// <summary>Height of the stump's upper edge.</summary>
    const float StumpTopY = -2.2f;

    static readonly string[] FruitEmojis = ["red-apple", "tangerine", "lemon", "tomato", "peach", "green-apple"];

    static readonly Template Coin = new("Coin", node =>
    {
        node.Tag = "jinbi"; // coin
        var look = node.AddChild("Look");
        look.AddPicture(Art.Emoji("coin").InBubble(Theme.Teal), 1.5f).Order = 4;
        node.Add(new CircleCollider { Radius = 0.7f, IsTrigger = true });
        node.Add(new ggtgCoin { look = look });
    });

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 170 };

    protected override void Build()
    {
        foreach (var (emoji, width, x, y) in Props.Garden) WorldPicture(Art.Emoji(emoji), width).At(x, y);
        var stump = Root.AddChild("Stump").At(0, StumpTopY - Props.StumpHeight / 2);
        stump.AddPicture(Props.Stump, Props.StumpWidth).Order = 1;
        var platform = stump.Add(new BoxCollider2D { Size = new(Props.StumpWidth, Props.StumpHeight) });

        var fruits = FruitEmojis.Select(FruitTemplate);
        var game = Root.AddChild("Game").Add(new ggtgGameManager { fruits = [.. fruits], platform = platform });
        var obstacles = Props.SpikedBalls.Select(ObstacleTemplate);
        game.ObstacleSpawner = Root.AddChild("Obstacles").Add(new ggtgObstacleSpawner { game = game, obstacles = [.. obstacles] });
        game.CoinSpawner = Root.AddChild("Coins").Add(new ggtgCoinSpawner { game = game, coin = Coin });

        Pages(
            Panel("水果跳跳跳",
                Drawing(new JumpingDemo(), width: 1000, height: 430),
                Text("刺球低就跳，刺球高就别动！连点两下，跳得更高。"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft),
                game.jumpButton = ControlButton(Props.HighJump, Theme.Coral).At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("哎呀，碰到刺了！",
                game.finalScoreText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    static Template FruitTemplate(string emoji) => new(emoji, node =>
    {
        node.Tag = "Player";
        var look = node.AddChild("Look");
        look.AddPicture(Art.Emoji(emoji), 1.5f).Order = 2;
        look.AddChild("Face").At(0, -0.05f).AddPicture(Props.HappyFace, 0.95f).Order = 3;
        node.Add(new CircleCollider { Radius = 0.5f });
        node.Add(new Body2D { CanRotate = false });
        node.Add(new ggtgPlayerController { look = look });
    });

    static Template ObstacleTemplate(Art art) => new("Obstacle", node =>
    {
        node.Tag = "zhangai"; // obstacle
        node.AddPicture(art, 1.5f).Order = 5;
        node.Add(new CircleCollider { Radius = 0.3f, IsTrigger = true });
        node.Add<ggtgObstacle>();
    });
}
