using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>What each panel may still be played today, and what the server hears of it.</summary>
public sealed class PanelTimeTests : IDisposable
{
    readonly Home home = new();

    public PanelTimeTests() => home.SignIn();

    public void Dispose() => home.Dispose();

    int UsedOnServer(string panelKey) => home.Network.Database.GetPanelUsage(home.Users.CurrentUser!.id, panelKey, TrTimeUtil.GetBeijingDay());

    void Budget(int dailyMinutes, int remainingMinutes) => home.Panels.InitializePanelSettings(
        [new PanelSetting { PanelKey = "litishi", DailyMinutes = dailyMinutes, RemainingMinutes = remainingMinutes }]);

    [Fact]
    public void The_devices_count_goes_on_until_the_day_or_the_budget_changes()
    {
        home.Panels.UpdateRemainingSeconds("litishi", 1230);
        Budget(30, 25);
        Assert.Equal(1230, home.Panels.GetRemainingSeconds("litishi"));
        Budget(40, 25);
        Assert.Equal(1500, home.Panels.GetRemainingSeconds("litishi"));
        home.Panels.UpdateRemainingSeconds("litishi", 0);
        Assert.False(home.Panels.IsPanelAvailable("litishi"));

        home.MoveTo(new(2026, 6, 1, 16, 0, 0, TimeSpan.Zero)); // midnight in Beijing, with the app open
        home.Wait(61);
        Assert.Equal(1800, home.Panels.GetRemainingSeconds("litishi"));
        Budget(20, 20);
        Assert.Equal(20, home.Panels.GetDailyTargetMinutes()); // Nobody can train more than that.
        Budget(0, 0);
        Assert.True(home.Panels.IsPanelDisabled("litishi"));
        Assert.True(home.Panels.IsPanelAvailable("tiaojie"));
    }

