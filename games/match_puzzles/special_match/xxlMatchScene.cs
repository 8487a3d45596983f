namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Animals change places until three alike stand in a line. Four or five at once leave behind something that goes off.</summary>
public sealed class xxlMatchScene : GameScene
{
    const int Size = 8;
    const float CellSize = 118;

    public const float TileSize = CellSize * 0.88f;

    /// <summary>The middle of what stands beside the board.</summary>
    const float Side = 860;

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        var ui = Add<xxlUIManager>();
        var grid = Board<xxlTile>(Size, Size, CellSize);
        var gridManager = Root.AddChild("Grid").Add(new xxlGridManager { grid = grid });
        ui.game = gridManager.game = Root.AddChild("Game").Add(new xxlGameManager { gridManager = gridManager, ui = ui });
        Root.AddChild("Input").Add(new xxlInputHandler { gridManager = gridManager, game = ui.game });
        Pages(
            ui.tutorialPanel = Panel("动物排排队",
                Drawing(new SwapExample(), 900, 360),
                Text("换一换，让三个一样的排成一行！"),
                ui.startButton = Button(Signs.Play, "开始")),
            ui.gamePanel = Layer(
                grid,
                ui.clock = Clock(warnsAt: 30).At(-Side, 230),
                ui.goal = Picture(Art.Icon("trophy"), 260).At(-Side, 0),
                ui.progressBar = Bar(width: 480).At(-Side, -200),
                ui.scoreText = Counter(Art.Icon("star"), "").At(-Side, -310),
                Card(
                    Row(Number("4"), Picture(Props.Specials[(int)SpecialType.Row], 130), Picture(Props.Specials[(int)SpecialType.Column], 130)),
                    Row(Number("5"), Picture(Props.Specials[(int)SpecialType.Bomb], 130))).At(Side, 0)),
            ui.winPanel = Popup("",
                ui.winTitle = Title(""),
                ui.winPicture = Picture(Art.Icon("trophy"), 260),
                ui.winText = Text(""),
                ui.continueButton = Button(Signs.Again, "再玩一次")));
    }
}
