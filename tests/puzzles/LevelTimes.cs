using System.Text.RegularExpressions;

namespace Whale.Tests.Puzzles;

/// <summary>
/// Measures how long a simulated child needs for each level of a game. The child is as slow as the youngest players of the app.
/// </summary>
static partial class LevelTimes
{
    const int Trials = 8;

    /// <summary>Maximum number of levels to measure in each game.</summary>
    const int MaxLevels = 30;

    /// <summary>The simulated child gives up after this many seconds without winning a level.</summary>
    const float Patience = 600;

    /// <summary>A level is a difficulty spike if it takes more than this many seconds.</summary>
    const float Longest = 180;

    /// <summary>A level is a difficulty spike if it takes more than this many times as long as both neighbouring levels.</summary>
    const float Steepest = 3;

    /// <summary>Texts that a game shows after its last level.</summary>
    static readonly string[] End = ["全部过关！", "Congratulations!", "无尽模式"];

    /// <summary>Prints a line for each game with levels, or only for the named ones. Returns 1 if a level is a difficulty spike.</summary>
    public static int Print(string[] games)
    {
        Console.WriteLine("Seconds that a slow child needs for each level. A ! marks a difficulty spike.");
        var isEven = true;
        foreach (var game in games is [] ? GameTrial.Games : games)
        {
            if (SecondsOf(game) is not { Length: > 0 } levels) continue;
            var walls = levels.Select((_, index) => IsDifficultySpike(levels, index)).ToArray();
            Console.WriteLine($"{game,-16}{string.Concat(levels.Zip(walls, (seconds, isWall) => $"{seconds,5:0}{(isWall ? '!' : ' ')}"))}");
            isEven &= !walls.Contains(true);
        }
        return isEven ? 0 : 1;
    }

    /// <summary>Returns how many seconds the simulated child needs on average for each level.</summary>
    static float[] SecondsOf(string game)
    {
        if (LevelOf(GameTrial.Open(game).Play) == null) return [];
        var trials = Enumerable.Range(0, Trials).AsParallel().Select(seed => Play(game, seed)).ToArray();
        if (Array.Exists(trials, trial => trial.Count == 0)) return [];
        return [.. Enumerable.Range(0, trials.Max(trial => trial.Count)).Select(level => trials.Where(trial => trial.Count > level).Average(trial => trial[level]))];
    }

    static bool IsDifficultySpike(float[] levels, int index) =>
        levels[index] > Longest || levels[index] > 60 && levels.Where((_, other) => Math.Abs(other - index) == 1).All(beside => levels[index] > beside * Steepest);

    /// <summary>Plays all levels, and returns how long each took, in seconds.</summary>
    static List<float> Play(string game, int seed)
    {
        var trial = Tests.Play.WithSeed(seed, () => GameTrial.Open(game));
        var (child, time, levels) = (SimulatedChild.Slow(trial.Play, seed), trial.Play.World.Time, new List<float>());
        var (begin, isOver) = (time.RealNow, false);
        (trial with { Seconds = float.PositiveInfinity, IsOver = () => isOver }).Run(child, () =>
        {
            var level = LevelOf(trial.Play);
            var isEnd = time.RealNow - begin > Patience || trial.Play.Texts.Any(End.Contains);
            if (isEnd || level > levels.Count + 1)
            {
                levels.Add((float)(time.RealNow - begin));
                begin = time.RealNow;
                isOver = isEnd || levels.Count == MaxLevels;
            }
            else if (level <= levels.Count)
            {
                levels.Clear();
                isOver = true;
            }
            else trial.Act(child);
        });
        return levels;
    }

    /// <summary>Returns the number of the level that is shown on the screen, or null.</summary>
    static int? LevelOf(Play play) => play.Texts.Select(text => Level().Match(text)).FirstOrDefault(match => match.Success) is { } match ? int.Parse(match.Groups[1].Value) : null;

    [GeneratedRegex(@"(?:第 ?|Level |关卡:? ?|等级\s+|挑战：|初级 )(\d+)")]
    private static partial Regex Level();
}
