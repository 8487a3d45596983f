using Whale.Vision.Gratings;

namespace Whale.SportsBoard.ChineseChess;

/// <summary>Chinese chess against the computer. Icons on the pieces help children who can't read.</summary>
public sealed class ChineseChessScene : BoardGameScene
{
    const float PieceSize = 0.96f;

    /// <summary>The game's picture on the main screen: a piece as on the board.</summary>
    public static readonly Art General = Art.Painted(100, 100, canvas =>
    {
        var general = new PieceKind(XqPieceType.General, XqPieceColor.Red);
        Props.DiscOf(general).Paint(canvas, x: 5, y: 5, width: 90);
        general.Icon.Paint(canvas, x: 26, y: 13, width: 48);
        Art.DrawText(canvas, general.Name, x: 50, y: 82, size: 27, Weight.Black, Color.White);
    });

    /// <summary>Colour of the computer's pieces. The child plays the other side.</summary>
    public XqPieceColor AIColor { get; init; } = XqPieceColor.Black;

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.4f;
        Backgrounds.AddChoiceOfStripes(); // adds a page on which the child first chooses the stripes behind the game
        var game = Root.AddChild("Game").Add(new XqGameManager
        {
            board = AddBoard(),
            opponent = Add(new XqAIPlayer { AIColor = AIColor }),
        });
        game.board.game = game;
        AddPages(game);
    }

    void AddPages(XqGameManager game)
    {
        var childsColor = game.ChildsColor;
        var (childsSide, computersSide) = childsColor == XqPieceColor.Red ? ("红", "黑") : ("黑", "红");
        var computersGeneral = new PieceKind(XqPieceType.General, AIColor);
        string[] texts = [$"点一下{childsSide}棋，再点它要去的地方。让{computersSide}棋的{computersGeneral.Name}没路可走！"];
        var childsPiece = Props.DiscOf(new(XqPieceType.Soldier, childsColor));
        var computersPiece = Props.DiscOf(new(XqPieceType.Soldier, AIColor));
        MakePages(game, "中国象棋", new CaptureDemo(childsColor), texts, childsPiece, computersPiece);
        game.checkWarningText = game.gamePanel.AddElement(Banner($"{childsSide}方被将军!", Theme.Red));
    }

    XqBoardManager AddBoard()
    {
        var board = Board(new Grid(), new(9.6f, 10.3f));
        // The names of the river's two halves.
        AddText(board, "楚河", new(-2, 0), Grid.LineColor, 0.62f);
        AddText(board, "汉界", new(2, 0), Grid.LineColor, 0.62f);
        var mark = AddRing(board.AddChild("Mark"), Theme.Blue);
        return board.Add(new XqBoardManager
        {
            pieceTemplate = new("Piece", BuildPiece),
            freeGoalTemplate = new("Goal", AddGreenDot),
            captureGoalTemplate = new("Capture", AddGreenRing),
            mark = mark.Node,
        });
    }

    /// <summary>Builds a piece with placeholders. <see cref="XqPiece.Initialize"/> replaces its pictures and its letter.</summary>
    static void BuildPiece(Node node)
    {
        var glow = node.AddChild("Glow").AddPicture(Art.Icon("plain-circle"), PieceSize * 1.3f);
        glow.Tint = Theme.Yellow;
        glow.Order = 1;
        var disc = node.AddChild("Disc").AddPicture(Props.RedPiece, PieceSize);
        disc.Order = 2;
        var placeholderIcon = new PieceKind().Icon;
        var icon = node.AddChild("Icon").At(0, 0.14f).AddPicture(placeholderIcon, 0.52f);
        var letter = AddText(node, "", new(0, -0.28f), Theme.White, 0.28f);
        icon.Order = 3;
        letter.Order = 3;
        node.Add(new XqPiece { disc = disc, icon = icon, glow = glow, letter = letter });
    }

    static Label AddText(Node parent, string text, Vector2 position, Color color, float size)
    {
        var node = parent.AddChild("Text").At(position.X, position.Y);
        return node.Add(new Label { Text = text, FontSize = size, Weight = Weight.Black, Tint = color });
    }

    static void AddGreenDot(Node node)
    {
        var dot = node.AddPicture(Art.Icon("plain-circle"), 0.6f);
        dot.Tint = Theme.Green;
        dot.Order = 1;
    }

    static void AddGreenRing(Node node)
    {
        var ring = AddRing(node, Theme.Green);
        ring.Order = 4; // in front of the piece that can be captured
    }

    static Picture AddRing(Node node, Color color)
    {
        var ring = node.AddPicture(Props.Ring, 1);
        ring.Tint = color;
        return ring;
    }
}
