namespace Whale.LinePuzzles.OneStroke;

/// <summary>An animal wants to step on every stone of a garden once. The child leads it over all of them in one stroke.</summary>
public sealed class OneStrokeScene : GameScene
{
    static readonly Template Block = new("ybhcOneLineBlock", node =>
    {
        var fill = node.AddChild("Fill").AddPicture(Props.Stone, 0.94f);
        fill.Node.LocalScale = new(0); // invisible until the path fills the cell
        var wall = node.AddChild("Wall").AddPicture(Art.Emoji("deciduous-tree"), 0.9f);
        node.Add(new ybhcOneLineBlock { fillObj = fill, wallRender = wall });
    });

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Puzzling;
    protected override string MuteSettingKey => "Muted"; // the settings key of the mute button

    protected override void Build()
    {
        var game = Add<ybhcGameManager>();
        var colors = Add<ybhcGameColorManager>();
        game.gameplay = Root.AddChild("Gameplay").At(0, -0.62f).Add(new ybhcOneLineGameplayControl { blockPrefap = Block, colors = colors });
        game.packs = new(ybhcGameManager.PackNames, ybhcGameManager.LevelCounts, game, isUnlocked: _ => true, progressFormat: "{2}%");

        game.ownLevels = new(game, look: Props.Animals[0], Level.IsPlayable, draw: () => game.editorPanel.Open());
        var editor = new LevelEditor { gameplay = game.gameplay, ownLevels = game.ownLevels };

        // On this page the child can look at the finished board without the popup.
        var finishedBoard = Layer().Named("Finished board");
        var backToPopup = Button(Art.Emoji("trophy"), Theme.White, () => finishedBoard.Close()).Named("Back to popup");
        finishedBoard.AddElement(backToPopup).At(Anchor.BottomRight);

        Pages(
        [
            Panel("一笔画",
                Drawing(new StrokeDemo(), 760, 400),
                Text("一笔走完所有的格子，每格只走一次！"),
                Row(game.iProgress = Bar(width: 560), game.tLevelPassed = Text("")),
                Row(
                    MuteButton(),
                    Button(Art.Emoji("crayon"), "我画的", Theme.Blue, () => game.ownLevels.Node.Open()),
                    Button(Icons.Play, "开始", click: game.packs.Open))),
            Panel("一笔画", game.packs),
            .. game.packs.LevelPages,
            game.ownLevels.Node,
            game.editorPanel = Layer(
                Badge("带小动物走一条路，就是新的一关", Theme.Purple).At(0, 470),
                Column(
                    RestartButton(editor.StartAgain),
                    editor.saveButton = Button(Icons.Check, Theme.Green).Named("Save")).At(Anchor.BottomRight)).With(editor),
            game.gamePanel = Layer(
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                Column(
                    Button(Art.Emoji("light-bulb"), Theme.Amber, game.ShowHintPopup).Named("Hint"),
                    Button(Art.Emoji("artist-palette"), Theme.White, colors.ChangeColor),
                    game.gameplay.restartButton = RestartButton(game.Play)).At(Anchor.BottomRight)),
            game.popupHint = Popup("要看看怎么走吗？",
                Row(Picture(Art.Emoji("light-bulb"), 120), game.hintText = NumberLabel("")),
                Row(
                    Button(Art.Emoji("thinking-face"), "自己想", Theme.Blue, () => game.popupHint.Close()),
                    game.useHintButton = Button(Art.Emoji("light-bulb"), "看提示", Theme.Amber, game.UseHint))),
            game.popupWin = Popup("走完了！",
                Row(
                    Picture(Art.Emoji("trophy"), 220),
                    Button(Art.Emoji("eyes"), Theme.White, () => finishedBoard.Open()).Named("Look at board")),
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Icons.Again, "再玩一次", Theme.Blue, game.Play),
                    game.nextLevelButton = game.packs.NextButton())),
            finishedBoard,
        ]);
    }
}
