namespace Whale.LinePuzzles.PathConnect;

/// <summary>Lamps on a square, which cables join in pairs until no cell is free.</summary>
public sealed class PathConnectScene : GameScene
{
    public const string Name = "PathConnect", EditorName = "PathConnectEditor";

    protected override Scenery Scenery { get; } = Scenery.Space with { Far = Color.Hex("#2A2358"), Near = Color.Hex("#372D70") };
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var game = Add<jgdLevelManager>();
        game.groups = new("选一个地方", [.. LevelGroup.All.Select(group => group.name)], LevelGroup.Levels, game.LoadGame);
        Pages(
        [
            game.menuPanel = Panel("接彩灯",
                Drawing(new CableExample(), 900, 400),
                Text("把颜色一样的灯连起来，每个格子都要走过！"),
                Row(
                    Button("画一关", Theme.Purple, () => World.Load(EditorName)),
                    game.ownLevelsButton = Button("我画的", Theme.Blue),
                    game.playButton = Button(Signs.Play, "开始"))),
            .. game.groups.Pages,
            game.gamePlayPanel = Layer(
                (game.board = Layer().Add<jgdGameBoard>()).Node.At(0, 0),
                game.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                Column(game.undoButton = Button(Signs.Undo, Theme.Amber), game.restartButton = RestartButton()).At(Place.Right)),
            game.levelCompletePanel = Popup("全亮了！",
                game.completeText = Text(""),
                Row(game.mainMenuButton = Button("选关", Theme.Blue), game.nextLevelButton = Button(Signs.Play, "下一关"))),
        ]);
    }
}
