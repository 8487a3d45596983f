namespace Whale.Tests.Puzzles;

/// <summary>Levels in the order in which a child meets them. Each is dealt from its number and a seed, and the game keeps the seeds.</summary>
/// <param name="Kept">The game's seeds.</param>
/// <param name="First">So many tries the first level should take,</param>
/// <param name="Last">and so many the last one.</param>
/// <param name="Deal">
/// Makes the level with a number from a seed. Its look is the same as that of others which a child takes for it, such as those with
/// other colours. The tries are mostly those of a <see cref="Muddler"/>.
/// </param>
sealed record LevelList(string Game, string Name, IReadOnlyList<int> Kept, double First, double Last, Func<int, int, (string Look, Func<double[]> Tries)> Deal)
{
    /// <summary>From one level to the next the tries grow by half at most.</summary>
    public const double Steepest = 1.5;

    /// <summary>So many levels are dealt for each number.</summary>
    const int Choice = 600;

    /// <summary>Worse than any jump.</summary>
    const double Wall = 100;

    sealed record Dealt(int Seed, string Look, double[] Tries);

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

    public IEnumerable<string> Looks => Kept.Select((seed, place) => Deal(place + 1, seed).Look);

    public double[][] Tries(IEnumerable<int> seeds) => [.. seeds.Select((seed, place) => (seed, place)).AsParallel().AsOrdered().Select(level => Deal(level.place + 1, level.seed).Tries())];

    /// <summary>Chooses seeds anew: no level looks like another one, and each is a little harder than the one before it, for every child.</summary>
    /// <param name="seen">The looks that levels of the game have already.</param>
    public int[] Choose(HashSet<string> seen)
    {
        var known = new Dictionary<string, double[]>();
        // The most even way to each level that was dealt for a number.
        List<(double Jumps, Dealt[] Levels)> ways = [(0, [new(0, "", [First, First])])];
        for (var no = 1; no <= Kept.Count; no++)
        {
            var dealt = Enumerable.Range(0, Choice).AsParallel().AsOrdered().Select(seed => (Seed: seed, Level: Deal(no, seed))).ToArray()
                .DistinctBy(one => one.Level.Look).Where(one => !seen.Contains(one.Level.Look))
                .AsParallel().AsOrdered().Select(one => new Dealt(one.Seed, one.Level.Look, known.GetValueOrDefault(one.Level.Look) ?? one.Level.Tries())).ToArray();
            foreach (var level in dealt) known[level.Look] = level.Tries;
            ways = [.. from level in dealt
                       let before = ways.FindAll(way => !Array.Exists(way.Levels, other => other.Look == level.Look))
                       where before.Count > 0
                       let way = before.MinBy(way => JumpsTo(way, level))
                       select (JumpsTo(way, level), (Dealt[])[.. way.Levels, level])];
        }
        var chosen = ways.MinBy(way => way.Jumps + Jump(way.Levels[^1].Tries, [Last, Last])).Levels[1..];
        seen.UnionWith(chosen.Select(level => level.Look));
        return Array.ConvertAll(chosen, level => level.Seed);

        double JumpsTo((double Jumps, Dealt[] Levels) way, Dealt level)
        {
            var before = way.Levels[^1].Tries;
            var isStep = way.Levels.Length == 1 || before.Zip(level.Tries).All(step => step.Second / step.First is >= 1 and <= Steepest);
            return way.Jumps + Jump(before, level.Tries) + (isStep ? 0 : Wall);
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
                    foreach (var temper in Enum.GetValues<Temper>())
                        Console.WriteLine($"    {when,-7} {string.Join(' ', tries.Select(level => FormattableString.Invariant($"{level[(int)temper]:0.0}")))} ({temper})");
                }
            }
        }
        return 0;
    }
}
