namespace Whale.SportsBoard.ChineseChess;

/// <summary>The board in the middle, the child on its left and the computer on its right.</summary>
public sealed class ChineseChessScene : GameScene
{
    const float PieceSize = 0.86f;

    /// <summary>From the middle of the board to the middle of what stands beside it.</summary>
    const float Aside = 850;

    static readonly Vector2 BoardSize = new(9.6f, 10.3f);

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Teahouse;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.4f;
        var screens = Add<XqUIManager>();
        Root.AddChild("Game").Add(new XqGameManager { board = Board(), opponent = Add<XqAIPlayer>(), screens = screens, autoRestartDelay = 4 });

        Pages(
            screens.startPanel = Panel("中国象棋",
                Drawing(new CaptureExample(), 900, 300),
                Text("点一下红棋，再点它要去的地方。抓住黑方的将！"),
                screens.startButton = Button(Signs.Play, "开始")),
            screens.gamePanel = Layer(
                screens.child = Card(Picture(Art.Icon("child"), 190), Row(Picture(Props.RedPiece, 64), Text("你"))).At(-Aside, 0),
                screens.computer = Card(Picture(Art.Icon("robot"), 190), Row(Picture(Props.BlackPiece, 64), screens.difficultyText = Text(""))).At(Aside, 0),
                screens.turnText = Tag("", Theme.Purple).At(Place.TopLeft),
                screens.restartButton = RestartButton().At(Place.BottomLeft),
                screens.checkWarningText = Banner("红方被将军!", Theme.Red),
                screens.winImage = Picture(Art.Icon("trophy"), 420)),
            screens.losePanel = Layer(
                Card(
                    screens.endText = Title(""),
                    Picture(Art.Icon("robot"), 200),
                    screens.losePlayAgainButton = Button(Signs.Again, "再玩一次")).At(Aside, 0)));
    }

    /// <summary>Comes into view with the first game.</summary>
    XqBoardManager Board()
    {
        var board = Root.AddChild("Board");
        board.Hide();
        board.Add(new Grid { Size = BoardSize });
        board.Add(new BoxCollider { Size = BoardSize, IsTrigger = true });
        Written(board, "楚河", -2, Grid.Ink, 0.62f);
        Written(board, "汉界", 2, Grid.Ink, 0.62f);
        var mark = Ring(board.AddChild("Mark"), Theme.Blue);
        return board.Add(new XqBoardManager
        {
            piece = new("Piece", MakePiece),
            freeGoal = new("Goal", node => Dot(node, 0.34f)),
            captureGoal = new("Capture", node => Ring(node, Theme.Green).Order = 4),
            mark = mark.Node,
        });
    }

    static void MakePiece(Node node)
    {
        var glow = node.AddChild("Glow").Sprite(Art.Sign("plain-circle"), PieceSize * 1.3f);
        (glow.Tint, glow.Order) = (Theme.Yellow, 1);
        var disc = node.AddChild("Disc").Sprite(Props.RedPiece, PieceSize);
        disc.Order = 2;
        var letter = Written(node, "", 0, Theme.White, 0.5f);
        letter.Order = 3;
        node.Add(new XqPiece { disc = disc, glow = glow, letter = letter });
    }

    static Label Written(Node holder, string text, float x, Color color, float size) => holder.AddChild("Text").At(x, 0).Add(new Label
    {
        Text = text,
        FontSize = size,
        Weight = Weight.Black,
        Tint = color,
    });

    static Picture Dot(Node node, float size)
    {
        var dot = node.Sprite(Art.Sign("plain-circle"), size);
        (dot.Tint, dot.Order) = (Theme.Green, 4);
        return dot;
    }

    static Picture Ring(Node node, Color color)
    {
        var ring = node.Sprite(Props.Ring, 1);
        ring.Tint = color;
        return ring;
    }
}
