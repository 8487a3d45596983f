namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Coloured shapes that fill a grid of squares, triangles or hexagons without a gap.</summary>
public sealed class BlockPuzzleScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Even(Color.Hex("#CBE7F5"));
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var game = Add<PtGameManager>();
        game.packs = [.. PtPackInfo.All.Select((info, pack) =>
        {
            var levels = Levels(PtPackInfo.Levels, level => game.StartLevel(pack, level), info.packId);
            var button = Button(info.packName, Props.Colors[pack]).Sized(420, 220);
            return (button, Panel(info.packName, levels), levels);
        })];
        Pages(
        [
            game.mainScreen = Panel("拼拼图",
                Drawing(new FittingExample(), 900, 400),
                Text("把所有的图形放进格子里，一个空也不留！"),
                game.startButton = Button(Signs.Play, "开始")),
            game.bundleScreen = Panel("选一种图形",
                Grid(3, [.. new[] { 0, 2, 4, 1, 3, 5 }.Select(pack => game.packs[pack].Button)])),
            .. game.packs.Select(pack => pack.Page),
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
