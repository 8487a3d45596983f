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

    /// <summary>Texts that a game shows after its last level: "all levels passed", "congratulations", "endless mode".</summary>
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

            var line = $"{game,-16}";
            for (var index = 0; index < secondsOfLevels.Length; index++)
            {
                var isSpike = IsDifficultySpike(secondsOfLevels, index);
                if (isSpike) hasSpike = true;
                var mark = isSpike ? '!' : ' ';
                line += $"{secondsOfLevels[index],5:0}{mark}";
            }
            Console.WriteLine(line);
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
        var returnsToEarlierLevels = Array.Exists(trials, trial => trial.Count == 0);
        if (returnsToEarlierLevels) return [];

        var levelCount = trials.Max(trial => trial.Count);
        return [.. Enumerable.Range(0, levelCount).Select(AverageSeconds)];

        float AverageSeconds(int levelIndex)
        {
            // Some children give up before they reach this level.
            var trialsWithLevel = trials.Where(trial => trial.Count > levelIndex);
            return trialsWithLevel.Average(trial => trial[levelIndex]);
        }
    }

    static bool IsDifficultySpike(float[] secondsOfLevels, int index)
    {
        var seconds = secondsOfLevels[index];
        if (seconds > MaxSeconds) return true;
        if (seconds <= ShortSeconds) return false;
        var neighbours = secondsOfLevels.Where((_, otherIndex) => otherIndex == index - 1 || otherIndex == index + 1);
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
            var seconds = time.RealNow - levelStart;
            var hasGivenUp = seconds > PatienceSeconds;
            var hasPassedLastLevel = trial.Play.Texts.Any(LastLevelTexts.Contains);
            var isEnd = hasGivenUp || hasPassedLastLevel;

            var currentLevel = secondsOfLevels.Count + 1;
            var shownLevel = LevelOn(trial.Play) ?? currentLevel; // Some pages of a game don't show the level.
            if (shownLevel > currentLevel || isEnd)
            {
                // If the child has given up, the time until then counts for the unfinished level.
                secondsOfLevels.Add((float)seconds);
                levelStart = time.RealNow;
                isOver = isEnd || secondsOfLevels.Count == MaxLevels;
            }
            else if (shownLevel < currentLevel)
            {
                // The game has gone back to an earlier level, so its levels can't be measured.
                secondsOfLevels.Clear();
                isOver = true;
            }
            else
            {
                trial.Act(child);
            }
        }
    }

    /// <summary>Returns the number of the level that is shown on the screen, or null.</summary>
    static int? LevelOn(Play play)
    {
        foreach (var text in play.Texts)
        {
            var match = LevelText().Match(text);
            if (match.Success) return int.Parse(match.Groups[1].Value);
        }
        return null;
    }

    /// <summary>Matches texts such as "第 3 关" and "Level 3". The first group is the number.</summary>
    [GeneratedRegex(@"(?:第 ?|Level |关卡:? ?|等级\s+|挑战：|初级 )(\d+)")]
    private static partial Regex LevelText();
}
