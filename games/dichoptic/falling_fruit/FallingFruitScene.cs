namespace Whale.Dichoptic.FallingFruit;

/// <summary>Fruit falls into a bowl, and the child chooses which kind the bowl accepts. Only one eye sees the fruit.</summary>
public sealed class FallingFruitScene : GameScene
{
    /// <summary>
    /// Seconds between fruits at the highest difficulty. With 1.2 s, the youngest children would always choose too late for the next fruit.
    /// </summary>
    const float MinSpawnInterval = 1.5f;

    /// <summary>Picture of new objects, until the game chooses a kind of fruit for them.</summary>
    static Art PlaceholderFruit => Fruit.Kinds[0];

    static readonly Template FallingFruit = new("Fruit", node =>
    {
        node.Add<Box>(); // The fruit is part of the UI, where only boxes can be tapped.
        node.AddPicture(PlaceholderFruit, 160);
        node.Add(new CircleCollider { Radius = 60 });
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add<DuFruitController>();
    });

    protected override Scenery Scenery { get; } = Scenery.Plain(Theme.Night);
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        var game = Add<DuGameManager>();
        game.background = Layer().Add<StripedBackground>(); // visible behind every page

        var comboText = Banner("").At(330, Bowl.Position.Y);
        // The fruit appears above the upper edge of the screen.
        var fallingFruitLayer = Layer().At(0, 640);
        game.spawner = fallingFruitLayer.Add(new DuFruitSpawner
        {
            fruitPrefab = FallingFruit,
            comboText = comboText,
            minSpawnInterval = MinSpawnInterval,
        });
        var bowl = Drawing(new Bowl(), Bowl.Width, Bowl.Width).At(Bowl.Position.X, Bowl.Position.Y);
        bowl.Node.Add(new CircleCollider { Radius = 70, IsTrigger = true });
        var acceptedFruit = bowl.AddElement(Picture(PlaceholderFruit, 200));
        game.centerArea = bowl.Node.Add(new DuCenterArea { centerImage = acceptedFruit });
        game.fruitButtons = [.. Fruit.Kinds.Select(fruit => PictureButton(fruit))];

        var eyePanel = EyePanel(game.SelectEye, NewDemo(), hiddenObjects: "水果");
        game.fruitLayer = Layer(fallingFruitLayer, bowl, Row(game.fruitButtons).At(Anchor.Bottom));
        // The shaft has the size of the bowl, but also draws a strip above it, up to the edge of the window.
        game.shaft = Drawing(new Shaft(), Bowl.Width, Bowl.Width).At(Bowl.Position.X, Bowl.Position.Y);
        Pages(
            eyePanel,
            game.startPanel = Panel("水果掉下来",
                NewDemo(),
                Text("戴上红蓝眼镜。什么掉下来，就点下面一样的！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.shaft,
                game.fruitLayer,
                comboText,
                game.spawner.reminder = EyeReminder(game).At(Anchor.TopLeft),
                EyeButton(eyePanel).At(Anchor.BottomLeft)));

        // The eye page and the start page each show a demo of their own.
        static BowlDemo NewDemo() => Drawing(new BowlDemo(), 900, 440);
    }
}
