namespace Whale.Frame;

/// <summary>Merges the child's training records on this device with those on the server, which come from all devices.</summary>
public sealed partial class TrTrainingManager
{
    const int RecentDays = 15, KeptDays = 366;
    const float ServerPatience = 10;

    List<TrainingRecord> serverRecords = [];
    List<TrainingRecord> merged = [];
    int mergedInFrame = -1;

    static string DaySetting(string day) => "training_sessions_" + day;

    /// <summary>Reads the training records of one day, for all children on this device.</summary>
    TrainingRecordList ReadDay(string day)
    {
        var read = Json.Read<TrainingRecordList>(World.AppSettings.GetText(DaySetting(day)));
        return new TrainingRecordList { records = [.. (read?.records ?? []).OfType<TrainingRecord>()], rests = read?.rests ?? [], spent = read?.spent ?? [] };
    }

    /// <summary>
    /// Returns how many seconds the child has trained in the category today. The current game is added only when it ends.
    /// </summary>
    internal int GetSpentSeconds(string panelKey) => (int)ReadDay(TrTimeUtil.GetBeijingDay()).SpentBy(Users.Child ?? 0, panelKey);

    /// <summary>
    /// Returns the signed-in child's records of the last <see cref="RecentDays"/> days on this device, with the newest first.
    /// </summary>
    public List<TrainingRecord> GetRecentRecords()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return [.. Enumerable.Range(0, RecentDays).SelectMany(back => ReadDay(TrTimeUtil.Day(today.AddDays(-back))).records).Where(IsOwn)];
    }

    /// <summary>
    /// Deletes all records except those of the latest <see cref="KeptDays"/> training days. Their age doesn't matter, because a wrong clock
    /// could make new records seem old.
    /// </summary>
    public void CleanOldRecords()
    {
        var today = DaySetting(TrTimeUtil.GetBeijingDay());
        var days = World.AppSettings.KeysWithPrefix(DaySetting("")).Where(day => day != today).OrderDescending(StringComparer.Ordinal);
        foreach (var old in days.Skip(KeptDays)) World.AppSettings.Delete(old);
        World.AppSettings.Save();
    }

    static bool IsOwn(TrainingRecord record) => record.UserId == Users.Child;

    /// <summary>
    /// Fetches the server's records and shows them merged with those of this device. If the server takes too long, shows the known records.
    /// </summary>
    public void GetMergedTrainingRecords(Action<List<TrainingRecord>> show) => Run(FetchRecords(show));

    IEnumerator<Wait> FetchRecords(Action<List<TrainingRecord>> show)
    {
        if (Users.CurrentUser != null)
        {
            var latest = Time.RealNow + ServerPatience;
            var fetch = Run(Server.GetUserTrainingRecords(records => (serverRecords, mergedInFrame) = (records, -1)));
            yield return Wait.While(() => !fetch.IsDone && Time.RealNow < latest);
        }
        show(AllRecords());
    }

    /// <summary>Returns the merged records of the device and the server.</summary>
    List<TrainingRecord> AllRecords()
    {
        if (mergedInFrame != Time.Frame) (merged, mergedInFrame) = (MergeRecords(), Time.Frame);
        return merged;
    }

    List<TrainingRecord> MergeRecords() =>
    [
        .. GetRecentRecords().Concat(serverRecords.Where(IsOwn))
            .GroupBy(record => (record.TrainingDate, record.ProjectName))
            .Select(same => same.MaxBy(record => record.Duration)!)
            .OrderByDescending(record => record.TrainingDate),
    ];

    // ---- Statistics ----

    public int GetTodayTrainingTime() => AllRecords().Where(record => record.TrainingDate == TrTimeUtil.GetBeijingDate()).Sum(record => record.Duration);

    public int GetMonthlyTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return TrainingDays().Count(day => (day.Year, day.Month) == (today.Year, today.Month));
    }

    /// <summary>Returns the child's streak of training days up to today. 0 before today's first training.</summary>
    public int GetConsecutiveTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return TrainingDays().TakeWhile((day, back) => day == today.AddDays(-back)).Count();
    }

    IEnumerable<DateTime> TrainingDays() => AllRecords().Select(record => record.TrainingDate).Distinct();

    public int GetTotalTrainingTime() => AllRecords().Sum(record => record.Duration);

    /// <summary>Returns the average minutes per day since the account was created. 0 if that date is unknown.</summary>
    public float GetAverageDailyTrainingTime()
    {
        var created = Users.CurrentUser?.GetCreatedTime() ?? DateTime.MinValue;
        var days = (TrTimeUtil.GetBeijingTime() - created).TotalDays;
        return created.Year > 2019 ? (float)(GetTotalTrainingTime() / Math.Max(1, days)) : 0;
    }

    public static string FormatTrainingTime(int minutes) => (minutes / 60, minutes % 60) switch
    {
        (0, var rest) => $"{rest}分钟",
        (var hours, 0) => $"{hours}小时",
        var (hours, rest) => $"{hours}小时{rest}分钟",
    };
}
