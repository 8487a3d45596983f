namespace Whale.LinePuzzles.PathConnect;

/// <summary>A puzzle with lamps on a square grid. The child connects them in pairs with cables, which have to cover all cells.</summary>
public sealed class PathConnectScene : GameScene
{
    public const string Name = "PathConnect";
    public const string EditorName = "PathConnectEditor";

    protected override Scenery Scenery => Town.Sky;
    protected override SoundClip Music => Tunes.Thinking;
    protected override string MuteSettingKey => "PuzzlesMuted";

    protected override void Build()
    {
        var game = Add<jgdLevelManager>();
        game.groups = new LevelPacks(
            names: [.. LevelGroup.All.Select(group => group.name)],
            counts: [.. LevelGroup.All.Select(group => group.CountLevels(World))],
            game);
        game.ownLevels = new(game, look: Art.Emoji("light-bulb"), Level.IsPlayable, draw: game.DrawNew);
        game.board = Layer().Add<jgdGameBoard>();
        Pages(
        [
            Panel("接彩灯",
                Drawing(new CableDemo(), 900, 400),
                Text("把颜色一样的灯连起来，每个格子都要走过！"),
                Row(
                    MuteButton(),
                    Button(Art.Emoji("crayon"), "我画的", Theme.Blue, () => game.ownLevels.Node.Open()),
                    Button(Icons.Play, "开始", click: game.groups.Open))),
            Panel("选一个地方", game.groups),
            .. game.groups.LevelPages,
            game.ownLevels.Node,
            game.gamePanel = Layer(
                game.board.Node,
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                Column(
                    game.editButton = Button(Art.Emoji("crayon"), Theme.Green, game.EditCurrent),
                    game.undoButton = Button(Icons.Undo, Theme.Amber, game.board.Undo),
                    RestartButton(game.Play)).At(Anchor.Right)),
            game.levelCompletePanel = Popup("全亮了！",
                game.completeText = Text(""),
                Row(
                    Button(Icons.Levels, "选关", Theme.Blue, game.LeaveRound),
                    Button(Art.Emoji("crayon"), Theme.White, game.EditCurrent).Named("Edit"),
                    game.nextLevelButton = Button(Icons.Play, "下一关", Theme.Green, game.LoadNextLevel))),
            game.PausePanel = Popup("Exit?",
                Text("Are you sure want to exit the game?"),
                Row(
                    Button(Icons.Play, "No", Theme.Green, game.Resume),
                    Button(Icons.Levels, "Yes", Theme.Blue, game.LeaveRound))),
            game.groupCompletePanel = Popup("Congratulations!",
                Text("You have successfully Completed this Game Mode"),
                Button("Ok", click: game.groups.Open)),
        ]);
        Add<Town>().GetLitFraction = () => game.board.LitFraction;
    }
}
