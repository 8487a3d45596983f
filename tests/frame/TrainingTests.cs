using System.Web;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that training sessions are recorded on the device and on the server, even after interruptions.</summary>
public sealed class TrainingTests : IDisposable
{
    readonly TestComputer computer = new();

    public TrainingTests()
    {
        computer.SignIn();
        computer.Wait(10);
    }

    public void Dispose() => computer.Dispose();

    IEnumerable<(string, int)> Recorded => computer.Training.GetRecentRecords().Select(record => (record.ProjectName, record.Duration));

    IEnumerable<string?> Ids(string path) =>
        computer.Network.Sent.Where(request => request.Path == path).Select(request => HttpUtility.ParseQueryString(request.Form)["request_id"]);

    [Fact]
    public void A_training_is_recorded_on_the_device_and_on_the_server()
    {
        computer.Train(3.5);
        computer.Train(2);
        computer.Train(1.9, "数一数");
        computer.Wait(5);

        Assert.Equal([("接苹果", 5), ("数一数", 2)], Recorded);
        Assert.Equal([("接苹果", 5), ("数一数", 2)], computer.OnServer);
        Assert.Equal((7, 7), (computer.Training.GetTodayTrainingTime(), computer.Training.GetAverageDailyTrainingTime()));
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        var upload = computer.Network.Sent.Find(request => request.Path == "update_training.php");
        Assert.Equal("精细刺激训练", HttpUtility.ParseQueryString(upload.Form)["training_type"]);
    }

    [Fact]
    public void Records_are_fetched_even_if_the_clock_was_years_ahead_at_the_first_sign_in()
    {
        computer.MoveTo(new(2031, 6, 1, 9, 0, 0, TimeSpan.Zero));
        computer.SignIn("小红");
        computer.MoveTo(new(2026, 6, 1, 9, 0, 0, TimeSpan.Zero));
        computer.Training.GetMergedTrainingRecords(_ => { });
        Assert.Contains("start_date=2025-06-01", computer.Network.Sent[^1].Form);
    }

    [Fact]
    public void Many_short_sessions_count_as_much_as_a_long_one()
    {
        for (var trial = 0; trial < 32; trial++)
        {
            computer.Enter();
            computer.Panels.StartPanelTraining("jingxiciji");
            computer.Wait(58);
            computer.Open("MainScene");
        }
        computer.Wait(200);
        Assert.Equal([("接苹果", 30)], Recorded);
        Assert.Equal([("接苹果", 30)], computer.OnServer);
        Assert.Equal(30, computer.Network.Database.GetPanelUsage(computer.Users.CurrentUser!.id, "jingxiciji", "2026-06-01"));
    }

    [Fact]
    public void A_minute_filled_by_several_games_counts_for_the_most_played_one()
    {
        foreach (var (game, seconds) in new[] { ("接苹果", 59), ("数一数", 59), ("画画", 5) }) computer.Train(seconds / 60.0, game);
        Assert.Equal([("接苹果", 1), ("数一数", 1)], Recorded);
        computer.Train(57 / 60.0, "画画");
        Assert.Equal([("接苹果", 1), ("数一数", 1), ("画画", 1)], Recorded);
        computer.Wait(20);
        Assert.Equal(3, computer.OnServer.Count);
    }

    [Fact]
    public void A_games_time_scale_doesnt_change_the_recorded_minutes()
    {
        computer.Enter();
        computer.World.Time.Scale = 2;
        computer.Wait(185);
        computer.World.Time.Scale = 0.5f;
        computer.Wait(120);
        computer.Open("MainScene");
        Assert.Equal([("接苹果", 5)], Recorded);
    }

    [Fact]
    public void Only_the_prepared_scene_starts_a_training_and_other_scenes_continue_it()
    {
        computer.Training.PrepareTraining("精细刺激训练", "选角色", "Game");
        computer.Open("Level2");
        computer.Touch();
        computer.Wait(300);
        computer.Open("Game");
        computer.Wait(300);
        computer.Touch();
        computer.Wait(70);
        computer.Open("Level2");
        computer.Wait(60);
        computer.Open("Game");
        computer.Open("MainScene");
        Assert.Equal([("选角色", 2)], Recorded);
    }

    [Fact]
    public void A_killed_or_closed_game_counts_for_the_time_it_was_played()
    {
        computer.Enter("被杀掉");
        computer.Wait(185);
        computer.Start();
        computer.Start();
        Assert.Equal([("被杀掉", 3)], Recorded);

        computer.Enter("关窗口");
        computer.Wait(61);
        computer.World.ShutDown();
        computer.Start();
        computer.Wait(10);
        Assert.Equal([("被杀掉", 3), ("关窗口", 1)], Recorded);
        Assert.Equal([("关窗口", 1), ("被杀掉", 3)], computer.OnServer);
    }

