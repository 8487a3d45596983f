namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Game in which the child searches a pile of everyday objects for all objects of one kind.</summary>
public sealed class HiddenObjectsScene : GameScene
{
    /// <summary>
    /// Colours of the background, one after the other. They are dark, because most objects have light and warm colours, and equally dark,
    /// so that the background doesn't flicker.
    /// </summary>
    public static readonly Color[] GroundColors =
        [Color.Hex("#183352"), Color.Hex("#10373A"), Color.Hex("#2A2C63"), Color.Hex("#45244F")];

    protected override Scenery Scenery => Scenery.Plain(GroundColors[0]);
    protected override SoundClip Music => Tunes.Detective;

    protected override void Build()
    {
        Add(new HOGAnimateColors { colorList = GroundColors });
        var game = Root.AddChild("Game").Add<HOGGameController>();
        var ui = Add<Screens>();
        game.screens = ui;
        ui.findObjectText = Text("");
        ui.topBar = Row(ui.findObjectText).At(150, Screen.Size.Y / 2 - Theme.TopRowDistance);
        var topBarLayout = ui.topBar.Get<Layout>()!;
        topBarLayout.Padding = new(36, 14);
        topBarLayout.Gap = new(18);
        ui.topBar.Add(new RoundedPanel { HasShadow = true });
        ui.topBar.Get<Box>()!.BlocksPointer = true; // A tap on the bar doesn't reach the objects behind it.
        var difficultyButtons = Difficulty.All.Select(difficulty =>
            Button(Art.Emoji(difficulty.Emoji), difficulty.Name, difficulty.Color, () => game.StartGame(difficulty)));
        Pages(
            Panel("东西在哪里",
                Drawing(new HeapDemo(), 900, 380),
                Row([.. difficultyButtons])),
            game.gamePanel = Layer(
                ui.topBar,
                Row(
                    ui.clock = RoundClock(warnsAt: 5, format: seconds => $"{MathF.Round(seconds):00}"),
                    Button(Icons.Pause, click: game.Pause)).At(Anchor.TopLeft),
                ui.scoreBar = Column(
                    ui.victoryText = Banner(""),
                    ui.roundScore = Banner("", Theme.White),
                    ui.totalScore = Counter(Art.Emoji("trophy"), ""))),
            game.PausePanel = Popup("休息一下",
                Row(EffectsToggle("SoundVolume"), MusicToggle("MusicVolume")),
                Row(
                    // Both buttons discard the points of all rounds, so they ask for confirmation.
                    Button(Icons.Left, "换一个", Theme.Blue, game.LeaveRound).WithConfirmation(),
                    Button(Icons.Again, "重新开始", Theme.Purple, game.Play).WithConfirmation(),
                    Button(Icons.Play, "继续", click: game.Resume))),
            ui.gameOverScreen = TimeUpPopup("时间到了",
                ui.finalScore = NumberLabel(""),
                Row(Button(Icons.Left, "换一个", Theme.Blue, game.LeaveRound), Button(Icons.Again, "再玩一次", click: game.Play))));
    }
}
