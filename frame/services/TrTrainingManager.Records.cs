namespace Whale.Frame;

/// <summary>Merges the child's training records on this device with those on the server, which come from all devices.</summary>
public sealed partial class TrTrainingManager
{
    /// <summary>Number of days that the main page lists.</summary>
    internal const int RecentDays = 15;

    /// <summary>
    /// The records of this many training days are stored on this device, for the totals and the streak. If the clock was ahead for some
    /// time, the records from then have dates in the future. They mustn't displace the recent ones.
    /// </summary>
    const int KeptDays = 366;

    const string DaySettingPrefix = "training_sessions_";

    /// <summary>
    /// Cache for <see cref="GetStoredRecords"/>: the records of each day on this device, for all children. Reading a whole year can take
    /// longer than a frame.
    /// </summary>
    readonly Dictionary<string, List<TrainingRecord>> recordsByDay = [];

    /// <summary>The records that the server has sent last. They may belong to a child who was signed in before.</summary>
    List<TrainingRecord> serverRecords = [];

    /// <summary>Cache for <see cref="AllRecords"/>, valid for one frame. Null if the records have changed within this frame.</summary>
    List<TrainingRecord>? cachedMergedRecords;

    /// <summary>Number of the frame in which <see cref="cachedMergedRecords"/> were merged.</summary>
    int mergedInFrame;

    /// <summary>Name of the setting that stores the records of one day.</summary>
    static string DaySetting(string day) => DaySettingPrefix + day;

    /// <summary>Reads the training records of one day, for all children on this device.</summary>
    TrainingRecordList ReadDay(string day)
    {
        var stored = Json.Read<TrainingRecordList>(World.AppSettings.GetText(DaySetting(day)));
        var storedRecords = stored?.records ?? [];
        return new TrainingRecordList
        {
            // A damaged list may contain null.
            records = [.. storedRecords.OfType<TrainingRecord>()],
            unrecordedSeconds = stored?.unrecordedSeconds ?? [],
            spentSeconds = stored?.spentSeconds ?? [],
        };
    }

    /// <summary>Returns how many seconds the child has trained in the category today, including the open game.</summary>
    internal int GetSpentSeconds(string panelKey)
    {
        var today = TrTimeUtil.GetBeijingDateText();
        var spentSeconds = ReadDay(today).GetSpentSeconds(Users.ChildId ?? 0, panelKey);
        if (currentSession is { } session && session.Day == today && session.PanelKey == panelKey) spentSeconds += session.PanelSeconds;
        return (int)spentSeconds;
    }

    /// <summary>
    /// Returns the signed-in child's records of the last <see cref="RecentDays"/> days on this device, with the newest first.
    /// </summary>
    public List<TrainingRecord> GetRecentRecords()
    {
        var today = TrTimeUtil.GetBeijingDate();
        var days = Enumerable.Range(0, RecentDays).Select(daysAgo => ReadDay(TrTimeUtil.DateText(today.AddDays(-daysAgo))));
        return [.. days.SelectMany(day => day.records).Where(IsOwn)];
    }

    /// <summary>
    /// Returns the signed-in child's records of all days on this device, except for dates in the future, which come from a wrong clock.
    /// </summary>
    List<TrainingRecord> GetStoredRecords()
    {
        var today = TrTimeUtil.GetBeijingDateText();
        var daySettings = World.AppSettings.KeysWithPrefix(DaySettingPrefix);
        var storedDays = daySettings.Select(setting => setting[DaySettingPrefix.Length..]);
        var daysUntilToday = storedDays.Where(day => string.CompareOrdinal(day, today) <= 0);
        return [.. daysUntilToday.SelectMany(RecordsOf).Where(IsOwn)];
    }

    List<TrainingRecord> RecordsOf(string day)
    {
        if (!recordsByDay.TryGetValue(day, out var records)) recordsByDay[day] = records = ReadDay(day).records;
        return records;
    }

