namespace Whale.PlacementPuzzles.CountingHouse;

static class Y_LevelManager
{
    /// <summary>
    /// Largest number of groups that enter the house, and of groups that leave. Without this difference, the house would often be empty.
    /// </summary>
    const int MaxIn = 5, MaxOut = 4;

    /// <summary>Returns how many groups of figures go into the house in a level, and how many groups come out afterwards.</summary>
    public static (int In, int Out) GetCurrentLevelMoves(int level) => level switch
    {
        1 => (1, 0),
        2 => (1, 1),
        _ => (Math.Min(level - 1, MaxIn), Math.Min(level - 2, MaxOut)),
    };
}
