namespace Whale.SportsBoard.ChineseChess;

/// <summary>The side of a piece. Red starts at the bottom of the board, and moves first.</summary>
public enum XqPieceColor
{
    Red,
    Black,
}
