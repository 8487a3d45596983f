using Whale.Tests.Puzzles;

namespace Whale.Tests.LevelMakers;

/// <summary>
/// Replaces all levels in a list with new ones that get harder step by step. Makes many random levels, and chooses among them.
/// </summary>
/// <param name="takenFingerprints">
/// Fingerprints of the levels in the game's earlier lists, which are not chosen again. Those of the new levels are added.
/// </param>
sealed class LevelMaker(LevelList list, HashSet<string> takenFingerprints)
{
    /// <summary>Number of candidates for each level.</summary>
    const int CandidateCount = 600;

    /// <summary>Penalty for a level that is either easier or much harder than the previous one. Such levels are a last resort.</summary>
    const double UnevenPenalty = 100;

    /// <summary>A new level.</summary>
    /// <param name="Text">The level in the format of its file.</param>
    /// <param name="Tries">Average number of tries for each <see cref="PlayStyle"/>.</param>
    sealed record Candidate(string Text, string Fingerprint, double[] Tries);

    /// <summary>Levels that could follow each other in the game.</summary>
    /// <param name="Penalty">How unevenly the difficulty rises.</param>
    sealed record Sequence(double Penalty, Candidate[] Levels);

    /// <summary>Replaces all levels of these games. <c>./bench --make-levels</c> calls this.</summary>
    public static int ReplaceLevels(string[] games)
    {
        foreach (var game in games)
        {
            var takenFingerprints = new HashSet<string>();
            foreach (var list in LevelList.All.Where(list => list.Game == game))
            {
                var levels = new LevelMaker(list, takenFingerprints).MakeLevels();
                Save(levels, list);
                Console.WriteLine($"{levels.Length} new levels: {game} {list.Name}");
            }
        }
        return 0;
    }

    /// <summary>
    /// Returns levels that get slightly harder from one to the next. For this, builds many sequences of levels at the same time, level by
    /// level, and returns the most even one.
    /// </summary>
    Candidate[] MakeLevels()
    {
        var knownTries = new Dictionary<string, double[]>();
        // All sequences begin with the same imaginary level, which is as hard as the first level should be.
        var start = new Candidate(Text: "", Fingerprint: "", ForEachStyle(list.TargetTries.InFirstLevel));
        List<Sequence> sequences = [new(Penalty: 0, [start])];
        for (var number = 1; number <= list.Count; number++)
        {
            var candidates = FindCandidates(number, knownTries);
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
        var wantedTries = ForEachStyle(list.TargetTries.InLastLevel);
        var bestSequence = sequences.MinBy(sequence => sequence.Penalty + Jump(sequence.Levels[^1].Tries, wantedTries))!;
        var chosenLevels = bestSequence.Levels[1..]; // all but the imaginary one
        takenFingerprints.UnionWith(chosenLevels.Select(level => level.Fingerprint));
        return chosenLevels;

        static double[] ForEachStyle(double tries) => Array.ConvertAll(Enum.GetValues<PlayStyle>(), _ => tries);
    }

    /// <param name="knownTries">Difficulty of earlier candidates, by their fingerprints. Measuring it again would take long.</param>
    Candidate[] FindCandidates(int number, Dictionary<string, double[]> knownTries)
    {
        var levels = Enumerable.Range(0, CandidateCount)
            .AsParallel().AsOrdered()
            .Select(seed => list.Make(number, seed))
            .ToArray();
        var newLevels = levels
            .DistinctBy(level => level.Fingerprint)
            .Where(level => !takenFingerprints.Contains(level.Fingerprint));
        return newLevels
            .AsParallel().AsOrdered()
            .Select(level => new Candidate(level.Text, level.Fingerprint, TriesOf(level)))
            .ToArray();

        double[] TriesOf(PuzzleLevel level) => knownTries.GetValueOrDefault(level.Fingerprint) ?? level.MeasureTries();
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
        var risesEvenly = isFirstLevel || growth.All(factor => factor is >= 1 and <= LevelList.MaxGrowth);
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

    /// <summary>Writes the levels into the files of the game. In some games, a file contains several levels.</summary>
    static void Save(Candidate[] levels, LevelList list)
    {
        var numbers = Enumerable.Range(1, levels.Length);
        foreach (var numbersInFile in numbers.GroupBy(list.PathOf))
        {
            var texts = numbersInFile.Select(number => levels[number - 1].Text);
            File.WriteAllText(SourceOf(path: numbersInFile.Key), list.Join(texts));
        }
    }

    /// <summary>Returns where a file with levels lies in the source code.</summary>
    /// <param name="path">Begins with the folder of the game.</param>
    static string SourceOf(string path)
    {
        var games = Path.GetFullPath("../../../../games", AppContext.BaseDirectory);
        var gameFolder = path.Split('/')[0];
        var family = Directory.GetDirectories(games).First(family => Directory.Exists(Path.Combine(family, gameFolder)));
        return Path.Combine(family, path);
    }
}
