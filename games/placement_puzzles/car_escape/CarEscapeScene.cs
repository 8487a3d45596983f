namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Cars are parked close together. The child taps a car that has a free path, and the car drives away.</summary>
public sealed class CarEscapeScene : GameScene
{
    /// <summary>Plants and playground equipment at the edges of the screen. On wider screens, they stand further apart.</summary>
    static readonly (string Emoji, float Width, float X, float Y)[] Decorations =
    [
        ("deciduous-tree", 0.9f, 5.6f, 1.7f), ("ferris-wheel", 1, 5.55f, 0.3f), ("tulip", 0.4f, 5.6f, -1),
        ("evergreen-tree", 0.9f, 5.55f, -1.8f), ("deciduous-tree", 0.9f, -5.55f, 1.6f), ("tulip", 0.4f, -5.6f, 0.75f),
        ("playground-slide", 0.9f, -5.55f, -0.1f),
    ];

    protected override Scenery Scenery { get; } = Scenery.Plain(Color.Hex("#8FD36A")); // the grass around the square
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.HalfHeight = 3.4f;
        Root.AddChild("Square").Add(new TownSquare { Order = -2 });
        var surroundings = Root.AddChild("Surroundings");
        foreach (var (emoji, width, x, y) in Decorations)
        {
            var decoration = surroundings.AddChild(emoji).At(x * Screen.Size.X / Screen.MinWidth, y);
            decoration.AddPicture(Art.Emoji(emoji), width).Order = 1;
        }

        var game = Root.AddChild("Game").Add<DaGameManager>();
        game.carGenerator = Root.AddChild("Cars").Add(new DaCarGenerator { game = game });
        game.camera = camera;
        game.surroundings = surroundings;
        Add(new FreePaths { Game = game });
        Pages(
            Panel("汽车出去玩",
                Drawing(new EscapeDemo(), 900, 400),
                Text("哪辆车前面没有东西挡着？点一点它！"),
                Button(Icons.Play, "开始", click: game.StartNewGame)), // begins with level 1
            game.gamePanel = Layer(
                Column(
                    game.levelText = Badge("", Theme.Purple),
                    game.clock = RoundClock(warnsAt: 30),
                    game.carsText = Counter(Art.Emoji("automobile"), "")).At(Anchor.BottomLeft),
                RestartButton(game.Play).At(Anchor.BottomRight),
                game.winPanel = Card(game.winText = Text(""))),
            game.failPanel = TimeUpPopup("时间到了",
                Text("没关系，再来一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
