namespace Whale.Tests.Puzzles;

/// <summary>Levels in the order in which a child meets them. Each is dealt from its number and a seed, and the game keeps the seeds.</summary>
/// <param name="Kept">The game's seeds.</param>
/// <param name="First">So many tries the first level should take,</param>
/// <param name="Last">and so many the last one.</param>
/// <param name="Deal">
/// Makes the level with a number from a seed. Its look is the same as that of others which a child takes for it, such as those with
/// other colours. The tries are mostly those of a <see cref="Muddler"/>.
/// </param>
sealed record LevelList(string Game, string Name, IReadOnlyList<int> Kept, double First, double Last, Func<int, int, (string Look, Func<double> Tries)> Deal)
{
    /// <summary>From one level to the next the tries grow by half at most.</summary>
    public const double Steepest = 1.5;

    /// <summary>So many levels are dealt at a time, and so often, until one of them is as hard as it should be.</summary>
    const int Choice = 16, Deals = 12;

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

    public double[] Tries(IEnumerable<int> seeds) => [.. seeds.Select((seed, place) => (seed, place)).AsParallel().AsOrdered().Select(level => Deal(level.place + 1, level.seed).Tries())];

    /// <summary>Chooses seeds anew: no level looks like another one, and each is a little harder than the one before it.</summary>
    /// <param name="seen">The looks that levels of the game have already.</param>
    public IEnumerable<int> Choose(HashSet<string> seen)
    {
        var last = First;
        for (var no = 1; no <= Kept.Count; no++)
        {
            var wanted = Math.Max(last, First * Math.Pow(Last / First, (no - 1) / (Kept.Count - 1d)));
            var dealt = new List<(int Seed, string Look, double Tries)>();
            for (var deal = 0; deal < Deals && !dealt.Exists(level => Fits(level) && level.Tries < wanted * 1.1); deal++)
                dealt.AddRange(Enumerable.Range(deal * Choice, Choice).AsParallel().AsOrdered().Select(seed => (Seed: seed, Level: Deal(no, seed)))
                    .Where(one => !seen.Contains(one.Level.Look)).Select(one => (one.Seed, one.Level.Look, one.Level.Tries())));
            var next = dealt.OrderByDescending(Fits).ThenBy(level => Math.Abs(Math.Log(level.Tries / wanted))).First();
            seen.Add(next.Look);
            last = next.Tries;
            yield return next.Seed;

            bool Fits((int Seed, string Look, double Tries) level) => level.Tries >= last && level.Tries <= last * Steepest;
        }
    }

    /// <summary>Prints how the tries grow in the levels of all games, or of one and how they would if they were chosen anew.</summary>
    public static int Print(string[] games)
    {
        foreach (var game in All.GroupBy(list => list.Game).Where(game => games is [] || games.Contains(game.Key)))
        {
            var seen = new HashSet<string>();
            foreach (var list in game)
            {
                Console.WriteLine($"{list.Game} {list.Name}\n    now    {Text(list.Tries(list.Kept))}");
                if (games is []) continue;
                var chosen = list.Choose(seen).ToArray();
                Console.WriteLine($"    better {Text(list.Tries(chosen))}\n    from   {string.Join(", ", chosen)}");
            }
        }
        return 0;

        static string Text(IEnumerable<double> tries) => string.Join(' ', tries.Select(tries => FormattableString.Invariant($"{tries:0.0}")));
    }
}
