using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Minutes of training per day, for children who don't use a clinic's server. Parents can change them in a text file.</summary>
sealed partial class TrainingPlan
{
    public const string FileName = "训练计划.txt";

    /// <summary>Name of the line with the daily target.</summary>
    const string TargetName = "每日目标";

    /// <summary>Name of the daily target in older files.</summary>
    const string OldTargetName = "每天目标";

    /// <summary>Minutes per day for a category or a target that the file doesn't contain.</summary>
    const int DefaultMinutes = 30;

    /// <summary>Stands for a text without a number.</summary>
    const int NoNumber = -1;

    /// <summary>The numbers in each line of the file, by the line's name. Each line has at least one.</summary>
    readonly Dictionary<string, int[]> numbersByName = [];

    /// <summary>
    /// Reads lines such as "精细刺激训练 | 20 | 3". Lines without a bar are ignored. If a name occurs twice, the last line counts. A line that
    /// begins with # may have a bar too. It does no harm, because no category has a name with #.
    /// </summary>
    TrainingPlan(IEnumerable<string> lines)
    {
        foreach (var line in lines)
        {
            var parts = line.Split('|', '｜');
            var hasBar = parts.Length > 1;
            if (hasBar) numbersByName[NameIn(parts)] = NumbersIn(parts);
        }
    }

    static string DefaultText
    {
        get
        {
            var categoryLines = TrainingCategory.All.Select(category => $"{category.Title} | {DefaultMinutes}");
            return $"""
                # 训练计划：每类训练每天几分钟。改好以后，重新打开小鲸鱼训练就生效。以 # 开头的行只是说明。
                #
                # 分钟写 0，这类训练就不开放。
                # 后面再写一个数，这类训练每周只出现这么多个游戏，下周换一批，例如：
                #   精细刺激训练 | 20 | 3

                {string.Join('\n', categoryLines)}

                # 一天一共练满多少分钟，小鲸鱼就长大：
                {TargetName} | {DefaultMinutes}

                """;
        }
    }

    /// <summary>Daily training target in minutes. When the child reaches the target, the whale grows.</summary>
    public int DailyMinutes => NumbersOf(TargetName)[0];

    static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>
    /// Reads the plan from the parents' text file. If it doesn't exist, creates it with the default minutes and instructions.
    /// </summary>
    public static TrainingPlan Read(string folder, Log log)
    {
        var path = PathIn(folder);
        try
        {
            if (!File.Exists(path)) AtomicFile.Write(path, Encoding.UTF8.GetBytes(DefaultText));
            return new(File.ReadLines(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[TrainingPlan] The plan can't be read, so the default one applies: {error.Message}");
            return new([]);
        }
    }

    /// <summary>Returns the settings of a category, given the minutes that the child has already played there today.</summary>
    public PanelSetting SettingFor(TrainingCategory category, int usedMinutes)
    {
        var numbers = NumbersOf(category.Title);
        var minutes = numbers[0];
        // Without a second number, the category always shows all games.
        var weeklyGames = numbers.Length > 1 && numbers[1] != NoNumber ? numbers[1] : 0;
        return new PanelSetting
        {
            PanelKey = category.PanelKey,
            DailyMinutes = minutes,
            UsedMinutes = usedMinutes,
            RemainingMinutes = Math.Max(0, minutes - usedMinutes),
            SceneMode = weeklyGames > 0 ? "weekly_random" : "all",
            SceneCount = weeklyGames,
        };
    }

    int[] NumbersOf(string name)
    {
        var hasMinutes = numbersByName.TryGetValue(name, out var numbers) && numbers[0] != NoNumber;
        return hasMinutes ? numbers! : [DefaultMinutes];
    }

    // ---- Reading a line ----

    static string NameIn(string[] parts) => parts[0].Trim().Replace(OldTargetName, TargetName);

    static int[] NumbersIn(string[] parts) => [.. parts.Skip(1).Select(Number)];

    /// <summary>
    /// Returns the first number in a text such as "30 分钟", or <see cref="NoNumber"/>. Also reads full-width digits such as "３０".
    /// </summary>
    static int Number(string text)
    {
        var digits = Digits().Match(text).Value;
        if (digits == "") return NoNumber;
        var asciiDigits = string.Concat(digits.Select(CharUnicodeInfo.GetDecimalDigitValue));
        // Parents may write a number that is too large for an int. The limit is also enough for a number of games.
        return TrTimeUtil.ClampDailyMinutes(double.Parse(asciiDigits, CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}
