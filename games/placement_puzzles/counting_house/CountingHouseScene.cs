namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>A house stands where paths cross. People come and go, and the child counts how many are inside.</summary>
public sealed class CountingHouseScene : GameScene
{
    const float PersonWidth = 1.18f;

    /// <summary>Vertical position of the point where the paths cross.</summary>
    const float CrossingY = -0.1f;

    /// <summary>Plants and animals beside the paths.</summary>
    static readonly (string Emoji, float Width, float X, float Y)[] Plants =
    [
        ("deciduous-tree", 2.4f, -7.3f, 1.9f), ("evergreen-tree", 1.8f, -5.1f, 2.4f), ("deciduous-tree", 2.2f, 7.5f, 2),
        ("evergreen-tree", 2, 10, 2), ("tulip", 0.7f, -4.4f, 1.4f), ("tulip", 0.7f, -3.7f, 1.7f),
        ("sunflower", 0.9f, 6, 1.5f), ("mushroom", 0.9f, -9.6f, -3.4f), ("blossom", 0.7f, -7.6f, -2.6f),
        ("snail", 1, 7.9f, -3.6f), ("tulip", 0.7f, 7.4f, -2.4f), ("tulip", 0.7f, 3, -2.6f),
        ("hibiscus", 0.7f, -3, -3.2f), ("deciduous-tree", 2, -5.4f, -3.4f), ("evergreen-tree", 2, 5.2f, -3.4f),
    ];

    static readonly Template Person = new("Person", node =>
    {
        var look = node.AddChild("Look").With(new Waddle());
        look.AddPicture(Props.Body, PersonWidth).Order = 2;
        look.AddChild("Face").AddPicture(Props.Face, PersonWidth).Order = 2;
    });

    protected override Scenery Scenery => Scenery.Plain(Meadow.Grass);
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        // The paths lie lower than the middle of the people, at their feet.
        Root.AddChild("Meadow").At(0, CrossingY - 0.5f).Add(new Meadow { Order = -2 });
        AddPlants();
        var house = Root.AddChild("House").At(0, CrossingY);
        house.AddChild("Look").At(0, 1.9f).AddPicture(Props.House, 5.6f).Order = 1;

        var game = Root.AddChild("Game").Add<Y_GameManager>();
        var ui = Add<Y_UIManager>();
        game.uiManager = ui;
        game.characterController = Root.AddChild("People").Add(new Y_CharacterController
        {
            characterPrefab = Person,
            characterColors = [Theme.Coral, Theme.Yellow, Theme.Blue, Theme.Pink, Theme.Purple, Theme.Teal],
            house = house,
            spawnPoint = new(-Y_CharacterController.OffScreenDistance, CrossingY),
        });
        Pages(
            Panel("数数小房子",
                Drawing(new HouseDemo(), 900, 420),
                Text("看谁进去，看谁出来，房子里有几个小伙伴？"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                ui.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                ui.countdown = Drawing(new Ring(), 150, 150).At(Anchor.Top),
                ui.question = Card(Text("房子里有几个小伙伴？"), ui.answerOptionsContainer = Row()).At(Anchor.Bottom)),
            game.victoryPanel = Popup("", Picture(Art.Emoji("party-popper"), 200), Text("恭喜你答对了！\n自动进入下一关...")),
            game.gameOverPanel = Popup("",
                game.resultText = Text(""),
                Row(
                    // Many children touch the people to count them, and this button may appear under their finger.
                    Button(Icons.First, "从第 1 关开始", Theme.Blue, game.RestartGame).WithConfirmation(),
                    Button(Icons.Again, "再试一次", click: game.Play))));
        ui.countdownText = Banner("", Theme.White);
        ui.countdownText.FontSize = 90;
        ui.countdown.AddElement(ui.countdownText).At(0, 0);
    }

    void AddPlants()
    {
        foreach (var (emoji, width, x, y) in Plants)
        {
            WorldPicture(Art.Emoji(emoji), width).At(x, y).Order = -1;
        }
    }
}
