using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests how the app measures the training time in each category of games and reports it to the server.</summary>
public sealed class PanelTimeTests : IDisposable
{
    readonly TestComputer computer = new();

    public PanelTimeTests() => computer.SignIn();

    public void Dispose() => computer.Dispose();

    int UsedOnServer(string panelKey) => computer.Network.Database.GetPanelUsage(computer.Users.CurrentUser!.id, panelKey, TrTimeUtil.GetBeijingDay());

    void Budget(int dailyMinutes, int remainingMinutes) => computer.Panels.InitializePanelSettings(
        [new PanelSetting { PanelKey = "litishi", DailyMinutes = dailyMinutes, RemainingMinutes = remainingMinutes }]);

    [Fact]
    public void The_remaining_time_is_reset_only_by_a_new_day_or_a_new_budget()
    {
        computer.Panels.UpdateRemainingSeconds("litishi", 1230);
        Budget(30, 25);
        Assert.Equal(1230, computer.Panels.GetRemainingSeconds("litishi"));
        Budget(40, 25);
        Assert.Equal(1500, computer.Panels.GetRemainingSeconds("litishi"));
        computer.Panels.UpdateRemainingSeconds("litishi", 0);
        Assert.False(computer.Panels.IsPanelAvailable("litishi"));

        computer.MoveTo(new(2026, 6, 1, 16, 0, 0, TimeSpan.Zero)); // midnight in Beijing, with the app open
        computer.Wait(61);
        Assert.Equal(1800, computer.Panels.GetRemainingSeconds("litishi"));
        Budget(20, 20);
        Assert.Equal(20, computer.Panels.GetDailyTargetMinutes()); // The daily target is limited to the available minutes.
        Budget(0, 0);
        Assert.True(computer.Panels.IsPanelDisabled("litishi"));
        Assert.True(computer.Panels.IsPanelAvailable("tiaojie"));
    }

    [Fact]
    public void A_sign_in_opens_all_categories_if_the_clinic_has_removed_the_time_limits()
    {
        Budget(0, 0);
        var id = computer.Users.CurrentUser!.id;
        computer.Network.Answer = path => path == "login.php" ? $$"""{"success":true,"data":{"PanelSettings":[],"id":{{id}} } }""" : null;
        computer.SignIn();
        Assert.True(computer.Panels.IsPanelAvailable("litishi"));
    }

    [Fact]
    public void A_category_used_up_yesterday_has_its_full_time_today_even_if_the_first_settings_lack_it()
    {
        Budget(30, 30);
        computer.Panels.UpdateRemainingSeconds("litishi", 0);
        computer.MoveTo(new(2026, 6, 2, 9, 0, 0, TimeSpan.Zero));
        computer.Panels.InitializePanelSettings([]);
        Budget(30, 30);
        Assert.Equal(1800, computer.Panels.GetRemainingSeconds("litishi"));
    }

