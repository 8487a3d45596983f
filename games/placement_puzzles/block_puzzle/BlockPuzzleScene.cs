namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Coloured shapes that fill a grid of squares, triangles or hexagons without a gap.</summary>
public sealed class BlockPuzzleScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Even(Color.Hex("#CBE7F5"));
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var game = Add<PtGameManager>();
        game.packs = new("选一种图形", [.. PtPackInfo.All.Select(pack => pack.packName)], PtPackInfo.Levels, game.StartLevel);
        Pages(
        [
            game.mainScreen = Panel("拼拼图",
                Drawing(new FittingExample(), 900, 400),
                Text("把所有的图形放进格子里，一个空也不留！"),
                game.startButton = Button(Signs.Play, "开始")),
            .. game.packs.Pages,
            game.gameScreen = Layer(
                Drawing(game.gameArea = new PtGameArea { Placed = game.SetShapePlaced }, Screen.Size.X, Screen.Size.Y),
                game.headerText = Tag("", Theme.Purple).At(Place.TopLeft),
                Row(game.hintButton = Button(Art.Icon("light-bulb"), Theme.Amber), game.resetButton = RestartButton()).At(Place.BottomRight)),
            game.victoryPanel = Popup("拼好了！", Row(
                game.backToMenuButton = Button("别的图形", Theme.Blue),
                game.nextLevelButton = Button(Signs.Play, "下一关"))),
        ]);
    }
}
