namespace Whale.SportsBoard.ChineseChess;

public readonly record struct Piece(XqPieceType Type, XqPieceColor Color)
{
    const string RedNames = "帅仕相车马炮兵", BlackNames = "将士象车马炮卒";

    /// <summary>What is drawn on it, in the order of the types, for children who can't read.</summary>
    static readonly string[] Signs = ["queen-crown", "shield", "elephant", "cartwheel", "horse-head", "cannon", "broadsword"];

    public Art Sign => Art.Sign(Signs[(int)Type]);

    /// <summary>What is written on it.</summary>
    public string Name => $"{(Color == XqPieceColor.Red ? RedNames : BlackNames)[(int)Type]}";
}
