using System.Web;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Tests which minutes of play are recorded, even after interruptions. <see cref="UploadTests"/> tests how they reach the server.
/// </summary>
public sealed class TrainingTests : IDisposable
{
    /// <summary>Key of the category 精细刺激训练 (fine detail).</summary>
    const string FineDetail = "jingxiciji";

    readonly TestComputer computer = new();

    public TrainingTests() => computer.SignIn();

    public void Dispose() => computer.Dispose();

    /// <summary>Checks the child's records on this computer, and that the server gets the same ones.</summary>
    void AssertRecorded(params (string Game, int Minutes)[] expected)
    {
        computer.WaitForUploads();
        Assert.Equal(expected.Order(), computer.RecordsOnDevice);
        Assert.Equal(expected.Order(), computer.RecordsOnServer);
    }

    // ---- Full minutes ----

    [Fact]
    public void Several_sessions_of_a_game_become_one_record()
    {
        computer.Train(minutes: 3, "接苹果");
        computer.Train(minutes: 2, "接苹果");
        computer.Train(minutes: 1, "数一数");
        AssertRecorded(("接苹果", 5), ("数一数", 1));
        Assert.Equal(6, computer.Training.GetTodayTrainingTime());
        Assert.Equal(6, computer.Training.GetAverageDailyTrainingTime()); // This is the child's first day.
    }

    [Fact]
    public void An_upload_names_the_games_category()
    {
        computer.Train(minutes: 1);
        computer.WaitForUploads();
        var upload = computer.Network.Sent.Find(request => request.Path == "update_training.php");
        var fields = HttpUtility.ParseQueryString(upload.Fields);
        Assert.Equal("精细刺激训练", fields["training_type"]);
    }

