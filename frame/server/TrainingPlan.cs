using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>Minutes of training per day, for children who don't use a clinic's server. Parents can change them in a text file.</summary>
sealed class TrainingPlan
{
    public const string FileName = "训练计划.txt";

    /// <summary>Name of the line with the daily target.</summary>
    const string TargetName = "每日目标";

    /// <summary>Name of the daily target in older files.</summary>
    const string OldTargetName = "每天目标";

    /// <summary>Minutes per day for each category in a new file, and for a target that the file doesn't contain.</summary>
    const int DefaultMinutes = 30;

    /// <summary>Number of weekly games for a category that always shows all its games.</summary>
    const int AllGames = int.MaxValue;

    /// <summary>Numbers of a category that no clear line opens.</summary>
    static readonly (int Minutes, int WeeklyGames) Closed = (Minutes: 0, AllGames);

    /// <summary>Names of the categories without the word for training, which parents may omit, as the app's buttons do.</summary>
    static readonly string[] CategoryNames = [.. TrainingCategory.All.Select(ShortName)];

    /// <summary>
    /// Matches a line that is clear as a whole, such as "精细刺激训练 | 20 | 3", "协同:每天10分钟" or "协同 10". A note after the number makes a
    /// line unclear, because it may say that the child has to pause.
    /// </summary>
    static readonly Regex ClearLine = new(
        $"""
        ^(?<name>{string.Join('|', CategoryNames)}|{TargetName}|{OldTargetName})
        \s*(训练)?\s*[|:=,]?\s*
        (每[天日])?\s*(?<minutes>[0-9]+)\s*(分钟?|min)?\s*
        (\|\s*(每周)?\s*(?<weeklyGames>[1-9][0-9]*)\s*(个(游戏)?)?\s*)?
        \|?$
        """,
        RegexOptions.ExplicitCapture | RegexOptions.IgnorePatternWhitespace | RegexOptions.IgnoreCase);

    /// <summary>Minutes per day and number of weekly games, by the name of a category or the target.</summary>
    readonly Dictionary<string, (int Minutes, int WeeklyGames)> numbersByName = [];

    readonly List<string> mistakes = [];

    TrainingPlan(IEnumerable<string> lines)
    {
        foreach (var (index, line) in lines.Index())
        {
            var simpleLine = string.Concat(line.Select(ToAscii)).Trim();
            var isNote = simpleLine == "" || simpleLine.StartsWith('#');
            if (!isNote && AddLine(simpleLine) is { } mistake) mistakes.Add($"第 {index + 1} 行{mistake}：{line.Trim()}");
        }

        if (IsAnyCategoryOpen) return;
        var reason = mistakes.FirstOrDefault("要练的每类训练各写一行，例如：斜视训练 | 20");
        mistakes.Insert(0, $"没有开放任何训练。{reason}");
    }

    static string DefaultText
    {
        get
        {
            var categoryLines = TrainingCategory.All.Select(category => $"{category.Title} | {DefaultMinutes}");
            return $"""
                # 训练计划：每类训练每天几分钟，请按医生的安排写。以 # 开头的行只是说明。
                # 改好以后，先关掉小鲸鱼训练，再重新打开，就会生效。不关的话，第二天才生效。
                # 这台电脑上的所有孩子都用这份计划。
                #
                # 把一类训练的分钟数写成 0，或者删掉写着它的那一行，这类训练就不开放。
                # 在分钟数后面再写一个数，这类训练每周就只出现这么多个游戏，下周换一批。例如每天 20 分钟，每周 3 个游戏：
                #   精细刺激训练 | 20 | 3

                {string.Join('\n', categoryLines)}

                # 一天一共练满多少分钟，小鲸鱼就能得经验：
                {TargetName} | {DefaultMinutes}

                """;
        }
    }

    /// <summary>Daily training target in minutes. When the child reaches the target, the whale grows.</summary>
    public int DailyMinutes => numbersByName.TryGetValue(TargetName, out var numbers) ? numbers.Minutes : DefaultMinutes;

    /// <summary>Describes for the parents what can't be understood in the file, such as "第 3 行看不懂：斜视训练 | 3O".</summary>
    public IReadOnlyList<string> Mistakes => mistakes;

    bool IsAnyCategoryOpen => CategoryNames.Any(name => numbersByName.GetValueOrDefault(name).Minutes > 0);

