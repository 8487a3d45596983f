using Whale.Vision.Gratings;

namespace Whale.SportsBoard.FiveInARow;

public sealed class FiveInARowScene : BoardGameScene
{
    protected override Scenery Scenery => Scenery.Beach;

    protected override void Build()
    {
        Backgrounds.ChoiceOfGratings();
        Add<Camera>().HalfHeight = 6.5f;
        var game = Root.AddChild("Game").Add(new GoGameManager { board = Board(), opponent = Add<GoAIManager>() });
        game.board.game = game;
        MakePages(game, "五子棋", new RowDemo(), ["把五颗黑棋连成一条线！", "点击开始游戏"], Props.BlackStone, Props.WhiteStone);
    }

    GoBoard Board()
    {
        var board = Board(new Grid(), new(12.96f));
        var mark = board.AddChild("Mark").AddPicture(Art.Icon("plain-circle"), 0.25f);
        (mark.Order, mark.Tint) = (1, Theme.Coral);
        return board.Add(new GoBoard { blackStone = Stone(Props.BlackStone), whiteStone = Stone(Props.WhiteStone), mark = mark.Node });
    }

    static Template Stone(Art look) => new("Stone", node => node.AddPicture(look, 0.92f));
}
