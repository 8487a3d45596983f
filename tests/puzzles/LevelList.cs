namespace Whale.Tests.Puzzles;

/// <summary>Levels of a game. Each one is generated from its level number and a stored seed.</summary>
/// <param name="Kept">Seeds that the game uses.</param>
/// <param name="First">Number of tries that the first level should take.</param>
/// <param name="Last">Number of tries that the last level should take.</param>
/// <param name="Generate">Returns a level's look and difficulty, from the level's number and a seed.</param>
sealed record LevelList(string Game, string Name, IReadOnlyList<int> Kept, double First, double Last, Func<int, int, (string Look, Func<double[]> Tries)> Generate)
{
    /// <summary>Largest factor by which the number of tries may grow from one level to the next.</summary>
    public const double Steepest = 1.5;

    /// <summary>Number of candidates that are generated for each level.</summary>
    const int Choice = 600;

    /// <summary>Penalty for a level that is either easier or much harder than the previous one. Such levels are a last resort.</summary>
    const double UnevenPenalty = 100;

    sealed record GeneratedLevel(int Seed, string Look, double[] Tries);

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

    public IEnumerable<string> Looks => Kept.Select((seed, index) => Generate(index + 1, seed).Look);

    public double[][] Tries(IEnumerable<int> seeds) => [.. seeds.Select((seed, index) => (seed, index)).AsParallel().AsOrdered().Select(level => Generate(level.index + 1, level.seed).Tries())];

    /// <summary>Chooses seeds for levels that get slightly harder from one to the next.</summary>
    /// <param name="seen">Keys of existing levels, which are not chosen again. The keys of the new levels are added.</param>
    public int[] Choose(HashSet<string> seen)
    {
        var known = new Dictionary<string, double[]>();
        // Sequences of levels with the smallest jumps in difficulty. Each sequence ends with a different level.
        List<(double Jumps, GeneratedLevel[] Levels)> paths = [(0, [new(0, "", [First, First])])];
        for (var no = 1; no <= Kept.Count; no++)
        {
            var candidates = Enumerable.Range(0, Choice).AsParallel().AsOrdered().Select(seed => (Seed: seed, Level: Generate(no, seed))).ToArray()
                .DistinctBy(item => item.Level.Look).Where(item => !seen.Contains(item.Level.Look))
                .AsParallel().AsOrdered().Select(item => new GeneratedLevel(item.Seed, item.Level.Look, known.GetValueOrDefault(item.Level.Look) ?? item.Level.Tries())).ToArray();
            foreach (var level in candidates) known[level.Look] = level.Tries;
            paths = [.. from level in candidates
                       let before = paths.FindAll(chain => !Array.Exists(chain.Levels, other => other.Look == level.Look))
                       where before.Count > 0
                       let start = before.MinBy(chain => JumpsTo(chain, level))
                       select (JumpsTo(start, level), (GeneratedLevel[])[.. start.Levels, level])];
        }
        var chosen = paths.MinBy(chain => chain.Jumps + Jump(chain.Levels[^1].Tries, [Last, Last])).Levels[1..];
        seen.UnionWith(chosen.Select(level => level.Look));
        return Array.ConvertAll(chosen, level => level.Seed);

        double JumpsTo((double Jumps, GeneratedLevel[] Levels) chain, GeneratedLevel level)
        {
            var before = chain.Levels[^1].Tries;
            var isStep = chain.Levels.Length == 1 || before.Zip(level.Tries).All(step => step.Second / step.First is >= 1 and <= Steepest);
            return chain.Jumps + Jump(before, level.Tries) + (isStep ? 0 : UnevenPenalty);
        }
    }

    static double Jump(double[] from, double[] to) => from.Zip(to).Sum(step => Math.Pow(Math.Log(step.Second / step.First), 2));

    /// <summary>Prints how many tries each level takes. Can also suggest random seeds that generate better levels.</summary>
    /// <param name="games">Games for which to suggest seeds. If this is empty, the current levels of all games are printed.</param>
    public static int Print(string[] games)
    {
        foreach (var game in All.GroupBy(list => list.Game).Where(game => games is [] || games.Contains(game.Key)))
        {
            var seen = new HashSet<string>();
            foreach (var list in game)
            {
                Console.WriteLine($"{list.Game} {list.Name}: number of tries for each level");
                Tell("now", list.Kept);
                if (games is []) continue;
                var chosen = list.Choose(seen);
                Tell("better", chosen);
                Console.WriteLine($"    seeds   {string.Join(", ", chosen)}");

                void Tell(string when, IReadOnlyList<int> seeds)
                {
                    var tries = list.Tries(seeds);
                    foreach (var style in Enum.GetValues<PlayStyle>())
                        Console.WriteLine($"    {when,-7} {string.Join(' ', tries.Select(level => FormattableString.Invariant($"{level[(int)style]:0.0}")))} ({style})");
                }
            }
        }
        return 0;
    }
}