    static string PathIn(string folder) => Path.Combine(folder, FileName);

    /// <summary>
    /// Reads the plan from the parents' text file, and logs its mistakes. If the file was deleted, restores the last plan that opened a
    /// category, because a new plan would open categories that the doctor has closed. At the first start, creates the file with the default
    /// minutes and instructions.
    /// </summary>
    public static TrainingPlan Read(string folder, Log log)
    {
        var path = PathIn(folder);
        var backupPath = path + ".copy";
        var isMissing = !File.Exists(path);
        if (isMissing && !File.Exists(backupPath)) return CreateDefault(path, log);
        if (isMissing) Copy(backupPath, path, log);

        // On a full disk, the file can't be restored, but its backup still counts.
        var plan = ReadExisting(isMissing ? backupPath : path, log);
        foreach (var mistake in plan.Mistakes) log.Warning($"[TrainingPlan] {FileName}: {mistake}");
        if (!isMissing && plan.IsAnyCategoryOpen) Copy(path, backupPath, log);
        return plan;
    }

    /// <summary>Copies a file, unless the target already has the same content.</summary>
    static void Copy(string source, string target, Log log)
    {
        try
        {
            var content = File.ReadAllBytes(source);
            var isUpToDate = File.Exists(target) && File.ReadAllBytes(target).SequenceEqual(content);
            if (!isUpToDate) AtomicFile.Write(target, content);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"[TrainingPlan] {source} can't be copied to {target}: {error.Message}");
        }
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
        return new(DefaultText.Split('\n'));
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
            var plan = new TrainingPlan([]);
            plan.mistakes.Insert(0, "文件打不开。如果别的程序开着它，请先关掉。");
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
        var (minutes, weeklyGames) = numbersByName.GetValueOrDefault(ShortName(category), Closed);
        return new PanelSetting
        {
            PanelKey = category.PanelKey,
            DailyMinutes = minutes,
            UsedMinutes = usedMinutes,
            RemainingMinutes = Math.Max(0, minutes - usedMinutes),
            SceneMode = weeklyGames == AllGames ? "all" : "weekly_random",
            SceneCount = weeklyGames,
        };
    }

    // ---- Reading a line ----

    static string ShortName(TrainingCategory category) => category.Title.Replace("训练", "");

    /// <summary>Converts a full-width character such as "｜" or "３", which Chinese keyboards type, to its usual form.</summary>
    static char ToAscii(char character)
    {
        const int distanceToAscii = '！' - '!';
        var isFullWidth = character is >= '！' and <= '～';
        return isFullWidth ? (char)(character - distanceToAscii) : character;
    }

    /// <summary>Stores the numbers of a line. Returns what is wrong with it, or null.</summary>
    string? AddLine(string line)
    {
        var match = ClearLine.Match(line);
        if (!match.Success)
        {
            // Such a line may forbid a training that another line opens.
            foreach (var category in CategoryNames.Where(line.Contains)) Limit(category, Closed);
            return "看不懂";
        }

        var name = match.Groups["name"].Value.Replace(OldTargetName, TargetName);
        var minutes = Number(match.Groups["minutes"]);
        var weeklyGames = match.Groups["weeklyGames"].Success ? Number(match.Groups["weeklyGames"]) : AllGames;
        var numbers = (minutes, weeklyGames);
        var hasEarlierLine = numbersByName.TryGetValue(name, out var earlierNumbers);
        var contradictsEarlierLine = hasEarlierLine && earlierNumbers != numbers;
        Limit(name, numbers);
        return contradictsEarlierLine ? "和前面的不一样" : null;
    }

    /// <summary>Stores numbers for a name. If several lines name it, the smallest numbers count, because too much training can harm.</summary>
    void Limit(string name, (int Minutes, int WeeklyGames) numbers)
    {
        var (minutes, weeklyGames) = numbersByName.GetValueOrDefault(name, numbers);
        numbersByName[name] = (Math.Min(minutes, numbers.Minutes), Math.Min(weeklyGames, numbers.WeeklyGames));
    }

    /// <summary>Returns the number that a group has matched. Parents may write one that is too large for an int.</summary>
    static int Number(Group group)
    {
        var number = double.Parse(group.Value, CultureInfo.InvariantCulture);
        return TrTimeUtil.ClampDailyMinutes(number);
    }
}
