using System.Text.RegularExpressions;

namespace Whale.Tests.Puzzles;

/// <summary>
/// Measures how long a simulated child needs for each level of a game. The child is as slow as the youngest players of the app.
/// </summary>
static partial class LevelTimes
{
    /// <summary>Number of simulated children who play each game.</summary>
    const int Trials = 8;

    /// <summary>Maximum number of levels to measure in each game.</summary>
    const int MaxLevels = 30;

    /// <summary>The simulated child gives up after this many seconds without winning a level.</summary>
    const float PatienceSeconds = 600;

    /// <summary>A level is a difficulty spike if it takes more than this many seconds.</summary>
    const float MaxSeconds = 180;

    /// <summary>
    /// A level is a difficulty spike if it takes more than this many times as long as both neighbouring levels, unless it is short anyway.
    /// </summary>
    const float MaxFactor = 3;

    /// <summary>A level that takes at most this many seconds is never a difficulty spike.</summary>
    const float ShortSeconds = 60;

    /// <summary>Texts that a game shows after its last level.</summary>
    static readonly string[] LastLevelTexts = ["全部过关！", "Congratulations!", "无尽模式"];

    /// <summary>Prints a line for each game with levels, or only for the named ones. Returns 1 if a level is a difficulty spike.</summary>
    public static int Print(string[] games)
    {
        Console.WriteLine("Seconds that a slow child needs for each level. A ! marks a difficulty spike.");
        var hasSpike = false;
        foreach (var game in games is [] ? GameTrial.Games : games)
        {
            var secondsOfLevels = MeasureLevels(game);
            if (secondsOfLevels.Length == 0) continue;
            var areSpikes = secondsOfLevels.Select((_, index) => IsDifficultySpike(secondsOfLevels, index)).ToArray();
            var texts = secondsOfLevels.Zip(areSpikes, (seconds, isSpike) => $"{seconds,5:0}{(isSpike ? '!' : ' ')}");
            Console.WriteLine($"{game,-16}{string.Concat(texts)}");
            hasSpike |= areSpikes.Contains(true);
        }
        return hasSpike ? 1 : 0;
    }

    /// <summary>
    /// Returns how many seconds the simulated child needs on average for each level. Returns an empty array for a game without
    /// levels, or if the game returns to the first level after a lost round.
    /// </summary>
    static float[] MeasureLevels(string game)
    {
        var hasLevels = LevelOn(GameTrial.Open(game).Play) != null;
        if (!hasLevels) return [];
        var trials = Enumerable.Range(0, Trials).AsParallel().Select(seed => PlayLevels(game, seed)).ToArray();
        if (Array.Exists(trials, trial => trial.Count == 0)) return [];

        // Some children give up earlier than others.
        var levelCount = trials.Max(trial => trial.Count);
        return [.. Enumerable.Range(0, levelCount).Select(AverageSeconds)];

        float AverageSeconds(int level) => trials.Where(trial => trial.Count > level).Average(trial => trial[level]);
    }

    static bool IsDifficultySpike(float[] secondsOfLevels, int index)
    {
        var seconds = secondsOfLevels[index];
        if (seconds > MaxSeconds) return true;
        if (seconds <= ShortSeconds) return false;
        var neighbours = secondsOfLevels.Where((_, other) => Math.Abs(other - index) == 1);
        return neighbours.All(neighbour => seconds > neighbour * MaxFactor);
    }

    /// <summary>
    /// Plays all levels, and returns how long each took, in seconds. Returns an empty list if the game goes back to an earlier level.
    /// </summary>
    static List<float> PlayLevels(string game, int seed)
    {
        var trial = Play.WithSeed(seed, () => GameTrial.Open(game));
        var child = SimulatedChild.Slow(trial.Play, seed);
        var time = trial.Play.World.Time;
        var secondsOfLevels = new List<float>();
        var levelStart = time.RealNow;
        var isOver = false;
        var endlessTrial = trial with { Seconds = float.PositiveInfinity, IsOver = () => isOver };
        endlessTrial.Run(child, ActAndMeasure);
        return secondsOfLevels;

        void ActAndMeasure()
        {
            var seconds = (float)(time.RealNow - levelStart);
            var isEnd = time.RealNow - levelStart > PatienceSeconds || trial.Play.Texts.Any(LastLevelTexts.Contains);
            var currentLevel = secondsOfLevels.Count + 1;
            var shownLevel = LevelOn(trial.Play) ?? currentLevel; // Some pages of a game don't show the level.
            var isNextLevel = shownLevel > currentLevel;
            var isEarlierLevel = shownLevel < currentLevel;
            // If the child has given up, the time until then counts for the unfinished level.
            var isLevelOver = isNextLevel || isEnd;
            if (isLevelOver)
            {
                secondsOfLevels.Add(seconds);
                levelStart = time.RealNow;
                isOver = isEnd || secondsOfLevels.Count == MaxLevels;
            }
            else if (isEarlierLevel)
            {
                secondsOfLevels.Clear();
                isOver = true;
            }
            else trial.Act(child);
        }
    }

    /// <summary>Returns the number of the level that is shown on the screen, or null.</summary>
    static int? LevelOn(Play play)
    {
        var match = play.Texts.Select(text => LevelText().Match(text)).FirstOrDefault(match => match.Success);
        return match == null ? null : int.Parse(match.Groups[1].Value);
    }

    [GeneratedRegex(@"(?:第 ?|Level |关卡:? ?|等级\s+|挑战：|初级 )(\d+)")]
    private static partial Regex LevelText();
}