    [Fact]
    public void The_day_is_full_when_all_that_a_clinic_opens_is_trained_and_the_whale_grows_by_the_childs_plan()
    {
        home.MoveToServer("clinic.example.org");
        home.SignIn();
        home.Panels.InitializePanelSettings(
            [new PanelSetting { PanelKey = "litishi", DailyMinutes = 40 }, new PanelSetting { PanelKey = "tiaojie", DailyMinutes = 20 }]);
        Assert.Equal((60, 30), (home.Panels.GetDailyTargetMinutes(), home.Panels.GetRewardMinutes()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_wrong_clock_that_is_set_right_gives_no_time_back(bool isRestarted)
    {
        home.Enter();
        home.Panels.StartPanelTraining("litishi");
        home.Wait(600);
        foreach (var year in new[] { 2027, 2000, 2026 })
        {
            home.MoveTo(new(year, 6, 1, 9, 0, 0, TimeSpan.Zero));
            if (isRestarted) home.Start();
            home.Wait(2);
            Assert.Equal(year == 2026 ? 1200 : 1800, home.Panels.GetRemainingSeconds("litishi"), 5.0);
        }
    }

    /// <summary>Then the real day is older than a month.</summary>
    [Fact]
    public void Days_with_a_clock_two_months_ahead_give_no_time_back_either()
    {
        Play(600);
        foreach (var day in new[] { 1, 2 })
        {
            home.MoveTo(new(2026, 8, day, 9, 0, 0, TimeSpan.Zero));
            home.Start();
            Play(300);
            home.Start();
            Assert.Equal(1500, home.Panels.GetRemainingSeconds("litishi"), 5.0);
        }
        home.MoveTo(new(2026, 6, 1, 9, 0, 0, TimeSpan.Zero));
        home.Start();
        Assert.Equal(1200, home.Panels.GetRemainingSeconds("litishi"), 5.0);

        void Play(double seconds)
        {
            home.Enter();
            home.Panels.StartPanelTraining("litishi");
            home.Wait(seconds);
            home.Open("MainScene");
        }
    }

    /// <summary>Parents write what they like, and so do servers.</summary>
    [Fact]
    public void No_category_has_more_minutes_than_a_day()
    {
        home.Panels.InitializePanelSettings(PanelKeyMapping.Keys.Select(key =>
            new PanelSetting { PanelKey = key, DailyMinutes = 999_999_999, RemainingMinutes = 999_999_999 }));
        Assert.All(PanelKeyMapping.Keys, key => Assert.Equal(24 * 60 * 60, home.Panels.GetRemainingSeconds(key)));
        home.Train(4);
        home.Open("Level2");
        home.Open("MainScene");
        home.Wait(5);
        Assert.Equal([("接苹果", 4)], home.OnServer);
    }

    [Fact]
    public void Time_that_was_used_up_is_told_once_like_any_other()
    {
        var exhausted = new List<string>();
        home.Panels.OnPanelTimeExhausted += exhausted.Add;
        home.Enter();
        home.Panels.StartPanelTraining("litishi");
        home.Wait(130);
        home.Panels.UpdateRemainingSeconds("litishi", 0);
        home.Panels.UpdateRemainingSeconds("litishi", 0);
        home.Wait(70);
        home.Open("MainScene");
        home.Wait(5);
        Assert.Equal(["litishi"], exhausted);
        Assert.Equal(2, UsedOnServer("litishi"));
        Assert.Equal([("接苹果", 3)], home.OnServer);
    }

    [Fact]
    public void Time_of_which_the_server_hears_later_isnt_taken_from_the_new_day()
    {
        home.Network.IsDown = true;
        home.Enter();
        home.Panels.StartPanelTraining("tuoyizhi");
        home.Wait(600);
        home.Open("MainScene");
        Assert.Equal(0, UsedOnServer("tuoyizhi"));

        var day = TrTimeUtil.GetBeijingDay();
        home.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        home.Network.IsDown = false;
        home.SignIn();
        home.Wait(20);
        Assert.Equal(0, UsedOnServer("tuoyizhi"));
        Assert.Equal(10, home.Network.Database.GetPanelUsage(home.Users.CurrentUser!.id, "tuoyizhi", day));
        Assert.Equal(10, home.Network.Database.GetTrainings(home.Users.CurrentUser.id, day, day).Sum(training => training.total_minutes));
    }

    [Fact]
    public void A_kill_in_a_game_loses_neither_the_time_left_nor_the_time_played()
    {
        home.Enter();
        home.Panels.StartPanelTraining("tuoyizhi");
        home.Wait(125);
        home.Panels.UpdateRemainingSeconds("tuoyizhi", 1680);
        home.Start();
        home.Wait(10);
        home.SignIn();
        Assert.Equal(2, UsedOnServer("tuoyizhi"));
        Assert.Equal(1680, home.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    [Fact]
    public void Another_child_gets_the_time_that_the_server_has_for_it()
    {
        home.MoveTo(new(2026, 6, 1, 17, 0, 0, TimeSpan.Zero)); // one at night in Beijing
        home.Wait(2);
        home.Enter();
        home.Panels.StartPanelTraining("tuoyizhi");
        home.Wait(600);
        home.Panels.UpdateRemainingSeconds("tuoyizhi", 1200);
        home.Open("MainScene");
        home.SignIn("妹妹");
        Assert.Equal(1800, home.Panels.GetRemainingSeconds("tuoyizhi"));
        home.SignIn();
        Assert.Equal(1200, home.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    /// <summary>The server hasn't been told of the first turn when the child signs in for the second one.</summary>
    [Fact]
    public void A_siblings_turn_gives_no_time_back()
    {
        home.Network.IsDown = true;
        home.Enter();
        home.Panels.StartPanelTraining("tuoyizhi");
        home.Wait(1200);
        home.Open("MainScene");
        home.Network.IsDown = false;
        home.SignIn("妹妹");
        Assert.Equal(1800, home.Panels.GetRemainingSeconds("tuoyizhi"));
        home.SignIn();
        Assert.Equal(600, home.Panels.GetRemainingSeconds("tuoyizhi"));
    }

    [Theory]
    [InlineData("XiePanel", "tiaojie")]
    [InlineData("xietongPanel", "naoshijue")]
    [InlineData("LITISHIPANEL", "litishi")]
    [InlineData("LitiPanel", "litishi")]
    [InlineData("CijijingxiPanel", "jingxiciji")]
    [InlineData("MainPanel", null)]
    public void A_panel_is_known_by_its_objects_name(string name, string? key) => Assert.Equal(key, PanelKeyMapping.GetPanelKey(name));
}
