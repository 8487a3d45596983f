namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Cars stand close together on a square, and the child sends them off in an order in which each has a free way.</summary>
public sealed class CarEscapeScene : GameScene
{
    static readonly Template Car = new("Car", node =>
    {
        node.AddChild("Look").Sprite(Props.Cars[0], DaCarController.Size.X * 0.98f);
        node.With(new BoxCollider { Size = DaCarController.Size, IsTrigger = true }).Add<DaCarController>();
    });

    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.HalfHeight = 3.4f;
        Root.AddChild("Square").Add(new Square { Order = -2 });
        var surroundings = Root.AddChild("Surroundings");
        foreach (var (icon, width, x, y) in (ReadOnlySpan<(string, float, float, float)>)
            [("deciduous-tree", 1.5f, -6.8f, -2.6f), ("tulip", 0.5f, -5.9f, -3), ("tulip", 0.5f, -5.5f, -2.8f), ("bus-stop", 0.8f, 6.8f, 0.2f), ("fountain", 1.3f, 6.7f, 1.6f), ("deciduous-tree", 1.3f, 5.2f, -2.7f)])
            surroundings.AddChild(icon).At(x, y).Sprite(Art.Icon(icon), width).Order = 1;

        var game = Root.AddChild("Game").Add<DaGameManager>();
        game.carGenerator = Root.AddChild("Cars").Add(new DaCarGenerator { carPrefab = Car });
        (game.camera, game.surroundings) = (camera, surroundings);
        Pages(
            game.startPanel = Panel("汽车出去玩",
                Drawing(new EscapeExample(), 900, 400),
                Text("哪辆车前面没有东西挡着？点一点它！"),
                game.startGameButton = Button(Signs.Play, "开始")),
            game.gamePanel = Layer(
                game.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                game.clock = Clock(warnsAt: 30).At(-1030, -60),
                game.carsText = Counter(Art.Icon("automobile"), "").At(-1030, -180),
                game.restartButton = RestartButton().At(Place.BottomRight),
                game.winPanel = Card(game.winText = Text(""))),
            game.failPanel = Popup("时间到了",
                Text("没关系，再来一次吧！"),
                game.retryButton = Button(Signs.Again, "再试一次")));
    }
}
