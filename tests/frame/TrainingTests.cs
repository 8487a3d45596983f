using System.Web;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that training sessions are recorded on the device and on the server, even after interruptions.</summary>
public sealed class TrainingTests : IDisposable
{
    /// <summary>Key of the category 精细刺激训练 (fine detail).</summary>
    const string FineDetail = "jingxiciji";

    /// <summary>Key of the category 立体视训练 (stereopsis).</summary>
    const string Stereopsis = "litishi";

    readonly TestComputer computer = new();

    public TrainingTests()
    {
        computer.SignIn();
        computer.WaitForUploads();
    }

    /// <summary>The child's records on this computer: the name of each game and its minutes. A record calls the game a project.</summary>
    IEnumerable<(string Game, int Minutes)> RecordsOnDevice =>
        computer.Training.GetRecentRecords().Select(record => (record.ProjectName, record.Duration));

    public void Dispose() => computer.Dispose();

    /// <summary>Returns the ids of all uploads to this path.</summary>
    IEnumerable<string?> RequestIds(string path) => computer.Network.Sent
        .Where(request => request.Path == path)
        .Select(request => HttpUtility.ParseQueryString(request.Fields)["request_id"]);

    // ---- What is recorded ----

    [Fact]
    public void A_training_is_recorded_on_the_device_and_on_the_server()
    {
        computer.Train(minutes: 3.5, "接苹果");
        computer.Train(minutes: 2, "接苹果");
        computer.Train(minutes: 1.9, "数一数");
        computer.WaitForUploads();

        // The child has played for 5.5 and 1.9 minutes. The half minute of the first game completes the second minute of the other one.
        Assert.Equal([("接苹果", 5), ("数一数", 2)], RecordsOnDevice);
        Assert.Equal([("接苹果", 5), ("数一数", 2)], computer.RecordsOnServer);
        Assert.Equal(7, computer.Training.GetTodayTrainingTime());
        Assert.Equal(7, computer.Training.GetAverageDailyTrainingTime());
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        var upload = computer.Network.Sent.Find(request => request.Path == "update_training.php");
        Assert.Equal("精细刺激训练", HttpUtility.ParseQueryString(upload.Fields)["training_type"]);
    }

