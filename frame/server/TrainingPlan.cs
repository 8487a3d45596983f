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

    static readonly string[] CategoryNames = [.. TrainingCategory.All.Select(category => ShortName(category.Title))];

    /// <summary>
    /// Minutes per day and number of weekly games, by the short name of a category or the target. 0 weekly games means all games.
    /// </summary>
    readonly Dictionary<string, (int Minutes, int WeeklyGames)> numbersByName = [];

    /// <summary>
    /// Short names of the categories that an unclear line may mean. They stay closed unless another line sets their minutes, because a
    /// training that the doctor has forbidden can harm the child.
    /// </summary>
    readonly HashSet<string> doubtfulCategories = [];

    readonly List<string> mistakes = [];

    TrainingPlan() { }

    TrainingPlan(IEnumerable<string> lines)
    {
        foreach (var (index, line) in lines.Index())
        {
            var simpleLine = Simplify(line);
            var isComment = simpleLine.StartsWith('#');
            if (isComment || simpleLine == "" || TryAdd(simpleLine)) continue;

            mistakes.Add($"第 {index + 1} 行看不懂：{line.Trim()}");
            doubtfulCategories.UnionWith(CategoriesIn(simpleLine));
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
    public int DailyMinutes => numbersByName.TryGetValue(TargetName, out var numbers) ? numbers.Minutes : DefaultMinutes;

    /// <summary>Describes for the parents what can't be understood in the file, such as "第 3 行看不懂：斜视训练 | 3O".</summary>
    public IReadOnlyList<string> Mistakes => mistakes;

    static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>
    /// Reads the plan from the parents' text file, and logs its mistakes. If the file doesn't exist, creates it with the default minutes
    /// and instructions.
    /// </summary>
    public static TrainingPlan Read(string folder, Log log)
    {
        var path = PathIn(folder);
        if (!File.Exists(path)) return CreateDefault(path, log);

        var plan = ReadExisting(path, log);
        foreach (var mistake in plan.Mistakes) log.Warning($"[TrainingPlan] {FileName}: {mistake}");
        return plan;
    }

    static TrainingPlan CreateDefault(string path, Log log)
    {
        try
        {
            AtomicFile.Write(path, Encoding.UTF8.GetBytes(DefaultText));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[TrainingPlan] The file for the parents can't be created: {error.Message}");
        }
        return new();
    }

    static TrainingPlan ReadExisting(string path, Log log)
    {
        try
        {
            return new(ReadLines(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[TrainingPlan] The plan can't be read, so all categories stay closed: {error.Message}");
            var plan = new TrainingPlan();
            plan.mistakes.Add("文件打不开。它可能正被别的程序使用。");
            plan.doubtfulCategories.UnionWith(CategoryNames);
            return plan;
        }
    }

    /// <summary>Reads a file in UTF-8, in UTF-16 with a byte order mark, or in GB18030, which includes GBK.</summary>
    static string[] ReadLines(string path)
    {
        var strictUtf8 = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
        try
        {
            return File.ReadAllLines(path, strictUtf8);
        }
        catch (DecoderFallbackException)
        {
            // On a Chinese Windows, Notepad calls this encoding "ANSI".
            return File.ReadAllLines(path, CodePagesEncodingProvider.Instance.GetEncoding("GB18030")!);
        }
    }

    /// <summary>Returns the settings of a category, given the minutes that the child has already played there today.</summary>
    public PanelSetting SettingFor(TrainingCategory category, int usedMinutes)
    {
        var (minutes, weeklyGames) = NumbersOf(ShortName(category.Title));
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

    (int Minutes, int WeeklyGames) NumbersOf(string category)
    {
        if (numbersByName.TryGetValue(category, out var numbers)) return numbers;
        var minutes = doubtfulCategories.Contains(category) ? 0 : DefaultMinutes;
        return (minutes, WeeklyGames: 0);
    }

    // ---- Reading a line ----

    /// <summary>Returns a name without the word for training, which parents may omit, as the app's buttons do.</summary>
    static string ShortName(string name) => name.Replace("训练", "").Trim();

    /// <summary>
    /// Replaces the target's old name, and full-width characters such as "｜" and "３", which Chinese keyboards type. Adds the bar to a line
    /// such as "协同：10分钟".
    /// </summary>
    static string Simplify(string line)
    {
        var simpleLine = string.Concat(line.Select(ToAscii)).Replace(OldTargetName, TargetName).Trim();
        return NameAndMinutes().Replace(simpleLine, "$1|$2");
    }

    /// <summary>Converts a full-width character such as "３" to its usual form. Returns all others unchanged.</summary>
    static char ToAscii(char character)
    {
        const int distanceToAscii = '！' - '!';
        var isFullWidth = character is >= '！' and <= '～';
        return isFullWidth ? (char)(character - distanceToAscii) : character;
    }

    /// <summary>
    /// Stores the numbers of a line such as "精细刺激训练 | 20 | 3". Returns false if something in the line is unclear. If a name occurs twice,
    /// the last line counts.
    /// </summary>
    bool TryAdd(string line)
    {
        var parts = line.Split('|');
        var name = ShortName(parts[0]);
        var isNameKnown = name == TargetName || CategoryNames.Contains(name);
        if (!isNameKnown || parts.Length == 1) return false;

        numbersByName.Remove(name); // An earlier line no longer counts, even if this one has no valid number.
        if (Number(parts[1]) is not { } minutes) return false;

        var weeklyGamesText = parts.ElementAtOrDefault(2) ?? "";
        var weeklyGames = Number(weeklyGamesText);
        numbersByName[name] = (minutes, weeklyGames ?? 0);
        return weeklyGames != null || string.IsNullOrWhiteSpace(weeklyGamesText);
    }

    /// <summary>Returns the short names of the categories that an unclear line may mean.</summary>
    static IEnumerable<string> CategoriesIn(string line)
    {
        var namedCategories = CategoryNames.Where(line.Contains);
        var hasName = line.Contains(TargetName) || namedCategories.Any();
        // A line with a bar is a setting. Without a known name, it may mean any category. Other lines are probably notes without a #.
        var hasMisspelledName = !hasName && line.Contains('|');
        return hasMisspelledName ? CategoryNames : namedCategories;
    }

    /// <summary>Returns the first number in a text such as "30 分钟", or null if it is missing or unclear.</summary>
    static int? Number(string text)
    {
        var number = WholeNumber().Match(text);
        if (!number.Success) return null;
        // Parents may write a number that is too large for an int. The limit is also enough for a number of games.
        return TrTimeUtil.ClampDailyMinutes(double.Parse(number.Groups[1].Value, CultureInfo.InvariantCulture));
    }

    /// <summary>Matches a line without a bar, such as "协同训练:10分钟" or "协同 10".</summary>
    [GeneratedRegex(@"^([^|0-9]+?)[\s:=,]*([0-9]+\s*(分钟?)?)$")]
    private static partial Regex NameAndMinutes();

    /// <summary>
    /// Matches a text up to the end of its first number. Doesn't match "-5", "1.5", "1小时" (an hour) or a number with a letter, such as
    /// "3O". The only exception is the m of "30min".
    /// </summary>
    [GeneratedRegex(@"^[^0-9a-z.-]*(?>([0-9]+))(?!\.[0-9]|\s*个?小时|(?!m)[a-z])", RegexOptions.IgnoreCase)]
    private static partial Regex WholeNumber();
}
