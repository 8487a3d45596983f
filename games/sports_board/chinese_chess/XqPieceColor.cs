namespace Whale.SportsBoard.ChineseChess;

/// <summary>The side of a piece. The child plays Red and starts at the bottom of the board. The computer plays Black.</summary>
public enum XqPieceColor
{
    Red,
    Black,
}
