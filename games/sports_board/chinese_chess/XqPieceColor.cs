namespace Whale.SportsBoard.ChineseChess;

/// <summary>Whose piece it is: Red is the child and begins below, Black is the computer.</summary>
public enum XqPieceColor
{
    Red,
    Black,
}
