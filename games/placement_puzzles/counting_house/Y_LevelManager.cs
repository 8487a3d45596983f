namespace Whale.PlacementPuzzles.CountingHouse;

static class Y_LevelManager
{
    /// <summary>More go in than come out, so that the house is seldom empty at the end.</summary>
    const int MostIn = 5, MostOut = 4;

    /// <summary>How many groups walk into the house in a level, and then out of it.</summary>
    public static (int In, int Out) GetCurrentLevelMoves(int level) => level switch
    {
        1 => (1, 0),
        2 => (1, 1),
        _ => (Math.Min(level - 1, MostIn), Math.Min(level - 2, MostOut)),
    };
}
