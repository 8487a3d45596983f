namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Tubes with layers of coloured water stand on a table. The child pours until each colour has a tube of its own.</summary>
public sealed class LiquidSortScene : GameScene
{
    static readonly Scenery Kitchen = new(
        Color.Hex("#E2F3FF"),
        Color.Hex("#B4DBF7"),
        FarHillColor: Color.Clear,
        NearHillColor: Color.Clear,
        FloatingObjects.Bubbles,
        FloatingObjectSize: 110,
        Drift: new(4, 8));

    static readonly Template TubeTemplate = new("dspHolder", node =>
    {
        node.With(new BoxCollider2D { Size = new(2.6f, 5.2f), Offset = new(0, 2.3f), IsTrigger = true }).Add<dspHolder>();
        node.AddChild("Guide point").At(0, 1.5f); // The guide hand points here.
    });

    protected override Scenery Scenery => Kitchen;
    protected override SoundClip Music => Tunes.CalmSea;
    protected override string MuteSettingKey => "PuzzlesMuted";

    protected override void Build()
    {
        // The sections of the table overlap slightly, so that there are no gaps between them.
        RepeatingScenery(length: 4.48f, order: -1, (Look: Props.Table, Width: 4.5f, X: 0, Y: -5.85f));
        var game = Root.AddChild("Level").Add(new dspLevelManager { holderPrefab = TubeTemplate });
        game.shelf = game.Node.AddChild("Shelf").At(0, dspLevelManager.ShelfY - 0.25f);
        game.shelf.AddPicture(Props.Shelf, 12).Order = -1;
        game.packs = new LevelPacks(
            names: ["简单", "普通", "困难"],
            counts: [.. Enum.GetValues<GameMode>().Select(dspResourceManager.CountLevels)],
            game,
            look: pack => Picture(Props.Tubes(count: pack + 2), 110)); // Harder packs have more tubes in their picture.
        Pages(
        [
            Panel("倒水瓶",
                Drawing(new PourDemo(), 900, 440),
                Text("把颜色一样的水倒在一起！"),
                Row(MuteButton(), Button(Icons.Play, "开始", click: game.packs.Open))),
            Panel("倒水瓶", game.packs),
            .. game.packs.LevelPages,
            game.gamePanel = Layer(
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.tutorialText = Banner("先点一瓶，再点另一瓶").At(0, -470),
                game.undoButton = Button(Icons.Undo, "退一步", Theme.Amber, game.OnClickUndo).At(Anchor.BottomLeft),
                Row(
                    Button(Icons.Skip, "跳过", Theme.Grey, game.Skip).WithConfirmation(),
                    RestartButton(game.Play)).At(Anchor.BottomRight)),
            game.PausePanel = Popup("休息一下",
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Play, "继续", click: game.Resume))),
            game.levelCompletePanel = Popup("",
                game.praiseText = Title(""),
                game.completeText = Text(""),
                Picture(Art.Emoji("trophy"), 220),
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Again, "再玩一次", Theme.Blue, game.Play),
                    Button(Icons.Play, "下一关", Theme.Green, game.LoadNextLevel))),
            game.modeCompletePanel = Popup("Congratulations!",
                Text("You have successfully completed this Game Mode"),
                Button("Ok", click: game.packs.Open)),
        ]);
        game.tutorialText.FontSize = 64;
    }
}
