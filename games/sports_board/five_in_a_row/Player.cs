namespace Whale.SportsBoard.FiveInARow;

/// <summary>Whose stone lies on a crossing: the child has the black ones, the computer the white ones.</summary>
public enum Player
{
    White = -1,
    None,
    Black,
}