    [Fact]
    public void Time_played_before_midnight_or_sleep_counts_for_its_own_day()
    {
        computer.Enter();
        computer.Panels.StartPanelTraining("litishi");
        computer.Wait(610);
        computer.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        computer.Wait(250);
        computer.World.Pause(true);
        computer.MoveTo(new(2026, 6, 3, 8, 0, 0, TimeSpan.Zero));
        computer.World.Pause(false);
        computer.Open("MainScene");
        computer.Wait(20);

        Assert.Equal(["2026-06-02 4", "2026-06-01 10"], computer.Training.GetRecentRecords().Select(record => $"{record.TrainingDateStr} {record.Duration}"));
        Assert.Equal([10, 4], ((string[])["2026-06-01", "2026-06-02"]).Select(day => computer.Network.Database.GetPanelUsage(computer.Users.CurrentUser!.id, "litishi", day)));
        Assert.Equal(1800, computer.Panels.GetRemainingSeconds("litishi"));
    }

    [Theory]
    [InlineData("the network is down")]
    [InlineData("answers get lost")]
    [InlineData("the server refuses")]
    public void A_failed_upload_arrives_later_and_counts_once(string trouble)
    {
        computer.Network.IsDown = trouble == "the network is down";
        computer.Network.LosesAnswer = _ => trouble == "answers get lost";
        computer.Network.Answer = path => trouble == "the server refuses" ? """{"success":false}""" : null;
        computer.Train(3);
        computer.Wait(20);
        computer.Start();
        computer.Wait(20);
        Assert.Contains(computer.Uploads.GetPendingSyncs(), item => item.Type == "training");
        Assert.InRange(Ids("update_training.php").Count(), 2, 8);

        (computer.Network.IsDown, computer.Network.LosesAnswer) = (false, _ => false);
        computer.Network.Answer = _ => null;
        computer.Start();
        computer.Wait(20);
        Assert.Equal([("接苹果", 3)], computer.OnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
        Assert.Single(Ids("update_training.php").Distinct());
    }

    /// <summary>
    /// The log mustn't contain a server's messages, because they may include the child's password, and families may share the log.
    /// </summary>
    [Fact]
    public void Server_messages_are_kept_out_of_the_log()
    {
        var log = new List<string>();
        computer.World.Log.Written += entry => log.Add(entry.Text);
        computer.Network.Answer = _ => """{"success":false,"message":"secret is wrong"}""";
        computer.Train(2);
        computer.Wait(20);
        Assert.Contains(log, line => line.Contains("同步失败"));
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    [Fact]
    public void Waiting_uploads_are_sent_gradually_and_a_bad_one_doesnt_block_the_others()
    {
        computer.Uploads.SavePendingSync("training", "no record", computer.Users.CurrentUser!.id);
        computer.Network.IsDown = true;
        for (var i = 10; i < 22; i++) computer.Train(1.1, $"第{i}个");
        computer.Network.IsDown = false;
        computer.Start();
        computer.Wait(20);
        Assert.InRange(computer.OnServer.Count, 3, 7);
        computer.Wait(40);
        Assert.Equal(12, computer.OnServer.Count);
        Assert.Equal("no record", Assert.Single(computer.Uploads.GetPendingSyncs()).Data);
    }

    [Fact]
    public void Children_who_play_the_same_game_on_one_day_keep_their_own_records()
    {
        computer.Network.IsDown = true;
        computer.Train(2.9, "画画");
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        computer.Train(1.9, "画画");
        computer.Wait(20);
        Assert.Equal([("画画", 1)], Recorded);
        Assert.Equal([("画画", 1)], computer.OnServer);

        computer.SignIn();
        computer.Wait(20);
        Assert.Equal([("画画", 2)], Recorded);
        Assert.Equal([("画画", 2)], computer.OnServer);
    }

    [Fact]
    public void Children_get_their_own_records_back_after_the_accounts_were_lost()
    {
        computer.Train(2, "哥哥的");
        var brother = computer.World.PlayerId;
        computer.SignIn("妹妹");
        computer.Train(1, "妹妹的");
        ForgetWhatOlderVersionsDidntKeep();
        computer.Start();
        computer.DamageAccounts();
        computer.SignIn("弟弟");
        Assert.Empty(Recorded);
        computer.SignIn("妹妹", "a new password");
        Assert.Equal([("妹妹的", 1)], Recorded);
        computer.SignIn();
        Assert.Equal([("哥哥的", 2)], Recorded);
        Assert.Equal(10, computer.Whale.Growth.experience);

        void ForgetWhatOlderVersionsDidntKeep()
        {
            computer.World.AppSettings.Delete("ChildrenOfOwnServer");
            computer.World.AppSettings.ForGame(brother, "Whale.Frame").Delete("LocalExperience");
            computer.World.AppSettings.Save();
        }
    }

    [Fact]
    public void Null_entries_in_stored_lists_are_ignored()
    {
        computer.World.AppSettings.Set("training_sessions_2026-06-01", """{"records":[null],"rests":null}""");
        computer.World.AppSettings.Set("pending_syncs", """{"syncs":[null]}""");
        computer.World.AppSettings.Save();
        computer.Start();
        computer.Train(2);
        computer.Wait(5);
        Assert.Equal([("接苹果", 2)], Recorded);
        Assert.Equal([("接苹果", 2)], computer.OnServer);
    }

    [Fact]
    public void Children_of_two_servers_are_never_confused()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.IsDown = true;
        computer.Train(2, "家里的");
        computer.MoveToServer("clinic");
        Assert.Null(computer.Users.CurrentUser);
        Assert.Equal(("", ""), (computer.Users.SessionCookie, TrUserPrefs.GetLoginInfo()!.Value.password));

        computer.SignIn("小红");
        computer.Train(1, "医院的");
        computer.Wait(20);
        Assert.Equal([("医院的", 1)], computer.OnServer);
        Assert.Equal([("医院的", 1)], Recorded);
        Assert.NotEqual(1, computer.World.PlayerId);

        computer.MoveToServer("embedded");
        computer.SignIn();
        computer.Wait(20);
        Assert.Equal([("家里的", 2)], computer.OnServer);
        Assert.Equal([("家里的", 2)], Recorded);
    }

    [Fact]
    public void An_expired_session_is_renewed_with_the_saved_password()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.Database.OpenSession(computer.Users.CurrentUser!.id);
        computer.Train(2);
        computer.Wait(10);
        Assert.Equal([("接苹果", 2)], computer.OnServer);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    [Theory]
    [InlineData("ok", false)]
    [InlineData("", false)]
    [InlineData("1", false)]
    [InlineData("更新成功", false)]
    [InlineData("""{"message":"saved"}""", false)]
    [InlineData("""{"success":false}""", true)]
    [InlineData("<html>Please sign in to this network</html>", true)]
    public void A_panels_minutes_are_sent_until_the_server_accepts_them(string answer, bool isSentAgain)
    {
        computer.Network.Answer = path => path == "api/update_panel_usage.php" ? answer : null;
        computer.Enter();
        computer.Panels.StartPanelTraining("litishi");
        computer.Wait(130);
        computer.Open("MainScene");
        computer.Wait(20);
        Assert.Equal(isSentAgain, Ids("api/update_panel_usage.php").Count() > 1);
    }

    [Fact]
    public void The_device_keeps_a_year_of_records_even_if_the_clock_is_set_back()
    {
        for (var day = 0; day <= 366; day++) computer.World.AppSettings.Set(Day(new(2026, 6, 2), day * 2), "{}");
        computer.World.AppSettings.Save();
        computer.MoveTo(new(2000, 1, 1, 8, 0, 0, TimeSpan.Zero));
        computer.Train(1);
        computer.Start();
        Assert.Equal([true, false, true], new[] { Day(new(2000, 1, 1)), Day(new(2026, 6, 2)), Day(new(2026, 6, 4)) }.Select(computer.World.AppSettings.Has));

        static string Day(DateTime first, int later = 0) => $"training_sessions_{TrTimeUtil.Day(first.AddDays(later))}";
    }

    [Fact]
    public void The_personal_page_counts_days_in_Beijing_and_includes_other_devices()
    {
        computer.MoveTo(new(2026, 6, 29, 17, 0, 0, TimeSpan.Zero)); // already the 30th in Beijing
        computer.Train(5);
        computer.MoveTo(new(2026, 6, 30, 17, 0, 0, TimeSpan.Zero));
        computer.Train(7);
        computer.Network.Answer = path => path != "get_training_records.php" ? null : """
            {"success":true,"data":[
                {"training_date":"2026-07-01 10:15:00","project_name":"接苹果","total_minutes":"4"},
                {"training_date":"2026-06-29","project_name":"平板上","total_minutes":50},
                {"training_date":"2026-06-27","project_name":"平板上","total_minutes":8}]}
            """;
        var shown = new List<(string, int)>();
        computer.Training.GetMergedTrainingRecords(records =>
            shown = [.. records.Select(record => (record.TrainingDateStr, record.Duration))]);
        computer.Wait(1);

        Assert.Contains("end_date=2026-07-01", computer.Network.Sent.FindLast(request => request.Path == "get_training_records.php").Form);
        Assert.Equal([("2026-07-01", 7), ("2026-06-30", 5), ("2026-06-29", 50), ("2026-06-27", 8)], shown);
        Assert.Equal((7, 1, 3, 70), (computer.Training.GetTodayTrainingTime(), computer.Training.GetMonthlyTrainingDays(),
            computer.Training.GetConsecutiveTrainingDays(), computer.Training.GetTotalTrainingTime()));
        Assert.Equal(70 / 30f, computer.Training.GetAverageDailyTrainingTime(), 0.1f);
    }
}
