namespace Whale.Tests.Puzzles;

/// <summary>Levels in the order in which a child meets them. Each is dealt from its number and a seed, and the game keeps the seeds.</summary>
/// <param name="Kept">The game's seeds.</param>
/// <param name="First">So many tries the first level should take,</param>
/// <param name="Last">and so many the last one.</param>
/// <param name="Deal">
/// Makes the level with a number from a seed. Its look is the same as that of others which a child takes for it, such as those with
/// other colours. The tries are mostly those of a <see cref="TrialAndErrorPlayer"/>.
/// </param>
sealed record LevelList(string Game, string Name, IReadOnlyList<int> Kept, double First, double Last, Func<int, int, (string Look, Func<double[]> Tries)> Deal)
{
    /// <summary>From one level to the next the tries grow by half at most.</summary>
    public const double Steepest = 1.5;

    /// <summary>So many levels are dealt for each number.</summary>
    const int Choice = 600;

    /// <summary>Worse than any jump.</summary>
    const double Wall = 100;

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

    public IEnumerable<string> Looks => Kept.Select((seed, index) => Deal(index + 1, seed).Look);

    public double[][] Tries(IEnumerable<int> seeds) => [.. seeds.Select((seed, index) => (seed, index)).AsParallel().AsOrdered().Select(level => Deal(level.index + 1, level.seed).Tries())];

    /// <summary>Chooses seeds anew: no level looks like another one, and each is a little harder than the one before it, for every child.</summary>
    /// <param name="seen">The looks that levels of the game have already.</param>
    public int[] Choose(HashSet<string> seen)
    {
        var known = new Dictionary<string, double[]>();
        // The most even way to each level that was dealt for a number.
        List<(double Jumps, GeneratedLevel[] Levels)> paths = [(0, [new(0, "", [First, First])])];
        for (var no = 1; no <= Kept.Count; no++)
        {
            var dealt = Enumerable.Range(0, Choice).AsParallel().AsOrdered().Select(seed => (Seed: seed, Level: Deal(no, seed))).ToArray()
                .DistinctBy(item => item.Level.Look).Where(item => !seen.Contains(item.Level.Look))
                .AsParallel().AsOrdered().Select(item => new GeneratedLevel(item.Seed, item.Level.Look, known.GetValueOrDefault(item.Level.Look) ?? item.Level.Tries())).ToArray();
            foreach (var level in dealt) known[level.Look] = level.Tries;
            paths = [.. from level in dealt
                       let before = paths.FindAll(chain => !Array.Exists(chain.Levels, other => other.Look == level.Look))
                       where before.Count > 0
                       let way = before.MinBy(chain => JumpsTo(chain, level))
                       select (JumpsTo(way, level), (GeneratedLevel[])[.. way.Levels, level])];
        }
        var chosen = paths.MinBy(chain => chain.Jumps + Jump(chain.Levels[^1].Tries, [Last, Last])).Levels[1..];
        seen.UnionWith(chosen.Select(level => level.Look));
        return Array.ConvertAll(chosen, level => level.Seed);

        double JumpsTo((double Jumps, GeneratedLevel[] Levels) chain, GeneratedLevel level)
        {
            var before = chain.Levels[^1].Tries;
            var isStep = chain.Levels.Length == 1 || before.Zip(level.Tries).All(step => step.Second / step.First is >= 1 and <= Steepest);
            return chain.Jumps + Jump(before, level.Tries) + (isStep ? 0 : Wall);
        }
    }

    static double Jump(double[] from, double[] to) => from.Zip(to).Sum(step => Math.Pow(Math.Log(step.Second / step.First), 2));

    /// <summary>Prints how the tries grow in the levels of all games, or of one and how they would if they were chosen anew.</summary>
    public static int Print(string[] games)
    {
        foreach (var game in All.GroupBy(list => list.Game).Where(game => games is [] || games.Contains(game.Key)))
        {
            var seen = new HashSet<string>();
            foreach (var list in game)
            {
                Console.WriteLine($"{list.Game} {list.Name}");
                Tell("now", list.Kept);
                if (games is []) continue;
                var chosen = list.Choose(seen);
                Tell("better", chosen);
                Console.WriteLine($"    from    {string.Join(", ", chosen)}");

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
