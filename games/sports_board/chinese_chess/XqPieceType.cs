namespace Whale.SportsBoard.ChineseChess;

/// <summary>The types of pieces. Those before <see cref="Chariot"/> can't cross the river.</summary>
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
