namespace Whale.Jumps.LoopJumper;

/// <summary>
/// A hamster runs around in its wheel and collects nuts. When the child taps, the hamster jumps to the other side and bursts any prickly
/// burrs there.
/// </summary>
public sealed class LoopJumperScene : GameScene
{
    static readonly (string Emoji, float Width, float X, float Y)[] Garden =
    [
        ("house-with-garden", 3.4f, 7.1f, -2.1f),
        ("deciduous-tree", 3.6f, -7.2f, -1.9f),
        ("sunflower", 1.5f, -5.4f, -3.7f),
        ("sunflower", 1.2f, 5, -3.9f),
    ];

    static readonly Template Nut = new("Nut", node =>
    {
        node.AddPicture(Art.Emoji("peanuts"), 0.8f).Order = 1;
        node.Add(new CircleCollider { Radius = 0.3f, IsTrigger = true });
        node.Add<xhsDotToCollect>();
    });

    static readonly Template Burr = new("HAZARD", node =>
    {
        node.AddPicture(Props.Burr, 1).Order = 2;
        node.Add(new CircleCollider { Radius = 0.36f, IsTrigger = true });
        node.Add<xhsHazard>();
    });

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        foreach (var (emoji, width, x, y) in Garden) WorldPicture(Art.Emoji(emoji), width).At(x, y);
        WorldPicture(Props.Stand, 8).At(0, -2.35f);

        var game = Root.Add(new xhsGameManager
        {
            dot = Nut,
            hazard = Burr,
            circle = Add<xhsCircle>(),
            player = AddPlayer(),
            camera = Add<Camera>(),
        });
        var above = new Vector2(0, Screen.Height);
        var left = new Vector2(-Screen.MaxWidth, 0);
        Pages(
            Panel("小仓鼠跑圈圈",
                Drawing(new CrossingDemo(), 900, 420).With(new SlideIn { Offset = above, Delay = 0.1f }),
                Text("刺球来了就点一下，跳到对面去！").With(new SlideIn { Offset = above }),
                Row(
                    game.textLast = Text("").With(new SlideIn { Offset = left }),
                    Button(Icons.Play, "开始", click: game.Play),
                    game.textBest = Text("").With(new SlideIn { Offset = -left, Delay = 0.1f }))),
            game.gamePanel = Layer(
                game.pointText = Counter(Art.Emoji("peanuts"), "").At(Anchor.TopLeft).With(new SlideIn { Offset = above })),
            game.gameOverPanel = Popup("被刺到了！",
                game.finalText = NumberLabel(""),
                game.recordText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    xhsPlayer AddPlayer()
    {
        var player = Root.AddChild("PLAYER");
        var figure = player.AddChild("Figure").AddFigure(Art.Emoji("hamster"), Theme.Blue, 1.7f);
        figure.Order = 3;
        player.Add(new CircleCollider { Radius = 0.5f, IsTrigger = true });
        player.Add(new Body2D { Type = BodyType.Kinematic });
        return player.Add(new xhsPlayer { figure = figure });
    }
}
