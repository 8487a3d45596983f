namespace Whale.SportsBoard.ChineseChess;

public readonly record struct Piece(XqPieceType Type, XqPieceColor Color)
{
    const string RedNames = "帅仕相车马炮兵", BlackNames = "将士象车马炮卒";

    /// <summary>What is written on it.</summary>
    public string Name => $"{(Color == XqPieceColor.Red ? RedNames : BlackNames)[(int)Type]}";
}