    /// <summary>
    /// Deletes all records except today's and those of the latest <see cref="KeptDays"/> other training days. Their age doesn't matter,
    /// because a wrong clock could make new records seem old. With a clock that is behind, even today could be the oldest day.
    /// </summary>
    public void CleanOldRecords()
    {
        var settingOfToday = DaySetting(TrTimeUtil.GetBeijingDateText());
        var otherSettings = World.AppSettings.KeysWithPrefix(DaySettingPrefix).Where(setting => setting != settingOfToday);
        var oldSettings = otherSettings.OrderDescending(StringComparer.Ordinal).Skip(KeptDays);
        foreach (var setting in oldSettings) World.AppSettings.Delete(setting);
        World.AppSettings.Save();
    }

    static bool IsOwn(TrainingRecord record) => record.UserId == Users.ChildId;

    /// <summary>
    /// Shows the known records immediately, and again as soon as the server has sent its own. A slow server may need many seconds.
    /// </summary>
    public void GetMergedTrainingRecords(Action<List<TrainingRecord>> show)
    {
        show(AllRecords());
        if (Users.CurrentUser == null) return;
        Run(Server.GetUserTrainingRecords(records =>
        {
            serverRecords = records;
            ClearRecordCache();
            show(AllRecords());
        }));
    }

    /// <summary>
    /// Returns the merged records of the device and the server, with the newest first. They are merged only once per frame, because a page
    /// needs them for several numbers.
    /// </summary>
    List<TrainingRecord> AllRecords()
    {
        if (cachedMergedRecords == null || mergedInFrame != Time.Frame)
        {
            cachedMergedRecords = MergeRecords();
            mergedInFrame = Time.Frame;
        }
        return cachedMergedRecords;
    }

    /// <summary>Call this when records have changed, so that they are merged again when they are next needed.</summary>
    void ClearRecordCache() => cachedMergedRecords = null;

    /// <summary>
    /// Merges the records. If both the device and the server have one for a game and a day, the one with more minutes counts, because the
    /// other lacks some uploads or the training on other devices.
    /// </summary>
    List<TrainingRecord> MergeRecords()
    {
        var recordsByDayAndGame = GetStoredRecords()
            .Concat(serverRecords.Where(IsOwn))
            .GroupBy(record => (record.TrainingDate, record.ProjectName));
        var longestRecords = recordsByDayAndGame.Select(records => records.MaxBy(record => record.Duration)!);
        return [.. longestRecords.OrderByDescending(record => record.TrainingDate)];
    }

    // ---- Statistics ----

    /// <summary>Returns the minutes that the child has trained today.</summary>
    public int GetTodayTrainingTime()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return AllRecords().Where(record => record.TrainingDate == today).Sum(record => record.Duration);
    }

    public int GetMonthlyTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return TrainingDays().Count(day => day.Year == today.Year && day.Month == today.Month);
    }

    /// <summary>Returns the child's streak of training days up to today. 0 before today's first training.</summary>
    public int GetConsecutiveTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        // Each day occurs once, with the newest first. So during a streak, a day's index is the number of days that have passed since then.
        return TrainingDays().TakeWhile((day, index) => day == today.AddDays(-index)).Count();
    }

    /// <summary>Returns the days on which the child has trained, with the newest first.</summary>
    IEnumerable<DateTime> TrainingDays() => AllRecords().Select(record => record.TrainingDate).Distinct();

    /// <summary>Returns the minutes that the child has trained on all days.</summary>
    public int GetTotalTrainingTime() => AllRecords().Sum(record => record.Duration);

    /// <summary>
    /// Returns the average minutes per day, from the day on which the account was created until today. 0 if that day is unknown.
    /// </summary>
    public float GetAverageDailyTrainingTime()
    {
        if (Users.CurrentUser is not { HasCreatedTime: true } user) return 0;
        var today = TrTimeUtil.GetBeijingDate();
        // The account can be newer than the records, because parents create it again to replace a forgotten password.
        var firstDay = TrainingDays().Append(user.GetCreatedTime().Date).Append(today).Min();
        var days = (today - firstDay).Days + 1;
        return (float)GetTotalTrainingTime() / days;
    }

    /// <summary>Returns a text such as "1小时5分钟", without a part that is 0.</summary>
    public static string FormatTrainingTime(int minutes)
    {
        var hours = minutes / 60;
        var rest = minutes % 60;
        if (hours == 0) return $"{rest}分钟";
        return rest == 0 ? $"{hours}小时" : $"{hours}小时{rest}分钟";
    }
}
