namespace Whale.SportsBoard.ChineseChess;

/// <summary>The side of a piece. Red is the child and starts at the bottom, and Black is the computer.</summary>
public enum XqPieceColor
{
    Red,
    Black,
}
