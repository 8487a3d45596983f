namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Cars stand close together on a square, and the child sends them off in an order in which each has a free way.</summary>
public sealed class CarEscapeScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    protected override Scenery Scenery { get; } = Scenery.Even(Square.Grass);
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.HalfHeight = 3.4f;
        Root.AddChild("Square").Add(new Square { Order = -2 });
        var surroundings = Root.AddChild("Surroundings");
        foreach (var (icon, width, x, y) in (ReadOnlySpan<(string, float, float, float)>)
        [
            ("ferris-wheel", 1.6f, 6.8f, 1.6f), ("beach-with-umbrella", 1.4f, 6.85f, -0.2f), ("deciduous-tree", 1.3f, 6.7f, -1.7f),
            ("playground-slide", 1.3f, -6.85f, -2.3f), ("deciduous-tree", 1.4f, -6.9f, 1.5f), ("tulip", 0.5f, -6.1f, -3.1f), ("tulip", 0.5f, 6.05f, -3),
        ])
            surroundings.AddChild(icon).At(x, y).Sprite(Art.Icon(icon), width).Order = 1;

        var game = Root.AddChild("Game").Add<DaGameManager>();
        game.carGenerator = Root.AddChild("Cars").Add(new DaCarGenerator { game = game });
        (game.camera, game.surroundings) = (camera, surroundings);
        Pages(
            Panel("汽车出去玩",
                Drawing(new EscapeExample(), 900, 400),
                Text("哪辆车前面没有东西挡着？点一点它！"),
                Button(Signs.Play, "开始", click: game.StartNewGame)),
            game.gamePanel = Layer(
                game.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                game.clock = Clock(warnsAt: 30).At(-1030, -60),
                game.carsText = Counter(Art.Icon("automobile"), "").At(-1030, -180),
                RestartButton(game.Play).At(Place.BottomRight),
                game.winPanel = Card(game.winText = Text(""))),
            game.failPanel = Popup("时间到了",
                Text("没关系，再来一次吧！"),
                Button(Signs.Again, "再试一次", click: game.Play)));
    }
}
