namespace Whale.Dichoptic.CountFruit;

/// <summary>The child counts flickering apples on a tree, and taps the right number.</summary>
public sealed class CountFruitScene : GameScene
{
    static readonly Vector2 Crown = new(-330, 95);

    /// <summary>Position of the question. After an answer, a face appears there instead.</summary>
    static readonly Vector2 Sign = new(615, 190);

    /// <summary>Horizontal positions of the flowers on both sides of the tree.</summary>
    static readonly int[] Beds = [-880, -760, -640, -520, -120, 0, 120, 240];

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        var game = Add<ShuGameManager>();
        var tree = Picture(Props.Tree, 1060).At(Crown.X, Crown.Y - 100);
        Node[] flowers = [.. Beds.Select((x, i) => Picture(Art.Emoji(i % 2 == 0 ? "tulip" : "sunflower"), 150).At(x, -455).Node)];
        game.flowers = Add(new Flowers { All = flowers });
        game.fruitSpawnArea = Layer().At(Crown.X, Crown.Y);
        game.fruitSpawnArea.UniformScale = 1.9f;
        game.answerButtons = [Answer("A:", Theme.Blue), Answer("B:", Theme.Purple), Answer("C:", Theme.Amber), Answer("D:", Theme.Pink)];
        Pages(
            Panel("数苹果",
                Drawing(new CountingDemo(), 900, 420),
                Text("树上有几个苹果？数一数！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                tree,
                Layer(flowers),
                game.fruitSpawnArea,
                game.question = Banner("几个？").At(Sign.X, Sign.Y),
                game.successImage = Picture(Art.Emoji("star-struck"), 250).At(Sign.X, Sign.Y),
                game.failImage = Picture(Art.Emoji("thinking-face"), 250).At(Sign.X, Sign.Y),
                Grid(2, game.answerButtons).At(Sign.X, Sign.Y - 400)));
    }

    /// <summary>Creates an answer button with a small letter and a large number.</summary>
    static ShuAnswerButton Answer(string letter, Color color)
    {
        var button = Button(letter, color).Sized(300, 200);
        var text = button.Node.GetInChildren<Label>()!;
        var number = button.AddElement(Number(""));
        (number.FontSize, number.Tint) = (120, text.Tint);
        (text.FontSize, text.Tint) = (36, text.Tint.WithAlpha(0.6f));
        return button.Node.Add(new ShuAnswerButton { button = button, buttonText = number });
    }
}
