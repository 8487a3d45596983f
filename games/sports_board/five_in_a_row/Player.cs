namespace Whale.SportsBoard.FiveInARow;

/// <summary>The owner of a stone. The child has the black stones, and the computer the white ones.</summary>
public enum Player
{
    White = -1,
    None,
    Black,
}
