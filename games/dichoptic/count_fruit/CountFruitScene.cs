namespace Whale.Dichoptic.CountFruit;

/// <summary>The child counts flickering apples on a tree, and taps the right number.</summary>
public sealed class CountFruitScene : GameScene
{
    /// <summary>Position of the middle of the tree's crown.</summary>
    static readonly Vector2 CrownPosition = new(-330, 95);

    /// <summary>Position of the question. After an answer, a face appears there instead.</summary>
    static readonly Vector2 QuestionPosition = new(615, 190);

    /// <summary>Horizontal positions of the flowers on both sides of the tree.</summary>
    static readonly int[] FlowerXs = [-880, -760, -640, -520, -120, 0, 120, 240];

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        var game = Add<ShuGameManager>();
        var tree = Picture(Props.Tree, 1060).At(CrownPosition.X, CrownPosition.Y - 100).Named("Tree");
        Node[] flowers = [.. FlowerXs.Select(Flower)];
        game.flowers = Add(new Flowers { All = flowers }); // opens them one by one, as a reward
        game.fruitSpawnArea = Layer().At(CrownPosition.X, CrownPosition.Y);
        // Enlarges the apples and the distances between them.
        game.fruitSpawnArea.UniformScale = 1.9f;
        game.answerButtons =
        [
            AnswerButton("A:", Theme.Blue),
            AnswerButton("B:", Theme.Purple),
            AnswerButton("C:", Theme.Amber),
            AnswerButton("D:", Theme.Pink),
        ];
        Pages(
            Panel("数苹果",
                Drawing(new CountingDemo(), 900, 420),
                Text("树上有几个苹果？数一数！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                tree,
                Layer(flowers),
                game.fruitSpawnArea,
                game.question = Banner("几个？").At(QuestionPosition.X, QuestionPosition.Y),
                game.successImage = Picture(Art.Emoji("star-struck"), 250).At(QuestionPosition.X, QuestionPosition.Y),
                game.failImage = Picture(Art.Emoji("thinking-face"), 250).At(QuestionPosition.X, QuestionPosition.Y),
                Grid(2, game.answerButtons).At(QuestionPosition.X, QuestionPosition.Y - 400)));
    }

    static Node Flower(int x, int index)
    {
        var emoji = index % 2 == 0 ? "tulip" : "sunflower";
        return Picture(Art.Emoji(emoji), 150).At(x, -455).Node;
    }

    /// <summary>Creates an answer button with a small letter and a large number.</summary>
    static ShuAnswerButton AnswerButton(string letter, Color color)
    {
        var button = Button(letter, color).Sized(300, 200);
        var letterText = button.Node.GetInChildren<Label>()!;
        var numberText = button.AddElement(NumberLabel("")); // stays empty until the first question
        numberText.FontSize = 120;
        numberText.Tint = letterText.Tint;
        letterText.FontSize = 36;
        letterText.Tint = letterText.Tint.WithAlpha(0.6f);
        return button.Node.Add(new ShuAnswerButton { button = button, buttonText = numberText });
    }
}