    [Fact]
    public void The_daily_goal_is_the_sum_of_a_clinics_categories_but_the_reward_goal_isnt()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.Panels.InitializePanelSettings(
            [new PanelSetting { PanelKey = "litishi", DailyMinutes = 40 }, new PanelSetting { PanelKey = "tiaojie", DailyMinutes = 20 }]);
        Assert.Equal((60, 30), (computer.Panels.GetDailyTargetMinutes(), computer.Panels.GetRewardMinutes()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Correcting_a_wrong_clock_doesnt_restore_used_time(bool isRestarted)
    {
        computer.Enter();
        computer.Panels.StartPanelTraining("litishi");
        computer.Wait(600);
        foreach (var year in new[] { 2027, 2000, 2026 })
        {
            computer.MoveTo(new(year, 6, 1, 9, 0, 0, TimeSpan.Zero));
            if (isRestarted) computer.Start();
            computer.Wait(2);
            Assert.Equal(year == 2026 ? 1200 : 1800, computer.Panels.GetRemainingSeconds("litishi"), 5.0);
        }
    }

    /// <summary>If the computer's clock is two months ahead, today's records look old. They must not be deleted.</summary>
    [Fact]
    public void Used_time_survives_days_with_a_clock_set_two_months_ahead()
    {
        Play(600);
        foreach (var day in new[] { 1, 2 })
        {
            computer.MoveTo(new(2026, 8, day, 9, 0, 0, TimeSpan.Zero));
            computer.Start();
            Play(300);
            computer.Start();
            Assert.Equal(1500, computer.Panels.GetRemainingSeconds("litishi"), 5.0);
        }
        computer.MoveTo(new(2026, 6, 1, 9, 0, 0, TimeSpan.Zero));
        computer.Start();
        Assert.Equal(1200, computer.Panels.GetRemainingSeconds("litishi"), 5.0);

        void Play(double seconds)
        {
            computer.Enter();
            computer.Panels.StartPanelTraining("litishi");
            computer.Wait(seconds);
            computer.Open("MainScene");
        }
    }

    [Fact]
    public void A_category_never_has_more_than_24_hours_a_day()
    {
        computer.Panels.InitializePanelSettings(PanelKeyMapping.Keys.Select(key =>
            new PanelSetting { PanelKey = key, DailyMinutes = 999_999_999, RemainingMinutes = 999_999_999 }));
        Assert.All(PanelKeyMapping.Keys, key => Assert.Equal(24 * 60 * 60, computer.Panels.GetRemainingSeconds(key)));
        computer.Train(4);
        computer.Open("Level2");
        computer.Open("MainScene");
        computer.Wait(5);
        Assert.Equal([("接苹果", 4)], computer.OnServer);
    }

    [Fact]
    public void Used_up_time_is_reported_once_and_recorded_in_full()
    {
        var exhausted = new List<string>();
        computer.Panels.OnPanelTimeExhausted += exhausted.Add;
        computer.Enter();
        computer.Panels.StartPanelTraining("litishi");
        computer.Wait(130);
        computer.Panels.UpdateRemainingSeconds("litishi", 0);
        computer.Panels.UpdateRemainingSeconds("litishi", 0);
        computer.Wait(70);
        computer.Open("MainScene");
        computer.Wait(5);
        Assert.Equal(["litishi"], exhausted);
        Assert.Equal(2, UsedOnServer("litishi"));
        Assert.Equal([("接苹果", 3)], computer.OnServer);
    }

    [Fact]
    public void Time_uploaded_the_next_day_counts_for_the_day_it_was_played()
    {
        computer.Network.IsDown = true;
        computer.Enter();
        computer.Panels.StartPanelTraining("tuoyizhi");
        computer.Wait(600);
        computer.Open("MainScene");
        Assert.Equal(0, UsedOnServer("tuoyizhi"));

        var day = TrTimeUtil.GetBeijingDay();
        computer.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        computer.Network.IsDown = false;
        computer.SignIn();
        computer.Wait(20);
        Assert.Equal(0, UsedOnServer("tuoyizhi"));
        Assert.Equal(10, computer.Network.Database.GetPanelUsage(computer.Users.CurrentUser!.id, "tuoyizhi", day));
        Assert.Equal(10, computer.Network.Database.GetTrainings(computer.Users.CurrentUser.id, day, day).Sum(training => training.total_minutes));
    }

    [Fact]
    public void A_killed_game_loses_neither_the_time_left_nor_the_time_played()
    {
        computer.Enter();
        computer.Panels.StartPanelTraining("tuoyizhi");
        computer.Wait(125);
        computer.Panels.UpdateRemainingSeconds("tuoyizhi", 1680);
        computer.Start();
        computer.Wait(10);
        computer.SignIn();
        Assert.Equal(2, UsedOnServer("tuoyizhi"));
        Assert.Equal(1680, computer.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    [Fact]
    public void Each_child_has_their_own_remaining_time()
    {
        computer.MoveTo(new(2026, 6, 1, 17, 0, 0, TimeSpan.Zero)); // 1 a.m. in Beijing
        computer.Wait(2);
        computer.Enter();
        computer.Panels.StartPanelTraining("tuoyizhi");
        computer.Wait(600);
        computer.Panels.UpdateRemainingSeconds("tuoyizhi", 1200);
        computer.Open("MainScene");
        computer.SignIn("妹妹");
        Assert.Equal(1800, computer.Panels.GetRemainingSeconds("tuoyizhi"));
        computer.SignIn();
        Assert.Equal(1200, computer.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    [Fact]
    public void A_siblings_sign_in_doesnt_restore_used_time()
    {
        computer.Network.IsDown = true;
        computer.Enter();
        computer.Panels.StartPanelTraining("tuoyizhi");
        computer.Wait(1200);
        computer.Open("MainScene");
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        Assert.Equal(1800, computer.Panels.GetRemainingSeconds("tuoyizhi"));
        computer.SignIn();
        Assert.Equal(600, computer.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    [Theory]
    [InlineData("XiePanel", "tiaojie")]
    [InlineData("xietongPanel", "naoshijue")]
    [InlineData("LITISHIPANEL", "litishi")]
    [InlineData("LitiPanel", "litishi")]
    [InlineData("CijijingxiPanel", "jingxiciji")]
    [InlineData("MainPanel", null)]
    public void A_panels_name_determines_its_category(string name, string? key) => Assert.Equal(key, PanelKeyMapping.GetPanelKey(name));
}
