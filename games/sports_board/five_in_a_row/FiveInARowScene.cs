using Whale.Vision.Gratings;

namespace Whale.SportsBoard.FiveInARow;

/// <summary>A board of thirteen lines each way, the child on its left and the computer on its right.</summary>
public sealed class FiveInARowScene : GameScene
{
    const float BoardSize = 13.2f;

    /// <summary>From the middle of the board to the middle of what stands beside it.</summary>
    const float Aside = 850;

    protected override Scenery Scenery => Scenery.Beach;
    protected override SoundClip Music => Tunes.Teahouse;

    protected override void Build()
    {
        Backgrounds.ChoiceOfGratings();
        Add<Camera>().HalfHeight = 7;
        var screens = Add<GoUIManager>();
        Root.AddChild("Game").Add(new GoGameManager { board = Board(), opponent = Add<GoAIManager>(), screens = screens, victoryDelay = 3 });

        screens.startPanel = Panel("五子棋",
            Drawing(new RowExample(), 900, 400),
            Text("把五颗黑棋连成一条线！"),
            screens.startButton = Button(Signs.Play, "开始"));
        screens.gamePanel = Layer(
            screens.child = Seat("child", Props.BlackStone, "你").At(-Aside, 0),
            screens.computer = Seat("robot", Props.WhiteStone, "电脑").At(Aside, 0),
            screens.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
            screens.restartButton = RestartButton().At(Place.BottomLeft),
            screens.winImage = Picture(Art.Icon("trophy"), 420));
        screens.losePanel = Layer(
            Card(
                screens.gameStateText = Title(""),
                Picture(Art.Icon("robot"), 200),
                screens.loseRestartButton = Button(Signs.Again, "再玩一次")).At(Aside, 0));
    }

    static Node Seat(string face, Art stone, string name) =>
        Card(Picture(Art.Icon(face), 190), Row(Picture(stone, 64), Text(name)));

    /// <summary>Comes into view with the first game.</summary>
    GoBoard Board()
    {
        var board = Root.AddChild("Board");
        board.Hide();
        board.Add(new Grid { Size = new(BoardSize) });
        board.Add(new BoxCollider { Size = new(BoardSize), IsTrigger = true });
        var mark = board.AddChild("Mark").Sprite(Art.Sign("plain-circle"), 0.25f);
        (mark.Order, mark.Tint) = (1, Theme.Coral);
        return board.Add(new GoBoard { blackStone = Stone(Props.BlackStone), whiteStone = Stone(Props.WhiteStone), mark = mark.Node });
    }

    static Template Stone(Art look) => new("Stone", node => node.Sprite(look, 0.92f));
}