    [Fact]
    public void Many_short_sessions_count_as_much_as_a_long_one()
    {
        // Together, these sessions last 30 full minutes and 56 seconds.
        for (var session = 0; session < 32; session++) computer.TrainInCategory(FineDetail, seconds: 58);
        // The app sends one upload every few seconds.
        computer.Wait(200);
        Assert.Equal([(TestComputer.DefaultGame, 30)], RecordsOnDevice);
        Assert.Equal([(TestComputer.DefaultGame, 30)], computer.RecordsOnServer);
        var minutesOfCategory = computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, FineDetail, "2026-06-01");
        Assert.Equal(30, minutesOfCategory);
    }

    [Fact]
    public void A_minute_filled_by_several_games_counts_for_the_most_played_one()
    {
        TrainSeconds("接苹果", 59);
        TrainSeconds("数一数", 59);
        TrainSeconds("画画", 5);
        // Together, these are 123 s, so two full minutes. They count for the two games that were played longest.
        Assert.Equal([("接苹果", 1), ("数一数", 1)], RecordsOnDevice);
        // Now there is a third minute.
        TrainSeconds("画画", 57);
        Assert.Equal([("接苹果", 1), ("数一数", 1), ("画画", 1)], RecordsOnDevice);
        computer.WaitForUploads();
        Assert.Equal(3, computer.RecordsOnServer.Count);

        void TrainSeconds(string project, double seconds) => computer.Train(seconds / 60, project);
    }

    [Fact]
    public void A_games_time_scale_doesnt_change_the_recorded_minutes()
    {
        computer.BeginGame();
        computer.World.Time.Scale = 2;
        computer.Wait(185);
        computer.World.Time.Scale = 0.5f;
        computer.Wait(120);
        computer.Open("MainScene");
        Assert.Equal([(TestComputer.DefaultGame, 5)], RecordsOnDevice);
    }

    [Fact]
    public void Only_the_prepared_scene_starts_a_training_and_other_scenes_continue_it()
    {
        computer.Training.PrepareTraining("精细刺激训练", "选角色", "Game");
        // This time doesn't count, because another scene is open.
        computer.Open("Level2");
        computer.Touch();
        computer.Wait(300);
        // This time doesn't count either, because the child hasn't touched the prepared scene yet.
        computer.Open("Game");
        computer.Wait(300);

        // The training starts here.
        computer.Touch();
        computer.Wait(70);
        computer.Open("Level2");
        computer.Wait(60);
        computer.Open("Game"); // The prepared scene has opened before, so it doesn't start another training.
        computer.Open("MainScene");
        Assert.Equal([("选角色", 2)], RecordsOnDevice);
    }

    // ---- Interruptions ----

    [Fact]
    public void A_killed_or_closed_game_counts_for_the_time_it_was_played()
    {
        computer.BeginGame("被杀掉");
        computer.Wait(185);
        computer.Restart();
        // The second start must not count the session again.
        computer.Restart();
        Assert.Equal([("被杀掉", 3)], RecordsOnDevice);

        computer.BeginGame("关窗口");
        computer.Wait(61);
        computer.World.ShutDown();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Equal([("被杀掉", 3), ("关窗口", 1)], RecordsOnDevice);
        Assert.Equal([("关窗口", 1), ("被杀掉", 3)], computer.RecordsOnServer); // sorted by name
    }

    [Fact]
    public void Time_played_before_midnight_or_sleep_counts_for_its_own_day()
    {
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(610);
        computer.SetClock(2026, 6, 2, utcHour: 8);
        computer.Wait(250);
        // The computer sleeps until the third day.
        computer.World.ReportMinimised(true);
        computer.SetClock(2026, 6, 3, utcHour: 8);
        computer.World.ReportMinimised(false);
        computer.Open("MainScene");
        computer.WaitForUploads();

        var records = computer.Training.GetRecentRecords().Select(record => $"{record.TrainingDateStr} {record.Duration}");
        Assert.Equal(["2026-06-02 4", "2026-06-01 10"], records);
        var database = computer.Network.Database;
        Assert.Equal(10, database.GetPanelUsage(computer.ChildIdOnServer, Stereopsis, "2026-06-01"));
        Assert.Equal(4, database.GetPanelUsage(computer.ChildIdOnServer, Stereopsis, "2026-06-02"));
        // On the third day, the child hasn't played yet. By default, each category may be played for 30 minutes per day.
        const int fullTime = 30 * 60;
        Assert.Equal(fullTime, computer.CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Fact]
    public void Null_entries_in_stored_lists_are_ignored()
    {
        computer.World.AppSettings.Set("training_sessions_2026-06-01", """{"records":[null],"rests":null}""");
        computer.World.AppSettings.Set("pending_syncs", """{"syncs":[null]}""");
        computer.World.AppSettings.Save();
        computer.Restart();
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], RecordsOnDevice);
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
    }

    [Fact]
    public void The_device_keeps_the_records_of_366_training_days_even_if_the_clock_is_set_back()
    {
        // According to the clock, the child has trained on every second day from June 2026 to June 2028. The app deletes only the first of
        // these days.
        const int recordedDays = 367;
        var firstDay = new DateTime(2026, 6, 2);
        for (var i = 0; i < recordedDays; i++) computer.World.AppSettings.Set(SettingOf(firstDay.AddDays(2 * i)), "{}");
        computer.World.AppSettings.Save();

        // The clock is set back, so today is a day in the year 2000. Its records are kept in addition to the 366 others.
        computer.SetClock(2000, 1, 1, utcHour: 8);
        computer.Train(1);
        computer.Restart();
        Assert.True(HasRecords(new(2000, 1, 1)));
        Assert.False(HasRecords(firstDay));
        Assert.True(HasRecords(firstDay.AddDays(2)));

        static string SettingOf(DateTime day) => $"training_sessions_{TrTimeUtil.DateText(day)}";
        bool HasRecords(DateTime day) => computer.World.AppSettings.Has(SettingOf(day));
    }

    // ---- Uploads ----

    [Theory]
    [InlineData("the network is down")]
    [InlineData("responses get lost")]
    [InlineData("the server refuses")]
    public void A_failed_upload_arrives_later_and_counts_once(string trouble)
    {
        switch (trouble)
        {
            case "the network is down":
                computer.Network.IsDown = true;
                break;
            case "responses get lost":
                computer.Network.LosesResponse = _ => true;
                break;
            case "the server refuses":
                computer.Network.Fake("""{"success":false}""");
                break;
        }
        computer.Train(3);
        computer.WaitForUploads();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Contains(computer.Uploads.GetPendingSyncs(), item => item.Type == "training");
        Assert.InRange(RequestIds("update_training.php").Count(), 2, 8);

        computer.Network.IsDown = false;
        computer.Network.LosesResponse = _ => false;
        computer.Network.StopFaking();
        computer.Restart();
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 3)], computer.RecordsOnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        Assert.Single(RequestIds("update_training.php").Distinct());
    }

    /// <summary>
    /// The log mustn't contain a server's messages, because they may include the child's password, and families may share the log.
    /// </summary>
    [Fact]
    public void Server_messages_are_kept_out_of_the_log()
    {
        var log = new List<string>();
        computer.World.Log.Written += entry => log.Add(entry.Text);
        computer.Network.Fake("""{"success":false,"message":"secret is wrong"}""");
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Contains(log, line => line.Contains("同步失败"));
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    [Fact]
    public void Waiting_uploads_are_sent_gradually_and_a_bad_one_doesnt_block_the_others()
    {
        const string damagedData = "not JSON";
        computer.Uploads.SavePendingSync("training", damagedData, computer.ChildIdOnServer);
        computer.Network.IsDown = true;
        for (var game = 1; game <= 12; game++) computer.Train(1.1, $"第{game}个");
        computer.Network.IsDown = false;
        computer.Restart();

        // The app sends a training at most every three seconds.
        computer.Wait(20);
        Assert.InRange(computer.RecordsOnServer.Count, 3, 7);
        computer.Wait(40);
        Assert.Equal(12, computer.RecordsOnServer.Count);
        var badUpload = Assert.Single(computer.Uploads.GetPendingSyncs());
        Assert.Equal(damagedData, badUpload.Data);
    }

    [Fact]
    public void An_expired_session_is_renewed_with_the_saved_password()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        // A session elsewhere ends the one on this computer.
        computer.Network.Database.OpenSession(computer.ChildIdOnServer);
        computer.Train(2);
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 2)], computer.RecordsOnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    /// <summary>
    /// Servers confirm this upload in many ways, even with an empty text. Only a refusal or a web page means that it hasn't arrived.
    /// </summary>
    [Theory]
    [InlineData("ok", false)]
    [InlineData("", false)]
    [InlineData("1", false)]
    [InlineData("更新成功", false)]
    [InlineData("""{"message":"saved"}""", false)]
    [InlineData("""{"success":1}""", false)]
    [InlineData("""{"success":false}""", true)]
    [InlineData("""{"success":0}""", true)]
    [InlineData("""{"success":"0"}""", true)]
    [InlineData("<html>Please sign in to this network</html>", true)]
    public void A_panels_minutes_are_sent_until_the_server_accepts_them(string response, bool isSentAgain)
    {
        computer.Network.Fake("api/update_panel_usage.php", response);
        computer.TrainInCategory(Stereopsis, seconds: 130);
        computer.WaitForUploads();
        Assert.Equal(isSentAgain, RequestIds("api/update_panel_usage.php").Count() > 1);
    }

    // ---- Several children and servers ----

    [Fact]
    public void Children_who_play_the_same_game_on_one_day_keep_their_own_records()
    {
        computer.Network.IsDown = true;
        computer.Train(2.9, "画画");
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        computer.Train(1.9, "画画");
        computer.WaitForUploads();
        Assert.Equal([("画画", 1)], RecordsOnDevice);
        Assert.Equal([("画画", 1)], computer.RecordsOnServer);

        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal([("画画", 2)], RecordsOnDevice);
        Assert.Equal([("画画", 2)], computer.RecordsOnServer);
    }

    [Fact]
    public void Children_get_their_own_records_back_after_the_accounts_were_lost()
    {
        computer.Train(2, "哥哥的");
        var brother = computer.World.PlayerId;
        computer.SignIn("妹妹");
        computer.Train(1, "妹妹的");
        // The accounts are in the server's database. The app's settings contain a copy of each child's id and experience, in case the
        // database is lost. Older versions had no such copy. After an update, the app creates it at the first start.
        DeleteCopyOfAccounts();
        computer.Restart();
        computer.DamageAccountsAndRestart();

        computer.SignIn("弟弟");
        Assert.Empty(RecordsOnDevice);
        computer.SignIn("妹妹", "a new password");
        Assert.Equal([("妹妹的", 1)], RecordsOnDevice);
        computer.SignIn();
        Assert.Equal([("哥哥的", 2)], RecordsOnDevice);
        // His whale is back, too, with the experience for his first sign-in.
        const int rewardForSigningIn = 10;
        Assert.Equal(rewardForSigningIn, computer.PetWhale.Growth.experience);

        void DeleteCopyOfAccounts()
        {
            computer.World.AppSettings.Delete("ChildrenOfOwnServer");
            // The experience is stored like the setting of a game with this name.
            computer.World.AppSettings.ForGame(brother, "Whale.Frame").Delete("LocalExperience");
            computer.World.AppSettings.Save();
        }
    }

    [Fact]
    public void Children_of_two_servers_are_never_confused()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.IsDown = true;
        computer.Train(2, "家里的");
        computer.MoveToServer("clinic");
        Assert.Null(computer.Users.CurrentUser);
        Assert.Equal("", computer.Users.SessionCookie);
        Assert.Equal("", TrUserPrefs.GetLoginInfo()!.Value.password);

        computer.SignIn("小红");
        computer.Train(1, "医院的");
        computer.WaitForUploads();
        Assert.Equal([("医院的", 1)], computer.RecordsOnServer);
        Assert.Equal([("医院的", 1)], RecordsOnDevice);
        // The computer gives children of a second server negative ids. The ids from the first server are all positive, so no two are equal.
        Assert.Equal(-1, computer.World.PlayerId);

        computer.MoveToServer("embedded"); // the name in the address of the app's own server
        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal([("家里的", 2)], computer.RecordsOnServer);
        Assert.Equal([("家里的", 2)], RecordsOnDevice);
    }

    // ---- The personal page ----

    [Fact]
    public void Records_are_fetched_even_if_the_clock_was_years_ahead_at_the_first_sign_in()
    {
        computer.SetClock(2031, 6, 1, utcHour: 9);
        computer.SignIn("小红");
        computer.SetClock(2026, 6, 1, utcHour: 9);
        computer.Training.GetMergedTrainingRecords(_ => { });
        // The account's date of creation is in the future, so the app fetches the records of the last year instead.
        Assert.Contains("start_date=2025-06-01", computer.Network.Sent[^1].Fields);
    }

    [Fact]
    public void The_personal_page_counts_days_in_Beijing_and_includes_other_devices()
    {
        // In Beijing, these are already the 30th of June and the 1st of July.
        computer.SetClock(2026, 6, 29, utcHour: 17);
        computer.Train(5);
        computer.SetClock(2026, 6, 30, utcHour: 17);
        computer.Train(7);
        computer.Network.Fake("get_training_records.php", """
            {"success":true,"data":[
                {"training_date":"2026-07-01 10:15:00","project_name":"接苹果","total_minutes":"4"},
                {"training_date":"2026-06-29","project_name":"平板上","total_minutes":50},
                {"training_date":"2026-06-27","project_name":"平板上","total_minutes":8}]}
            """);
        var shownRecords = new List<TrainingRecord>();
        computer.Training.GetMergedTrainingRecords(records => shownRecords = records);
        computer.Wait(1);

        var request = computer.Network.Sent.FindLast(request => request.Path == "get_training_records.php");
        Assert.Contains("end_date=2026-07-01", request.Fields);
        // On the 1st of July, this computer has 7 minutes and the server 4. The larger number counts.
        var shownMinutes = shownRecords.Select(record => $"{record.TrainingDateStr} {record.Duration}");
        Assert.Equal(["2026-07-01 7", "2026-06-30 5", "2026-06-29 50", "2026-06-27 8"], shownMinutes);
        Assert.Equal(7, computer.Training.GetTodayTrainingTime());
        Assert.Equal(1, computer.Training.GetMonthlyTrainingDays());
        Assert.Equal(3, computer.Training.GetConsecutiveTrainingDays());
        Assert.Equal(70, computer.Training.GetTotalTrainingTime());
        // The account was created a month before.
        Assert.Equal(70 / 30f, computer.Training.GetAverageDailyTrainingTime(), 0.1f);
    }
}
