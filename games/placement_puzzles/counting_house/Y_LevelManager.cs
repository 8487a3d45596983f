namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Determines how many groups of people go into the house in each level, and how many come out.</summary>
public sealed class Y_LevelManager
{
    /// <summary>Minimum number of groups that go in.</summary>
    public int initialMoveInCount = 1;

    /// <summary>Minimum number of groups that come out.</summary>
    public int initialMoveOutCount = 0;

    /// <summary>Maximum number of groups that go in.</summary>
    public int maxMoveInCount = 5;

    /// <summary>Maximum number of groups that come out.</summary>
    public int maxMoveOutCount = 5;

    /// <summary>
    /// Returns how many groups of people go into the house in a level, and how many groups come out afterwards. The "moves" are those of
    /// the groups, not of the child.
    /// </summary>
    public (int In, int Out) GetCurrentLevelMoves(int level)
    {
        var groupsIn = Math.Clamp(level - 1, initialMoveInCount, maxMoveInCount);
        // The first level introduces going in, and the second one coming out. From then on, fewer groups come out than go in, so that the
        // house is seldom empty.
        var groupsOut = level <= 2 ? level - 1 : groupsIn - 1;
        return (groupsIn, Math.Clamp(groupsOut, initialMoveOutCount, maxMoveOutCount));
    }
}
