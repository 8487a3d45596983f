namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Parked cars become cannons that protect a castle from monsters. The child watches both the cars and the monsters.</summary>
public sealed class CarParkScene : GameScene
{
    /// <summary>Plants beside the monsters' path and the car park.</summary>
    static readonly (string Emoji, float Width, float X, float Y)[] Plants =
    [
        ("deciduous-tree", 1.5f, 4.2f, 4.2f), ("evergreen-tree", 1.4f, 1.4f, 4.2f), ("tulip", 0.6f, 2.8f, 4),
        ("mushroom", 0.8f, 5.5f, -3.6f), ("tulip", 0.7f, 6.6f, -4.3f),
    ];

    protected override Scenery Scenery { get; } = Scenery.Plain(Ground.GrassColor);
    protected override SoundClip Music => Tunes.March;

    protected override void Build()
    {
        Add<Camera>();
        Root.AddChild("Ground").Add(new Ground { Order = -5 });
        foreach (var (emoji, width, x, y) in Plants)
        {
            WorldPicture(Art.Emoji(emoji), width).At(x, y).Order = -1;
        }

        var game = Root.AddChild("Game").Add<GameControl>();
        var castlePicture = WorldPicture(Art.Emoji("castle"), 2.7f).At(-7.5f, 2.05f);
        game.castle = castlePicture.Node.Add(new Castle { game = game });
        game.levels = Levels(game.m_Levels.Count, game, isUnlocked: _ => true);
        game.allSlotsTakenMessage = Badge("没有空位了，等一等！", Theme.Red).At(300, 400).Node;
        Pages(
            Panel("汽车大炮",
                Drawing(new CannonDemo(), 900, 400),
                Text("点一下能开出来的汽车，它会变成大炮！"),
                Button(Icons.Play, "开始", click: game.levels.Open)),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                Row(
                    game.levelText = Badge("", Theme.Purple),
                    Picture(Art.Emoji("castle"), 70),
                    game.castle.healthBar = Bar(width: 300),
                    game.castle.healthText = Text("")).At(Anchor.TopLeft),
                game.allSlotsTakenMessage,
                game.addSlotButton = Button(Icons.Plus, "车位", Theme.Green).At(745, 50),
                game.shuffleButton = Button(Props.ShuffleIcon, "换位", Theme.Blue).At(745, -130),
                RestartButton(game.Play).At(Anchor.BottomRight)),
            game.PausePanel = Popup("休息一下",
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Play, "继续", click: game.Resume))),
            game.winPanel = Popup("城堡守住了！",
                Picture(Art.Emoji("castle"), 220),
                Row(
                    Button(Icons.Again, "再玩一次", Theme.Blue, game.Play),
                    Button(Icons.Play, "下一关", Theme.Green, game.levels.PlayNextOrFirst))),
            game.losePanel = Popup("怪兽进城堡了",
                Text("没关系，再来一次吧！"),
                Row(Button(Icons.Levels, "选择关卡", Theme.Blue, game.LeaveRound), Button(Icons.Again, "再试一次", click: game.Play))));
    }
}
