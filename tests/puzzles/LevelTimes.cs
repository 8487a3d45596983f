using System.Text.RegularExpressions;

namespace Whale.Tests.Puzzles;

/// <summary>How long one of the youngest needs for each level, in all games that lead from one to the next.</summary>
static partial class LevelTimes
{
    const int Visits = 8;

    /// <summary>So many levels are looked at where they have no end.</summary>
    const int MostLevels = 30;

    /// <summary>Who wins nothing for so many seconds gives up.</summary>
    const float Patience = 600;

    /// <summary>A level is a wall if it takes so many seconds,</summary>
    const float Longest = 180;

    /// <summary>or so many times as long as those beside it, and more than a minute.</summary>
    const float Steepest = 3;

    /// <summary>What can be read when no level is left.</summary>
    static readonly string[] End = ["全部过关！", "这一组全部完成了！", "无尽模式"];

    /// <summary>Prints a line for each game that has levels, or for those that are named, and returns 1 where a level is a wall.</summary>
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

    /// <summary>
    /// The mean of some visits for each level. There are none in games without levels, or where a lost round leads back to the first one:
    /// there they only tell how far one came.
    /// </summary>
    static float[] SecondsOf(string game)
    {
        if (LevelOf(GameTrial.To(game).Play) == null) return [];
        var trials = Enumerable.Range(0, Visits).AsParallel().Select(seed => Play(game, seed)).ToArray();
        if (Array.Exists(trials, trial => trial.Count == 0)) return [];
        return [.. Enumerable.Range(0, trials.Max(trial => trial.Count)).Select(level => trials.Where(trial => trial.Count > level).Average(trial => trial[level]))];
    }

    static bool IsDifficultySpike(float[] levels, int index) =>
        levels[index] > Longest || levels[index] > 60 && levels.Where((_, other) => Math.Abs(other - index) == 1).All(beside => levels[index] > beside * Steepest);

    /// <summary>The seconds of each level, until all are won or the child gives up, and none where it falls back to an earlier one.</summary>
    static List<float> Play(string game, int seed)
    {
        var trial = Tests.Play.WithSeed(seed, () => GameTrial.To(game));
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
                isOver = isEnd || levels.Count == MostLevels;
            }
            else if (level <= levels.Count)
            {
                levels.Clear();
                isOver = true;
            }
            else trial.Look(child);
        });
        return levels;
    }

    /// <summary>Which level can be read on the screen, if there is one.</summary>
    static int? LevelOf(Play play) => play.Texts.Select(text => Level().Match(text)).FirstOrDefault(match => match.Success) is { } match ? int.Parse(match.Groups[1].Value) : null;

    [GeneratedRegex(@"(?:第 ?|Level |关卡:? ?|等级\s+|挑战：|初级 )(\d+)")]
    private static partial Regex Level();
}