    [Fact]
    public void Many_short_sessions_count_as_much_as_a_long_one()
    {
        const int sessions = 32;
        const int secondsPerSession = 58;
        const int fullMinutes = sessions * secondsPerSession / 60;
        for (var session = 0; session < sessions; session++) computer.TrainInCategory(FineDetail, secondsPerSession);
        computer.Wait(200); // The app sends one upload every few seconds.
        AssertRecorded((TestComputer.DefaultGame, fullMinutes));
        var minutesOfCategory = computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, FineDetail, "2026-06-01");
        Assert.Equal(fullMinutes, minutesOfCategory);
    }

    [Fact]
    public void A_minute_filled_by_several_games_counts_for_the_most_played_one()
    {
        TrainSeconds("接苹果", 59);
        TrainSeconds("数一数", 59);
        TrainSeconds("画画", 5);
        // These 123 seconds are two full minutes.
        AssertRecorded(("接苹果", 1), ("数一数", 1));
        TrainSeconds("画画", 57); // completes the third minute
        AssertRecorded(("接苹果", 1), ("数一数", 1), ("画画", 1));

        void TrainSeconds(string game, double seconds) => computer.Train(seconds / 60, game);
    }

    [Fact]
    public void All_categories_share_the_seconds_that_dont_fill_a_minute()
    {
        Train("精细刺激训练", "接苹果");
        Train("脱抑制训练", "打地鼠");
        Train("立体视训练", "投篮");
        Train("协同训练", "连线");
        AssertRecorded(("接苹果", 8), ("打地鼠", 8), ("投篮", 8), ("连线", 7));
        // The last game has completed the minute of the first one, which is recorded in its own category.
        var categories = computer.Training.GetRecentRecords().Select(record => record.TrainingType);
        Assert.Equal(["协同训练", "立体视训练", "精细刺激训练", "脱抑制训练"], categories.Order(StringComparer.Ordinal));

        void Train(string category, string game)
        {
            computer.BeginGame(game, category);
            computer.Wait(7 * 60 + 50);
            computer.Open("MainScene");
        }
    }

    // ---- When the time runs ----

    [Fact]
    public void A_games_time_scale_doesnt_change_the_recorded_minutes()
    {
        computer.BeginGame();
        computer.World.Time.Scale = 2;
        computer.Wait(180);
        computer.World.Time.Scale = 0.5f;
        computer.Wait(125);
        computer.Open("MainScene");
        AssertRecorded((TestComputer.DefaultGame, 5));
    }

    [Fact]
    public void The_time_begins_with_the_first_touch_in_the_games_own_scene()
    {
        computer.Training.PrepareTraining("精细刺激训练", "接苹果", targetSceneName: "Game");
        computer.Open("Level2");
        computer.Touch();
        computer.Wait(300); // doesn't count, because the game's first scene hasn't opened yet
        computer.Open("Game");
        computer.Wait(300); // doesn't count, because the child hasn't touched this scene yet

        computer.Touch();
        computer.Wait(65);
        computer.Open("MainScene");
        AssertRecorded(("接苹果", 1));
    }

    [Fact]
    public void The_time_continues_through_all_scenes_of_a_game()
    {
        computer.BeginGame("接苹果");
        computer.Wait(70);
        computer.Open("Level2");
        computer.Wait(60);
        computer.Open("Game");
        computer.Open("MainScene");
        AssertRecorded(("接苹果", 2));
    }

    // ---- Interruptions ----

    [Fact]
    public void A_game_killed_by_a_crash_counts_once_for_the_time_it_was_played()
    {
        computer.BeginGame("接苹果");
        computer.Wait(185);
        computer.Restart();
        computer.Restart(); // must not record the game again
        AssertRecorded(("接苹果", 3));
    }

    [Fact]
    public void A_game_counts_if_the_window_is_closed()
    {
        computer.BeginGame("接苹果");
        computer.Wait(61);
        computer.World.ShutDown();
        computer.Restart();
        AssertRecorded(("接苹果", 1));
    }

    [Fact]
    public void Time_played_before_midnight_or_sleep_counts_for_its_own_day()
    {
        computer.BeginGameInCategory(FineDetail);
        computer.Wait(610);
        computer.SetClock(2026, 6, 2);
        computer.Touch();
        computer.Wait(250);
        // The computer sleeps until the third day.
        computer.World.ReportMinimised(true);
        computer.SetClock(2026, 6, 3);
        computer.World.ReportMinimised(false);
        computer.Open("MainScene");
        computer.WaitForUploads();

        var records = computer.Training.GetRecentRecords().Select(record => $"{record.TrainingDateStr}: {record.Duration}");
        Assert.Equal(["2026-06-02: 4", "2026-06-01: 10"], records);
        Assert.Equal(10, MinutesOfCategory("2026-06-01"));
        Assert.Equal(4, MinutesOfCategory("2026-06-02"));
        const int fullTime = 30 * 60;
        Assert.Equal(fullTime, computer.CategoryTime.GetRemainingSeconds(FineDetail)); // on the third day

        int MinutesOfCategory(string day) =>
            computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, FineDetail, day);
    }

    [Theory]
    [InlineData("during the game")]
    [InlineData("after a crash")]
    public void Minutes_played_with_a_clock_years_behind_count_for_the_day_of_its_correction(string timeOfCorrection)
    {
        computer.SetClock(2000, 1, 1);
        computer.BeginGameInCategory(FineDetail);
        computer.Wait(185);
        computer.SetClock(2026, 6, 2);
        if (timeOfCorrection == "after a crash") computer.Restart();
        else computer.Open("MainScene");

        var record = Assert.Single(computer.Training.GetRecentRecords());
        Assert.Equal("2026-06-02: 3", $"{record.TrainingDateStr}: {record.Duration}");
    }

    // ---- Saved records ----

    [Fact]
    public void Null_entries_in_stored_lists_are_ignored()
    {
        computer.World.AppSettings.Set("training_sessions_2026-06-01", """{"records":[null],"rests":null}""");
        computer.World.AppSettings.Set("pending_syncs", """{"syncs":[null]}""");
        computer.World.AppSettings.Save();
        computer.Restart();
        computer.Train(2);
        AssertRecorded((TestComputer.DefaultGame, 2));
    }

    [Fact]
    public void The_device_keeps_todays_records_and_those_of_the_latest_366_other_days()
    {
        // The child has trained on every second day, so these records span two years.
        var firstDay = new DateTime(2026, 6, 2);
        var trainingDays = Enumerable.Range(0, 367).Select(index => firstDay.AddDays(2 * index)).ToArray();
        foreach (var day in trainingDays) AddEmptyRecords(day);
        computer.World.AppSettings.Save();

        // With a clock that is years behind, today seems to be the oldest day.
        computer.SetClock(2000, 1, 1);
        computer.Train(1);
        computer.Restart(); // At each start, the app deletes old records.
        Assert.True(HasRecords(new DateTime(2000, 1, 1)));
        Assert.False(HasRecords(trainingDays[0]));
        Assert.True(HasRecords(trainingDays[1]));

        void AddEmptyRecords(DateTime day) => computer.World.AppSettings.Set(SettingOf(day), "{}");
        bool HasRecords(DateTime day) => computer.World.AppSettings.Has(SettingOf(day));
        static string SettingOf(DateTime day) => $"training_sessions_{TrTimeUtil.DateText(day)}";
    }
}
