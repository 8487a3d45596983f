namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>
/// The child swaps animals to make lines of three. Clearing four or more together leaves a special tile, which clears many others.
/// </summary>
public sealed class xxlMatchScene : GameScene
{
    /// <summary>Distance from the middle of the board to the middle of the panels on its left and right.</summary>
    const float PanelDistance = 740;

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        var game = Add<xxlGameManager>();
        var manager = Add(new xxlGridManager { game = game });
        game.gridManager = manager;
        Pages(
            Panel("动物排排队",
                Drawing(new SwapDemo(), 900, 360),
                Text("换一换，让三个一样的排成一行！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                manager.grid = Board<xxlTile>(manager.gridWidth, manager.gridHeight, manager.tileSize),
                game.clock = RoundClock(warnsAt: 30).At(-PanelDistance, 260),
                game.goalPicture = Picture(Art.Emoji("trophy"), 260).At(-PanelDistance, 45),
                game.progressBar = Bar(width: 380).At(-PanelDistance, -145),
                game.scoreText = Counter(Art.Emoji("star"), "").At(-PanelDistance, -250),
                Card(
                    Recipe.Of(kind: 0, animalCount: 4, SpecialType.Row),
                    Recipe.Of(kind: 4, animalCount: 5, SpecialType.Bomb)).At(PanelDistance, -70)),
            game.winPanel = Popup("",
                game.winTitle = Title(""),
                game.winPicture = Picture(Art.Emoji("trophy"), 260),
                game.winText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }
}
