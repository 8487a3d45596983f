using Whale.Tests.LevelMakers;

namespace Whale.Tests.Puzzles;

/// <summary>A list of levels in the files of a game.</summary>
/// <param name="Count">Number of levels.</param>
/// <param name="PathOf">Returns the path of the file with this level, beginning with the folder of the game.</param>
/// <param name="Load">Reads the level with this number.</param>
/// <param name="Make">Makes a new level from its number and a random seed. Only used by <see cref="LevelMaker"/>.</param>
/// <param name="TargetTries">Number of tries that the first and the last level should take. Only used by <see cref="LevelMaker"/>.</param>
sealed record LevelList(
    string Game,
    int Count,
    Func<int, string> PathOf,
    Func<int, PuzzleLevel> Load,
    Func<int, int, PuzzleLevel> Make,
    (double InFirstLevel, double InLastLevel) TargetTries)
{
    /// <summary>Distinguishes the list from others of the same game, such as "简单" (easy). Empty if it is the only one.</summary>
    public string Name { get; init; } = "";

    /// <summary>Returns the content of a file from the texts of its levels.</summary>
    public Func<IEnumerable<string>, string> Join { get; init; } = string.Concat;

    /// <summary>Largest factor by which the number of tries may grow from one level to the next.</summary>
    public const double MaxGrowth = 1.5;

    public static readonly LevelList[] All =
    [
        .. BlockPuzzleLevels.Lists,
        .. CubeChainLevels.Lists,
        .. GravityTilesLevels.Lists,
        .. LiquidSortLevels.Lists,
        .. OneStrokeLevels.Lists,
        .. PathConnectLevels.Lists,
        .. TripleTilesLevels.Lists,
    ];

    /// <summary>Names of the games that have lists of levels.</summary>
    public static IEnumerable<string> Games => All.Select(list => list.Game).Distinct();

    /// <summary>
    /// Returns how many tries a player needs on average to win each level. Each level has one number for each <see cref="PlayStyle"/>.
    /// </summary>
    public double[][] MeasureTriesToWin()
    {
        var numbers = Enumerable.Range(1, Count).AsParallel().AsOrdered();
        return [.. numbers.Select(number => Load(number).MeasureTries())];
    }

    /// <summary>Prints how many tries each level takes.</summary>
    /// <param name="games">If this is empty, the levels of all games are printed.</param>
    public static void Print(string[] games)
    {
        foreach (var list in All)
        {
            if (games is [] || games.Contains(list.Game)) list.PrintTries();
        }
    }

    void PrintTries()
    {
        var tries = MeasureTriesToWin();
        Console.WriteLine($"{Game} {Name}: number of tries for each level");
        foreach (var style in Enum.GetValues<PlayStyle>())
        {
            var numbers = tries.Select(level => FormattableString.Invariant($"{level[(int)style]:0.0}"));
            Console.WriteLine($"    {string.Join(' ', numbers)} ({style})");
        }
    }
}
