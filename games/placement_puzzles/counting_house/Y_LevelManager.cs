namespace Whale.PlacementPuzzles.CountingHouse;

static class Y_LevelManager
{
    /// <summary>Maximum number of groups that enter the house in a level.</summary>
    const int MaxGroupsIn = 5;

    /// <summary>
    /// Returns how many groups of people go into the house in a level, and how many groups come out afterwards. The "moves" are those of
    /// the groups, not of the child.
    /// </summary>
    public static (int In, int Out) GetCurrentLevelMoves(int level)
    {
        // The first two levels introduce going in and coming out.
        if (level == 1) return (1, 0);
        if (level == 2) return (1, 1);

        // From now on, fewer groups come out than go in, so that the house is seldom empty.
        var groupsIn = Math.Min(level - 1, MaxGroupsIn);
        return (groupsIn, groupsIn - 1);
    }
}
