using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Minutes of training per day, for children who don't use a clinic's server. Parents can change them in a text file.</summary>
sealed partial class TrainingPlan
{
    const string FileName = "训练计划.txt", Target = "每日目标";

    /// <summary>Name of the daily target in older files.</summary>
    const string OldTarget = "每天目标";

    const int UsualMinutes = 30;

    readonly Dictionary<string, int[]> numbers;

    TrainingPlan(IEnumerable<string> lines) => numbers = lines
        .Select(line => line.Split('|', '｜'))
        .Where(parts => parts.Length > 1)
        .GroupBy(parts => parts[0].Trim().Replace(OldTarget, Target), parts => parts[1..].Select(Number).ToArray())
        .ToDictionary(same => same.Key, same => same.Last());

    static string Usual =>
        $"""
        # 训练计划：每类训练每天几分钟。改好以后，重新打开小鲸鱼训练就生效。以 # 开头的行只是说明。
        #
        # 分钟写 0，这类训练就不开放。
        # 后面再写一个数，这类训练每周只出现这么多个游戏，下周换一批，例如：
        #   精细刺激训练 | 20 | 3

        {string.Join('\n', TrainingCategory.All.Select(category => $"{category.Title} | {UsualMinutes}"))}

        # 一天一共练满多少分钟，小鲸鱼就长大：
        {Target} | {UsualMinutes}

        """;

    /// <summary>Daily training target in minutes. When the child reaches the target, the whale grows.</summary>
    public int DailyMinutes => NumbersOf(Target)[0];

    public static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>
    /// Reads the plan from the parents' text file. If it doesn't exist, creates it with the default minutes and instructions.
    /// </summary>
    public static TrainingPlan Read(string folder, Log log)
    {
        var path = PathIn(folder);
        try
        {
            if (!File.Exists(path)) AtomicFile.Write(path, Encoding.UTF8.GetBytes(Usual));
            return new(File.ReadLines(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[TrainingPlan] The plan can't be read, so the default one applies: {error.Message}");
            return new([]);
        }
    }

    public PanelSetting Of(TrainingCategory category, int usedMinutes)
    {
        var (minutes, games) = NumbersOf(category.Title) is [var first, .. var rest] ? (first, rest) : default;
        return new PanelSetting
        {
            PanelKey = category.PanelKey,
            DailyMinutes = minutes,
            UsedMinutes = usedMinutes,
            RemainingMinutes = Math.Max(0, minutes - usedMinutes),
            SceneMode = games is [> 0, ..] ? "weekly_random" : "all",
            SceneCount = games is [var count, ..] ? count : 0,
        };
    }

    int[] NumbersOf(string name) => numbers.TryGetValue(name, out var found) && found[0] >= 0 ? found : [UsualMinutes];

    /// <summary>
    /// Returns the first number in a text such as "30 分钟", or -1 if there is none. Also reads full-width digits such as "３０".
    /// </summary>
    static int Number(string text)
    {
        var digits = string.Concat(Digits().Match(text).Value.Select(CharUnicodeInfo.GetDecimalDigitValue));
        return digits == "" ? -1 : TrTimeUtil.MinutesOfDay(double.Parse(digits, CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}
