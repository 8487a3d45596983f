namespace Whale.SportsBoard.ChineseChess;

/// <summary>Type and colour of a piece. An <see cref="XqPiece"/> shows the piece on the board.</summary>
public readonly record struct PieceKind(XqPieceType Type, XqPieceColor Color)
{
    // Indexed by XqPieceType.
    const string RedNames = "帅仕相车马炮兵";
    const string BlackNames = "将士象车马炮卒";

    /// <summary>Icons on the pieces, for children who can't read. Indexed by <see cref="XqPieceType"/>.</summary>
    static readonly string[] Icons = ["queen-crown", "shield", "elephant", "cartwheel", "horse-head", "cannon", "broadsword"];

    public Art Icon => Art.Icon(Icons[(int)Type]);

    /// <summary>The Chinese character on the piece.</summary>
    public string Name
    {
        get
        {
            var names = Color == XqPieceColor.Red ? RedNames : BlackNames;
            return $"{names[(int)Type]}";
        }
    }
}
