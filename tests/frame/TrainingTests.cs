using System.Web;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>From the game button to the record on this device and on the server, whatever comes in between.</summary>
public sealed class TrainingTests : IDisposable
{
    readonly Home home = new();

    public TrainingTests()
    {
        home.SignIn();
        home.Wait(10);
    }

    public void Dispose() => home.Dispose();

    IEnumerable<(string, int)> Recorded => home.Training.GetRecentRecords().Select(record => (record.ProjectName, record.Duration));

    IEnumerable<string?> Ids(string path) =>
        home.Network.Sent.Where(request => request.Path == path).Select(request => HttpUtility.ParseQueryString(request.Form)["request_id"]);

    [Fact]
    public void A_training_is_recorded_here_and_on_the_server()
    {
        home.Train(3.5);
        home.Train(2);
        home.Train(1.9, "数一数");
        home.Wait(5);

        Assert.Equal([("接苹果", 5), ("数一数", 2)], Recorded);
        Assert.Equal([("接苹果", 5), ("数一数", 2)], home.OnServer);
        Assert.Equal((7, 7), (home.Training.GetTodayTrainingTime(), home.Training.GetAverageDailyTrainingTime()));
        Assert.Empty(home.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void Many_short_visits_count_like_a_long_one()
    {
        for (var visit = 0; visit < 32; visit++)
        {
            home.Enter();
            home.Panels.StartPanelTraining("jingxiciji");
            home.Wait(58);
            home.Open("MainScene");
        }
        home.Wait(200);
        Assert.Equal([("接苹果", 30)], Recorded);
        Assert.Equal([("接苹果", 30)], home.OnServer);
        Assert.Equal(30, home.Network.Database.GetPanelUsage(home.Users.CurrentUser!.id, "jingxiciji", "2026-06-01"));
    }

    [Fact]
    public void A_minute_that_several_games_have_filled_goes_to_the_one_that_was_played_most()
    {
        foreach (var (game, seconds) in new[] { ("接苹果", 59), ("数一数", 59), ("画画", 5) }) home.Train(seconds / 60.0, game);
        Assert.Equal([("接苹果", 1), ("数一数", 1)], Recorded);
        home.Train(57 / 60.0, "画画");
        Assert.Equal([("接苹果", 1), ("数一数", 1), ("画画", 1)], Recorded);
        home.Wait(20);
        Assert.Equal(3, home.OnServer.Count);
    }

    [Fact]
    public void Minutes_are_real_ones_however_fast_the_game_runs()
    {
        home.Enter();
        home.World.Time.Scale = 2;
        home.Wait(185);
        home.World.Time.Scale = 0.5f;
        home.Wait(120);
        home.Open("MainScene");
        Assert.Equal([("接苹果", 5)], Recorded);
    }

    [Fact]
    public void Only_the_prepared_scene_begins_a_training_and_other_scenes_of_the_game_go_on_with_it()
    {
        home.Training.PrepareTraining("精细刺激训练", "选角色", "Game");
        home.Open("Level2");
        home.Touch();
        home.Wait(300);
        home.Open("Game");
        home.Wait(300);
        home.Touch();
        home.Wait(70);
        home.Open("Level2");
        home.Wait(60);
        home.Open("Game");
        home.Open("MainScene");
        Assert.Equal([("选角色", 2)], Recorded);
    }

    [Fact]
    public void A_game_that_was_killed_or_closed_counts_as_far_as_it_was_played()
    {
        home.Enter("被杀掉");
        home.Wait(185);
        home.Start();
        home.Start();
        Assert.Equal([("被杀掉", 3)], Recorded);

        home.Enter("关窗口");
        home.Wait(61);
        home.World.Quit();
        home.Start();
        home.Wait(10);
        Assert.Equal([("被杀掉", 3), ("关窗口", 1)], Recorded);
        Assert.Equal([("关窗口", 1), ("被杀掉", 3)], home.OnServer);
    }

    [Fact]
    public void What_was_played_before_midnight_or_a_computers_sleep_counts_for_its_own_day()
    {
        home.Enter();
        home.Panels.StartPanelTraining("litishi");
        home.Wait(610);
        home.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        home.Wait(250);
        home.World.Pause(true);
        home.MoveTo(new(2026, 6, 3, 8, 0, 0, TimeSpan.Zero));
        home.World.Pause(false);
        home.Open("MainScene");
        home.Wait(20);

        Assert.Equal(["2026-06-02 4", "2026-06-01 10"], home.Training.GetRecentRecords().Select(record => $"{record.TrainingDateStr} {record.Duration}"));
        Assert.Equal([10, 4], ((string[])["2026-06-01", "2026-06-02"]).Select(day => home.Network.Database.GetPanelUsage(home.Users.CurrentUser!.id, "litishi", day)));
        Assert.Equal(1800, home.Panels.GetRemainingSeconds("litishi"));
    }

    [Theory]
    [InlineData("the network is down")]
    [InlineData("answers get lost")]
    [InlineData("the server refuses")]
    public void What_couldnt_be_uploaded_arrives_later_and_once(string trouble)
    {
        home.Network.IsDown = trouble == "the network is down";
        home.Network.LosesAnswer = _ => trouble == "answers get lost";
        home.Network.Answer = path => trouble == "the server refuses" ? """{"success":false}""" : null;
        home.Train(3);
        home.Wait(20);
        home.Start();
        home.Wait(20);
        Assert.Contains(home.Uploads.GetPendingSyncs(), item => item.Type == "training");
        Assert.InRange(Ids("update_training.php").Count(), 2, 8);

        (home.Network.IsDown, home.Network.LosesAnswer) = (false, _ => false);
        home.Network.Answer = _ => null;
        home.Start();
        home.Wait(20);
        Assert.Equal([("接苹果", 3)], home.OnServer);
        Assert.Empty(home.Uploads.GetPendingSyncs());
        Assert.Single(Ids("update_training.php").Distinct());
    }

    /// <summary>Families send the log around, and a server may name the password.</summary>
    [Fact]
    public void What_a_server_says_stays_out_of_the_log()
    {
        var log = new List<string>();
        home.World.Log.Written += entry => log.Add(entry.Text);
        home.Network.Answer = _ => """{"success":false,"message":"secret is wrong"}""";
        home.Train(2);
        home.Wait(20);
        Assert.Contains(log, line => line.Contains("同步失败"));
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    [Fact]
    public void Many_waiting_uploads_spare_the_server_and_a_bad_one_holds_up_nothing()
    {
        home.Uploads.SavePendingSync("training", "no record", home.Users.CurrentUser!.id);
        home.Network.IsDown = true;
        for (var i = 10; i < 22; i++) home.Train(1.1, $"第{i}个");
        home.Network.IsDown = false;
        home.Start();
        home.Wait(20);
        Assert.InRange(home.OnServer.Count, 3, 7);
        home.Wait(40);
        Assert.Equal(12, home.OnServer.Count);
        Assert.Equal("no record", Assert.Single(home.Uploads.GetPendingSyncs()).Data);
    }

    [Fact]
    public void Children_who_play_the_same_game_on_one_day_keep_their_own_records()
    {
        home.Network.IsDown = true;
        home.Train(2.9, "画画");
        home.Network.IsDown = false;
        home.SignIn("妹妹");
        home.Train(1.9, "画画");
        home.Wait(20);
        Assert.Equal([("画画", 1)], Recorded);
        Assert.Equal([("画画", 1)], home.OnServer);

        home.SignIn();
        home.Wait(20);
        Assert.Equal([("画画", 2)], Recorded);
        Assert.Equal([("画画", 2)], home.OnServer);
    }

    [Fact]
    public void After_the_accounts_were_lost_each_child_finds_its_own_and_a_new_one_nothing()
    {
        home.Train(2, "哥哥的");
        var brother = home.World.Player;
        home.SignIn("妹妹");
        home.Train(1, "妹妹的");
        ForgetWhatOlderVersionsDidntKeep();
        home.Start();
        home.LoseAccounts();
        home.SignIn("弟弟");
        Assert.Empty(Recorded);
        home.SignIn("妹妹", "a new password");
        Assert.Equal([("妹妹的", 1)], Recorded);
        home.SignIn();
        Assert.Equal([("哥哥的", 2)], Recorded);
        Assert.Equal(10, home.Whale.Growth.experience);

        void ForgetWhatOlderVersionsDidntKeep()
        {
            home.World.AppSettings.Delete("ChildrenOfOwnServer");
            home.World.AppSettings.Of(brother, "Whale.Frame").Delete("LocalExperience");
            home.World.AppSettings.Save();
        }
    }

    [Fact]
    public void Gaps_in_what_was_stored_hide_nothing()
    {
        home.World.AppSettings.Set("training_sessions_2026-06-01", """{"records":[null],"rests":null}""");
        home.World.AppSettings.Set("pending_syncs", """{"syncs":[null]}""");
        home.World.AppSettings.Save();
        home.Start();
        home.Train(2);
        home.Wait(5);
        Assert.Equal([("接苹果", 2)], Recorded);
        Assert.Equal([("接苹果", 2)], home.OnServer);
    }

    [Fact]
    public void Children_of_two_servers_are_never_taken_for_each_other()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        home.Network.IsDown = true;
        home.Train(2, "家里的");
        home.MoveToServer("clinic");
        Assert.Null(home.Users.CurrentUser);
        Assert.Equal(("", ""), (home.Users.SessionCookie, TrUserPrefs.GetLoginInfo()!.Value.password));

        home.SignIn("小红");
        home.Train(1, "医院的");
        home.Wait(20);
        Assert.Equal([("医院的", 1)], home.OnServer);
        Assert.Equal([("医院的", 1)], Recorded);
        Assert.NotEqual(1, home.World.Player);

        home.MoveToServer("embedded");
        home.SignIn();
        home.Wait(20);
        Assert.Equal([("家里的", 2)], home.OnServer);
        Assert.Equal([("家里的", 2)], Recorded);
    }

    [Fact]
    public void Who_the_server_forgets_is_signed_in_again_with_what_is_saved()
    {
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        home.Network.Database.OpenSession(home.Users.CurrentUser!.id);
        home.Train(2);
        home.Wait(10);
        Assert.Equal([("接苹果", 2)], home.OnServer);
        Assert.Empty(home.Uploads.GetPendingSyncs());
    }

    [Theory]
    [InlineData("ok", false)]
    [InlineData("Success\n", false)]
    [InlineData("""{"message":"saved"}""", false)]
    [InlineData("""{"success":false}""", true)]
    [InlineData("<html>Please sign in to this network</html>", true)]
    public void A_panels_minutes_are_sent_until_the_server_has_taken_them(string answer, bool isSentAgain)
    {
        home.Network.Answer = path => path == "api/update_panel_usage.php" ? answer : null;
        home.Enter();
        home.Panels.StartPanelTraining("litishi");
        home.Wait(130);
        home.Open("MainScene");
        home.Wait(20);
        Assert.Equal(isSentAgain, Ids("api/update_panel_usage.php").Count() > 1);
    }

    [Fact]
    public void The_device_keeps_a_year_of_days_and_today_also_where_the_clock_has_fallen_back_behind_them_all()
    {
        for (var day = 0; day <= 366; day++) home.World.AppSettings.Set(Day(new(2026, 6, 2), day * 2), "{}");
        home.World.AppSettings.Save();
        home.MoveTo(new(2000, 1, 1, 8, 0, 0, TimeSpan.Zero));
        home.Train(1);
        home.Start();
        Assert.Equal([true, false, true], new[] { Day(new(2000, 1, 1)), Day(new(2026, 6, 2)), Day(new(2026, 6, 4)) }.Select(home.World.AppSettings.Has));

        static string Day(DateTime first, int later = 0) => $"training_sessions_{TrTimeUtil.Day(first.AddDays(later))}";
    }

    [Fact]
    public void The_personal_page_counts_days_in_Beijing_and_merges_what_was_trained_elsewhere()
    {
        home.MoveTo(new(2026, 6, 29, 17, 0, 0, TimeSpan.Zero)); // the 30th in Beijing
        home.Train(5);
        home.MoveTo(new(2026, 6, 30, 17, 0, 0, TimeSpan.Zero));
        home.Train(7);
        home.Network.Answer = path => path != "get_training_records.php" ? null : """
            {"success":true,"data":[
                {"training_date":"2026-07-01 10:15:00","project_name":"接苹果","total_minutes":"4"},
                {"training_date":"2026-06-29","project_name":"平板上","total_minutes":50},
                {"training_date":"2026-06-27","project_name":"平板上","total_minutes":8}]}
            """;
        var shown = new List<(string, int)>();
        home.Training.GetMergedTrainingRecords(records =>
            shown = [.. records.Select(record => (record.TrainingDateStr, record.Duration))]);
        home.Wait(1);

        Assert.Contains("end_date=2026-07-01", home.Network.Sent.FindLast(request => request.Path == "get_training_records.php").Form);
        Assert.Equal([("2026-07-01", 7), ("2026-06-30", 5), ("2026-06-29", 50), ("2026-06-27", 8)], shown);
        Assert.Equal((7, 1, 3, 70), (home.Training.GetTodayTrainingTime(), home.Training.GetMonthlyTrainingDays(),
            home.Training.GetConsecutiveTrainingDays(), home.Training.GetTotalTrainingTime()));
        Assert.Equal(70 / 30f, home.Training.GetAverageDailyTrainingTime(), 0.1f);
    }
}
