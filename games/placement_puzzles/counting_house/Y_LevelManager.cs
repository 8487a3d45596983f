namespace Whale.PlacementPuzzles.CountingHouse;

static class Y_LevelManager
{
    /// <summary>Maximum number of groups that enter the house in a level.</summary>
    const int MaxGroupsIn = 5;

    /// <summary>
    /// Maximum number of groups that leave the house in a level. It is lower than <see cref="MaxGroupsIn"/>, so that the house is seldom empty.
    /// </summary>
    const int MaxGroupsOut = 4;

    /// <summary>Returns how many groups of people go into the house in a level, and how many groups come out afterwards.</summary>
    public static (int In, int Out) GetCurrentLevelMoves(int level) => level switch
    {
        1 => (1, 0),
        2 => (1, 1),
        _ => (Math.Min(level - 1, MaxGroupsIn), Math.Min(level - 2, MaxGroupsOut)),
    };
}
