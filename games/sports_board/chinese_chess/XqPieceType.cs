namespace Whale.SportsBoard.ChineseChess;

public enum XqPieceType
{
    General,
    Advisor,
    Elephant,
    Chariot,
    Horse,
    Cannon,
    Soldier,
}
