namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// A puzzle with drops of paint on a small board. Three of one colour in a line disappear, and two colours mix to make a third. In later
/// levels, several drops come together as a piece that the child can turn.
/// </summary>
public sealed class BlockAttachScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var game = Add<Overall>();
        game.camera = Add<Camera>();
        game.board = Root.AddChild("Board").Add<Board>();
        // The first one shows all paint on the board, and the second one the piece that follows the finger.
        game.main_piece_render = Root.AddChild("Paint").Add(new PieceRender { Order = 1 });
        game.mouse_piece = Root.AddChild("Carried piece").Add(new PieceRender { Order = 2 });
        game.mouse_piece.Node.UniformScale = 0.85f;
        var help = Drawing(new Help(), 900, 340);
        Pages(
            Panel("颜色拼拼乐",
                Drawing(new PaintDemo(), 900, 400),
                Text("三个一样的颜色连成一条线，就能得分！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(-735, 280),
                Drawing(game.chart = new MixingChart(), 330, 510).At(-735, -45),
                Drawing(game.cur_piece_render = new PieceBox(), 300, 300).At(740, 160),
                game.bar = Bar(Theme.Green, 300).At(740, -40).Named("Time left"),
                Button(Icons.Again, Theme.Amber, game.TurnPiece).At(740, -180).Named("Turn"),
                Button(Art.Emoji("open-book"), Theme.White, help.OnClk_Open_Close).At(740, -360).Named("Help")),
            help.panel = Popup("怎么玩",
                help,
                help.text = Text(""),
                Row(
                    Button(Icons.Right, Theme.Blue, help.OnClk_Switch).Named("Next page"),
                    Button(Icons.Play, "继续", click: help.OnClk_Open_Close))).With(new PausesGame()),
            game.cg_gameover = Popup("没有空位啦！",
                Row(Picture(Art.Emoji("star"), 110), game.resultText = NumberLabel("")),
                Button(Icons.Again, "再玩一次", click: game.Play)));
        game.cur_piece_render.Node.Get<Box>()!.BlocksPointer = true; // A tap on the box doesn't drop the piece.
    }
}
