namespace Whale.Tests.Puzzles;

/// <summary>Levels of a game. Each one is generated from its level number and a stored seed.</summary>
/// <param name="Seeds">Seeds that the game uses, one for each level.</param>
/// <param name="TargetTries">Number of tries that the first and the last level should take. Only used to choose new seeds.</param>
/// <param name="Generate">Generates a level from its number and a seed.</param>
sealed record LevelList(
    string Game,
    IReadOnlyList<int> Seeds,
    (double InFirstLevel, double InLastLevel) TargetTries,
    Func<int, int, GeneratedLevel> Generate)
{
    /// <summary>Distinguishes the list from others of the same game, such as "简单" (easy). Empty if it is the only one.</summary>
    public string Name { get; init; } = "";

    /// <summary>Largest factor by which the number of tries may grow from one level to the next.</summary>
    public const double MaxGrowth = 1.5;

    /// <summary>Number of candidates that are generated for each level.</summary>
    const int CandidateCount = 600;

    /// <summary>Penalty for a level that is either easier or much harder than the previous one. Such levels are a last resort.</summary>
    const double UnevenPenalty = 100;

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

    /// <summary>A level that a random seed generates.</summary>
    /// <param name="Tries">Average number of tries for each <see cref="PlayStyle"/>.</param>
    sealed record Candidate(int Seed, string Fingerprint, double[] Tries);

    /// <summary>Levels that could follow each other in the game.</summary>
    /// <param name="Penalty">How unevenly the difficulty rises.</param>
    sealed record Sequence(double Penalty, Candidate[] Levels);

    public IEnumerable<string> Fingerprints => Seeds.Select((seed, index) => Generate(index + 1, seed).Fingerprint);

    /// <summary>
    /// Returns how many tries a player needs on average to win each level. Each level has one number for each <see cref="PlayStyle"/>.
    /// </summary>
    public double[][] MeasureTriesToWin(IEnumerable<int> seeds)
    {
        var levels = seeds.Select((seed, index) => (Number: index + 1, Seed: seed));
        return [.. levels.AsParallel().AsOrdered().Select(level => Generate(level.Number, level.Seed).MeasureTries())];
    }

    // ---- Choosing better seeds ----

    /// <summary>
    /// Chooses seeds for levels that get slightly harder from one to the next. For this, builds many sequences of levels at the same time,
    /// level by level, and returns the most even one.
    /// </summary>
    /// <param name="takenFingerprints">
    /// Fingerprints of the levels in the game's earlier lists, which are not chosen again. Those of the new levels are added.
    /// </param>
    public int[] ChooseSeeds(HashSet<string> takenFingerprints)
    {
        var knownTries = new Dictionary<string, double[]>();
        // All sequences begin with the same imaginary level, which is as hard as the first level should be.
        var start = new Candidate(Seed: 0, Fingerprint: "", ForEachStyle(TargetTries.InFirstLevel));
        List<Sequence> sequences = [new(Penalty: 0, [start])];
        for (var number = 1; number <= Seeds.Count; number++)
        {
            var candidates = FindCandidates(number, takenFingerprints, knownTries);
            foreach (var candidate in candidates) knownTries[candidate.Fingerprint] = candidate.Tries;

            // Each candidate continues only the sequence that suits it best. So there is at most one sequence for each possible last level.
            var longerSequences = new List<Sequence>();
            foreach (var candidate in candidates)
            {
                var longerSequence = ContinueBestSequence(sequences, candidate);
                if (longerSequence != null) longerSequences.Add(longerSequence);
            }
            sequences = longerSequences;
        }

        // The last level also has to be about as hard as it should be.
        var wantedTries = ForEachStyle(TargetTries.InLastLevel);
        var bestSequence = sequences.MinBy(sequence => sequence.Penalty + Jump(sequence.Levels[^1].Tries, wantedTries))!;
        var chosenLevels = bestSequence.Levels[1..]; // all but the imaginary one
        takenFingerprints.UnionWith(chosenLevels.Select(level => level.Fingerprint));
        return Array.ConvertAll(chosenLevels, level => level.Seed);

        static double[] ForEachStyle(double tries) => Array.ConvertAll(Enum.GetValues<PlayStyle>(), _ => tries);
    }

    /// <param name="knownTries">Difficulty of earlier candidates, by their fingerprints. Measuring it again would take long.</param>
    Candidate[] FindCandidates(int number, HashSet<string> takenFingerprints, Dictionary<string, double[]> knownTries)
    {
        var levels = Enumerable.Range(0, CandidateCount)
            .AsParallel().AsOrdered()
            .Select(seed => (Seed: seed, Level: Generate(number, seed)))
            .ToArray();
        var newLevels = levels
            .DistinctBy(item => item.Level.Fingerprint)
            .Where(item => !takenFingerprints.Contains(item.Level.Fingerprint));
        return newLevels
            .AsParallel().AsOrdered()
            .Select(item => new Candidate(item.Seed, item.Level.Fingerprint, TriesOf(item.Level)))
            .ToArray();

        double[] TriesOf(GeneratedLevel level) => knownTries.GetValueOrDefault(level.Fingerprint) ?? level.MeasureTries();
    }

    /// <summary>Returns the most even sequence that ends with a level, or null if all sequences contain the level already.</summary>
    static Sequence? ContinueBestSequence(List<Sequence> sequences, Candidate level)
    {
        var sequencesWithoutLevel = sequences.Where(sequence => !Contains(sequence));
        var best = sequencesWithoutLevel.MinBy(sequence => PenaltyWith(sequence, level));
        if (best == null) return null;
        return new(PenaltyWith(best, level), [.. best.Levels, level]);

        bool Contains(Sequence sequence) => Array.Exists(sequence.Levels, other => other.Fingerprint == level.Fingerprint);
    }

    /// <summary>Returns the penalty that a sequence would have with one more level.</summary>
    static double PenaltyWith(Sequence sequence, Candidate next)
    {
        var previous = sequence.Levels[^1];
        // The first level follows the imaginary one, and may also be a little easier.
        var isFirstLevel = sequence.Levels.Length == 1;
        var growth = previous.Tries.Zip(next.Tries, (before, after) => after / before);
        var risesEvenly = isFirstLevel || growth.All(factor => factor is >= 1 and <= MaxGrowth);
        var unevenPenalty = risesEvenly ? 0 : UnevenPenalty;
        return sequence.Penalty + Jump(previous.Tries, next.Tries) + unevenPenalty;
    }

    /// <summary>
    /// Returns how much the difficulty changes, for all styles of play together. The squares make one large jump count more than several
    /// small ones.
    /// </summary>
    static double Jump(double[] fromTries, double[] toTries)
    {
        var logarithmsOfGrowth = fromTries.Zip(toTries, (from, to) => Math.Log(to / from));
        return logarithmsOfGrowth.Sum(logarithm => Math.Pow(logarithm, 2));
    }

    // ---- Printing ----

    /// <summary>Prints how many tries each level takes. Can also suggest random seeds that generate better levels.</summary>
    /// <param name="games">Games for which to suggest seeds. If this is empty, the current levels of all games are printed.</param>
    public static int Print(string[] games)
    {
        foreach (var listsOfGame in All.GroupBy(list => list.Game))
        {
            var isWanted = games is [] || games.Contains(listsOfGame.Key);
            if (!isWanted) continue;

            var suggestsSeeds = games is not [];
            var takenFingerprints = new HashSet<string>();
            foreach (var list in listsOfGame)
            {
                Console.WriteLine($"{list.Game} {list.Name}: number of tries for each level");
                list.PrintTries("now", list.Seeds);
                if (!suggestsSeeds) continue;

                var betterSeeds = list.ChooseSeeds(takenFingerprints);
                list.PrintTries("better", betterSeeds);
                Console.WriteLine($"    seeds   {string.Join(", ", betterSeeds)}");
            }
        }
        return 0;
    }

    void PrintTries(string title, IReadOnlyList<int> seeds)
    {
        var tries = MeasureTriesToWin(seeds);
        foreach (var style in Enum.GetValues<PlayStyle>())
        {
            var numbers = tries.Select(level => FormattableString.Invariant($"{level[(int)style]:0.0}"));
            Console.WriteLine($"    {title,-7} {string.Join(' ', numbers)} ({style})");
        }
    }
}
