using Whale.Vision.Gratings;

namespace Whale.SportsBoard.FiveInARow;

/// <summary>The child and the computer place stones in turn. The first to have five in a row wins.</summary>
public sealed class FiveInARowScene : BoardGameScene
{
    /// <summary>Width of the board: 12 units between its outermost lines, and a margin.</summary>
    const float BoardWidth = 12.96f;

    /// <summary>The game's picture on the main screen.</summary>
    public static readonly Art Stones = Art.Painted(100, 100, canvas =>
    {
        Props.BlackStone.Paint(canvas, x: 34, y: 5, width: 62);
        Props.WhiteStone.Paint(canvas, x: 4, y: 35, width: 62);
    });

    protected override Scenery Scenery => Scenery.Beach;

    protected override void Build()
    {
        Backgrounds.AddChoiceOfGratings(); // adds a page on which the child first chooses the gratings behind the game
        Add<Camera>().HalfHeight = 6.5f;
        var game = Root.AddChild("Game").Add(new GoGameManager { board = AddBoard(), opponent = Add<GoAIManager>() });
        game.board.game = game;
        string[] texts = ["把五颗黑棋连成一条线！", "点击开始游戏"];
        MakePages(game, "五子棋", new RowDemo(), texts, Props.BlackStone, Props.WhiteStone);
    }

    GoBoard AddBoard()
    {
        var board = Board(new Grid(), new(BoardWidth));
        var mark = board.AddChild("Mark").AddPicture(Art.Icon("plain-circle"), 0.25f);
        mark.Order = 1;
        mark.Tint = Theme.Coral;
        return board.Add(new GoBoard
        {
            blackStone = StoneTemplate(Props.BlackStone),
            whiteStone = StoneTemplate(Props.WhiteStone),
            mark = mark.Node,
        });
    }

    static Template StoneTemplate(Art art) => new("Stone", node => node.AddPicture(art, 0.92f));
}
