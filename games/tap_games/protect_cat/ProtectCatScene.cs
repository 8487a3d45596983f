namespace Whale.TapGames.ProtectCat;

/// <summary>A cat dozes under a fruit tree, and the child holds an umbrella over it.</summary>
public sealed class ProtectCatScene : GameScene
{
    static readonly Template[] Fruits =
    [
        FruitTemplate("red-apple", 1.3f),
        FruitTemplate("pear", 1.4f),
        FruitTemplate("tangerine", 1.2f),
        FruitTemplate("coconut", 1.3f),
        FruitTemplate("pineapple", 1.6f),
    ];

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 130 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        WorldPicture(Props.Trunk, 3).At(9.2f, 0.5f);
        WorldPicture(Props.Crown, 30).At(0, 6.4f).Order = 3;

        var game = Add<xiaomaokongzhiqi>();
        game.spawner = Root.AddChild("Fruits").At(0, 4.6f).Add(new ObstacleSpawner { game = game, templates = Fruits });
        game.cat = AddCat(game);
        game.shield = AddUmbrella(game);
        Pages(
            Panel("保护小猫",
                Drawing(new UmbrellaDemo(), 900, 420),
                Text("拖动雨伞，别让果子砸到小猫！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(game.catMessageText = Badge("", Theme.White).At(-540, -250)),
            game.endPanel = Popup("哎呀，小猫醒了！",
                game.finalScoreText = Title(""),
                game.bestScoreText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    static Template FruitTemplate(string emoji, float width) => new(emoji, node =>
    {
        node.AddChild("Look").AddPicture(Art.Emoji(emoji), width).Order = 1;
        // The collider is a little smaller than the picture.
        node.Add(new CircleCollider { Radius = width * 0.42f, Bounce = 0.5f });
        node.Add(new Body2D { Mass = 0.6f, GravityScale = 0, CanRotate = false, IsContinuous = true });
        node.Add<Fruit>();
    });

    /// <summary>Adds the cat on its cushion, which also shows the score.</summary>
    Cat AddCat(xiaomaokongzhiqi game)
    {
        var cat = Root.AddChild("Cat").At(0, -3.5f);
        cat.AddPicture(Props.Cat, 7);
        var head = cat.AddChild("Head").At(-2.2f, 0.55f);
        head.AddPicture(Art.Emoji("cat-face"), 2.3f).With(new CircleCollider { Radius = 0.75f, Offset = new(0, -0.1f) }).Order = 1;

        var scoreText = new Label { FontSize = 0.5f, Weight = Weight.Black, Tint = Theme.White };
        // On the cushion, to the right of the front paws.
        game.scoreText = cat.AddChild("Score").At(1.25f, -1.11f).Add(scoreText);

        cat.Add(new PolygonCollider { Points = Props.CatOutline });
        cat.Add(new Body2D { Type = BodyType.Kinematic });
        return cat.Add(new Cat { game = game, head = head });
    }

    Shield AddUmbrella(xiaomaokongzhiqi game)
    {
        var umbrella = Root.AddChild("Umbrella").At(0, -0.2f);
        var look = umbrella.AddChild("Look").At(0, -0.8f);
        look.AddPicture(Props.Umbrella, 3.8f).Order = 2;
        // A solid umbrella would push a fruit down that the child has reached late. This one lets the fruit fly up through the cloth.
        umbrella.Add(new PolygonCollider { Points = Props.UmbrellaOutline, IsTrigger = true });
        umbrella.Add(new Body2D { Type = BodyType.Kinematic });
        return umbrella.Add(new Shield { game = game, look = look });
    }
}
