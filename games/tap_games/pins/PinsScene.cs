namespace Whale.TapGames.Pins;

/// <summary>A cake turns on the table. The child sticks candles into its rim, each into a gap between the others.</summary>
public sealed class PinsScene : GameScene
{
    static readonly Scenery Table = new(
        TopColor: Color.Hex("#FFF3D6"),
        BottomColor: Color.Hex("#FFCF8F"),
        FarHillColor: Color.Clear,
        NearHillColor: Color.Clear,
        FloatingObjects.Bubbles,
        FloatingObjectSize: 130,
        Drift: new(6, 3));

    static readonly (string Emoji, float X, float Y, float Size)[] Treats =
    [
        ("cupcake", -7.2f, -2.6f, 3), ("lollipop", -7.4f, 1.3f, 2.4f), ("candy", -5.1f, 2, 1.7f),
        ("shortcake", 7.3f, 0.3f, 2.8f), ("doughnut", 5, 2.3f, 1.9f),
    ];

    /// <summary>A candle. The other classes of this game call it a pin, and the cake a disc or circle.</summary>
    static readonly Template Candle = new("Pin", node =>
    {
        node.AddChild("Look").At(0, -Props.CandleLength / 2).AddPicture(Props.Candles[0], Props.CandleWidth);
        // The box covers the stick of the candle, and the circle its flame.
        node.Add(new BoxCollider2D { Size = new(0.15f, 1.3f), Offset = new(0, -0.65f), IsTrigger = true });
        node.Add(new CircleCollider { Radius = 0.18f, Offset = new(0, -1.6f), IsTrigger = true });
        node.With(new Body2D { Type = BodyType.Kinematic }).Add<Pin>();
    });

    protected override Scenery Scenery => Table;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        foreach (var (emoji, x, y, size) in Treats)
        {
            var treat = WorldPicture(Art.Emoji(emoji), size).At(x, y);
            var bobbingSeconds = 1 + size / 2; // Large treats bob more slowly.
            treat.MoveBy(new(0, 0.15f), bobbingSeconds).Ease(Ease.InOut).PingPong().Repeat();
        }

        var cake = Root.AddChild("Circle").At(0, 1.15f);
        cake.AddPicture(Props.Cakes[0], 4).Order = 1;
        var game = Add<JfGameManager>();
        game.circle = cake.Add<RotateSelf>();
        game.spawnPoint = Root.AddChild("SpawnPoint").At(0, -2.7f);
        game.pinTemplate = Candle;
        Pages(
            Panel("插蜡烛",
                Drawing(new CandleDemo(), 900, 420),
                Text("点一下，插上蜡烛。别碰到别的蜡烛！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("candle"), "0").At(Anchor.TopLeft),
                game.tooFastText = Badge("太快了！", Theme.White).At(300, -380),
                game.fireButton = ControlButton(Icons.Up, Theme.Coral).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.overPanel = Popup("蜡烛碰到一起了！",
                game.finalText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
