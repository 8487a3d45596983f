namespace Whale.Frame;

/// <summary>The child's days: what this device has recorded, and what the server knows from all devices.</summary>
public sealed partial class TrTrainingManager
{
    const int RecentDays = 15, KeptDays = 366;
    const float ServerPatience = 10;

    List<TrainingRecord> serverRecords = [];
    List<TrainingRecord> merged = [];
    int mergedInFrame = -1;

    static string DaySetting(string day) => "training_sessions_" + day;

    /// <summary>A day of all children who train on this device.</summary>
    TrainingRecordList ReadDay(string day)
    {
        var read = Json.Read<TrainingRecordList>(World.AppSettings.GetText(DaySetting(day)));
        return new TrainingRecordList { records = [.. (read?.records ?? []).OfType<TrainingRecord>()], rests = read?.rests ?? [], spent = read?.spent ?? [] };
    }

    /// <summary>How much of a panel's time the child has spent today, in all games that are over.</summary>
    internal int GetSpentSeconds(string panelKey) => (int)ReadDay(TrTimeUtil.GetBeijingDay()).SpentBy(Users.Child ?? 0, panelKey);

    /// <summary>The signed-in child's records of the last days on this device, newest first.</summary>
    public List<TrainingRecord> GetRecentRecords()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return [.. Enumerable.Range(0, RecentDays).SelectMany(back => ReadDay(TrTimeUtil.Day(today.AddDays(-back))).records).Where(IsOwn)];
    }

    /// <summary>
    /// Keeps today and a year of other days that have a record: so many that the real ones are still among them when the clock has been
    /// wrong for months.
    /// </summary>
    public void CleanOldRecords()
    {
        var today = DaySetting(TrTimeUtil.GetBeijingDay());
        var days = World.AppSettings.KeysWithPrefix(DaySetting("")).Where(day => day != today).OrderDescending(StringComparer.Ordinal);
        foreach (var old in days.Skip(KeptDays)) World.AppSettings.Delete(old);
        World.AppSettings.Save();
    }

    static bool IsOwn(TrainingRecord record) => record.UserId == Users.Child;

    /// <summary>Asks the server anew and shows its records merged with the device's; after a while it shows the device's alone.</summary>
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

    /// <summary>
    /// For each game and day the longer of the two records: the server lacks what still waits in the queue, the device what was
    /// played elsewhere. That is years of records, and a page asks for them many times: they are merged once a frame.
    /// </summary>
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

    // ---- What the personal page tells ----

    public int GetTodayTrainingTime() => AllRecords().Where(record => record.TrainingDate == TrTimeUtil.GetBeijingDate()).Sum(record => record.Duration);

    public int GetMonthlyTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return TrainingDays().Count(day => (day.Year, day.Month) == (today.Year, today.Month));
    }

    /// <summary>Days in a row up to today; 0 before today's first training.</summary>
    public int GetConsecutiveTrainingDays()
    {
        var today = TrTimeUtil.GetBeijingDate();
        return TrainingDays().TakeWhile((day, back) => day == today.AddDays(-back)).Count();
    }

    IEnumerable<DateTime> TrainingDays() => AllRecords().Select(record => record.TrainingDate).Distinct();

    public int GetTotalTrainingTime() => AllRecords().Sum(record => record.Duration);

    /// <summary>Minutes a day since the account was made; 0 when nobody knows when that was.</summary>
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
