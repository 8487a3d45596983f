namespace Whale.PlacementPuzzles.CountingHouse;

static class Y_LevelManager
{
    const int MostGroups = 5;

    /// <summary>How many groups walk into the house in a level, and then out of it.</summary>
    public static (int In, int Out) GetCurrentLevelMoves(int level) => level switch
    {
        1 => (1, 0),
        2 => (1, 1),
        _ => (Math.Min(level - 1, MostGroups), Math.Min(level - 2, MostGroups)),
    };
}
