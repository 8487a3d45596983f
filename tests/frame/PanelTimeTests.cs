using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Tests how the app measures the training time in each category of games and reports it to the server. The code calls a category a panel,
/// and names it by its key in <see cref="PanelKeyMapping.Keys"/>, such as "litishi".
/// </summary>
public sealed class PanelTimeTests : IDisposable
{
    /// <summary>Seconds that each category may be played per day, if the test changes nothing.</summary>
    const int FullTime = 30 * 60;

    /// <summary>Tolerance in seconds, because opening and closing a game also takes time.</summary>
    const double Tolerance = 5;

    readonly TestComputer computer = new();

    public PanelTimeTests() => computer.SignIn();

    public void Dispose() => computer.Dispose();

    /// <summary>Returns the minutes that the server has recorded for a category on a day, today by default.</summary>
    int UsedOnServer(string panelKey, string? day = null) =>
        computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, panelKey, day ?? TrTimeUtil.GetBeijingDateText());

    /// <summary>Sets the minutes of the category "litishi", as a server does. All other categories have no limit then.</summary>
    void SetMinutes(int dailyMinutes, int remainingMinutes)
    {
        var setting = new PanelSetting { PanelKey = "litishi", DailyMinutes = dailyMinutes, RemainingMinutes = remainingMinutes };
        computer.CategoryTime.InitializePanelSettings([setting]);
    }

    // ---- The daily minutes ----

    [Fact]
    public void The_remaining_time_is_reset_only_by_a_new_day_or_new_daily_minutes()
    {
        computer.CategoryTime.UpdateRemainingSeconds("litishi", 1230);
        // The daily minutes are the same as before, so the countdown continues.
        SetMinutes(dailyMinutes: 30, remainingMinutes: 25);
        Assert.Equal(1230, computer.CategoryTime.GetRemainingSeconds("litishi"));
        SetMinutes(dailyMinutes: 40, remainingMinutes: 25);
        Assert.Equal(25 * 60, computer.CategoryTime.GetRemainingSeconds("litishi"));
        computer.CategoryTime.UpdateRemainingSeconds("litishi", 0);
        Assert.False(computer.CategoryTime.IsPanelAvailable("litishi"));
    }

    [Fact]
    public void At_midnight_a_category_gets_its_full_time_again()
    {
        // The server's own plan has 30 minutes, not 40. The app can't fetch it yet.
        SetMinutes(dailyMinutes: 40, remainingMinutes: 25);
        computer.Network.IsDown = true;
        computer.SetClock(2026, 6, 1, utcHour: 16); // midnight in Beijing
        computer.Wait(2);
        Assert.Equal(40 * 60, computer.CategoryTime.GetRemainingSeconds("litishi"));
    }

    [Fact]
    public void At_midnight_the_app_fetches_the_minutes_of_the_new_day()
    {
        SetMinutes(dailyMinutes: 40, remainingMinutes: 25);
        computer.SetClock(2026, 6, 1, utcHour: 16); // midnight in Beijing
        computer.Wait(2);
        // The server's plan has 30 minutes, not 40.
        Assert.Equal(FullTime, computer.CategoryTime.GetRemainingSeconds("litishi"));
    }

    [Fact]
    public void A_category_without_daily_minutes_is_disabled_but_one_without_settings_is_open()
    {
        SetMinutes(dailyMinutes: 0, remainingMinutes: 0);
        Assert.True(computer.CategoryTime.IsPanelDisabled("litishi"));
        Assert.True(computer.CategoryTime.IsPanelAvailable("tiaojie"));
    }

    [Fact]
    public void A_sign_in_opens_all_categories_if_the_clinic_has_removed_the_time_limits()
    {
        SetMinutes(dailyMinutes: 0, remainingMinutes: 0);
        computer.Network.Fake("login.php", $$"""{"success":true,"data":{"PanelSettings":[],"id":{{computer.ChildIdOnServer}} } }""");
        computer.SignIn();
        Assert.True(computer.CategoryTime.IsPanelAvailable("litishi"));
    }

    [Fact]
    public void A_category_used_up_yesterday_has_its_full_time_today_even_if_the_first_settings_dont_contain_it()
    {
        SetMinutes(dailyMinutes: 30, remainingMinutes: 30);
        computer.CategoryTime.UpdateRemainingSeconds("litishi", 0);
        computer.SetClock(2026, 6, 2, utcHour: 9);
        computer.CategoryTime.InitializePanelSettings([]);
        SetMinutes(dailyMinutes: 30, remainingMinutes: 30);
        Assert.Equal(FullTime, computer.CategoryTime.GetRemainingSeconds("litishi"));
    }

    [Fact]
    public void The_daily_goal_is_limited_to_the_minutes_that_a_child_may_play()
    {
        SetMinutes(dailyMinutes: 20, remainingMinutes: 20);
        Assert.Equal(20, computer.CategoryTime.GetDailyTargetMinutes());
    }

    [Fact]
    public void The_daily_goal_is_the_sum_of_a_clinics_categories_but_the_reward_goal_isnt()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.CategoryTime.InitializePanelSettings(
        [
            new PanelSetting { PanelKey = "litishi", DailyMinutes = 40 },
            new PanelSetting { PanelKey = "tiaojie", DailyMinutes = 20 },
        ]);
        Assert.Equal(60, computer.CategoryTime.GetDailyTargetMinutes());
        const int minutesInTrainingPlan = 30; // the server's daily target by default
        Assert.Equal(minutesInTrainingPlan, computer.CategoryTime.GetRewardMinutes());
    }

    [Fact]
    public void A_category_never_has_more_than_24_hours_a_day()
    {
        const int tooManyMinutes = 999_999_999;
        computer.CategoryTime.InitializePanelSettings(PanelKeyMapping.Keys.Select(key =>
            new PanelSetting { PanelKey = key, DailyMinutes = tooManyMinutes, RemainingMinutes = tooManyMinutes }));
        Assert.All(PanelKeyMapping.Keys, key => Assert.Equal(24 * 60 * 60, computer.CategoryTime.GetRemainingSeconds(key)));

        // Such a large number of minutes once caused an error at the end of a training, which then counted again after each further scene.
        computer.Train(4);
        computer.Open("Level2"); // a further scene of the same game
        computer.Open("MainScene");
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 4)], computer.RecordsOnServer);
    }

    // ---- Wrong clocks ----

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Correcting_a_wrong_clock_doesnt_restore_used_time(bool isRestarted)
    {
        const int usedTime = 600;
        computer.BeginGameInCategory("litishi");
        computer.Wait(usedTime);

        AssertRemaining(year: 2027, FullTime);
        AssertRemaining(year: 2000, FullTime);
        // The right year, in which the child has played.
        AssertRemaining(year: 2026, FullTime - usedTime);

        void AssertRemaining(int year, double seconds)
        {
            computer.SetClock(year, 6, 1, utcHour: 9);
            if (isRestarted) computer.Restart();
            computer.Wait(2);
            Assert.Equal(seconds, computer.CategoryTime.GetRemainingSeconds("litishi"), Tolerance);
        }
    }

    /// <summary>
    /// The child trains in June, and then the clock shows August for a while. The records of June must not be deleted, because they count
    /// again when the clock is corrected.
    /// </summary>
    [Fact]
    public void Used_time_survives_days_with_a_clock_set_two_months_ahead()
    {
        computer.TrainInCategory("litishi", seconds: 600);
        foreach (var day in (int[])[1, 2])
        {
            computer.SetClock(2026, 8, day, utcHour: 9);
            computer.Restart();
            computer.TrainInCategory("litishi", seconds: 300);
            computer.Restart();
            Assert.Equal(FullTime - 300, computer.CategoryTime.GetRemainingSeconds("litishi"), Tolerance);
        }

        computer.SetClock(2026, 6, 1, utcHour: 9);
        computer.Restart();
        Assert.Equal(FullTime - 600, computer.CategoryTime.GetRemainingSeconds("litishi"), Tolerance);
    }

    // ---- Used time ----

    [Fact]
    public void Used_up_time_is_reported_once_and_recorded_in_full()
    {
        var exhaustedPanels = new List<string>();
        computer.CategoryTime.OnPanelTimeExhausted += exhaustedPanels.Add;
        computer.BeginGameInCategory("litishi");
        computer.Wait(130);
        computer.CategoryTime.UpdateRemainingSeconds("litishi", 0);
        computer.CategoryTime.UpdateRemainingSeconds("litishi", 0);
        computer.Wait(70);
        computer.Open("MainScene");
        computer.WaitForUploads();
        Assert.Equal(["litishi"], exhaustedPanels);
        // The category's time ended after 130 seconds, and the game after 200.
        Assert.Equal(2, UsedOnServer("litishi"));
        Assert.Equal([(TestComputer.DefaultGame, 3)], computer.RecordsOnServer);
    }

    [Fact]
    public void Time_uploaded_the_next_day_counts_for_the_day_it_was_played()
    {
        computer.Network.IsDown = true;
        computer.TrainInCategory("tuoyizhi", seconds: 600);
        Assert.Equal(0, UsedOnServer("tuoyizhi"));

        var firstDay = TrTimeUtil.GetBeijingDateText();
        computer.SetClock(2026, 6, 2, utcHour: 8);
        computer.Network.IsDown = false;
        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal(0, UsedOnServer("tuoyizhi"));
        Assert.Equal(10, UsedOnServer("tuoyizhi", firstDay));
        var trainings = computer.Network.Database.GetTrainings(computer.ChildIdOnServer, firstDay, firstDay);
        Assert.Equal(10, trainings.Sum(training => training.total_minutes));
    }

    [Fact]
    public void A_killed_game_loses_neither_the_time_left_nor_the_time_played()
    {
        computer.BeginGameInCategory("tuoyizhi");
        computer.Wait(125);
        computer.CategoryTime.UpdateRemainingSeconds("tuoyizhi", 1680);
        computer.Restart();
        computer.WaitForUploads();
        computer.SignIn();
        Assert.Equal(2, UsedOnServer("tuoyizhi"));
        Assert.Equal(1680, computer.CategoryTime.GetRemainingSeconds("tuoyizhi"));
    }

    [Fact]
    public void Each_child_has_their_own_remaining_time()
    {
        // 1 a.m. in Beijing, so the day there isn't that of UTC.
        computer.SetClock(2026, 6, 1, utcHour: 17);
        computer.Wait(2);
        computer.BeginGameInCategory("tuoyizhi");
        computer.Wait(600);
        computer.CategoryTime.UpdateRemainingSeconds("tuoyizhi", 1200); // Opening the game also took time, so this makes the number exact.
        computer.Open("MainScene");

        computer.SignIn("妹妹");
        Assert.Equal(FullTime, computer.CategoryTime.GetRemainingSeconds("tuoyizhi"));
        computer.SignIn();
        Assert.Equal(1200, computer.CategoryTime.GetRemainingSeconds("tuoyizhi"));
    }

    [Fact]
    public void A_siblings_sign_in_doesnt_restore_used_time()
    {
        computer.Network.IsDown = true;
        computer.TrainInCategory("tuoyizhi", seconds: 1200);
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        Assert.Equal(FullTime, computer.CategoryTime.GetRemainingSeconds("tuoyizhi"));
        computer.SignIn();
        Assert.Equal(FullTime - 1200, computer.CategoryTime.GetRemainingSeconds("tuoyizhi"));
    }

    [Theory]
    [InlineData("XiePanel", "tiaojie")] // strabismus
    [InlineData("xietongPanel", "naoshijue")] // coordination
    [InlineData("LITISHIPANEL", "litishi")] // seeing depth
    [InlineData("LitiPanel", "litishi")]
    [InlineData("CijijingxiPanel", "jingxiciji")] // fine detail
    [InlineData("MainPanel", null)] // no category
    public void A_panels_name_determines_its_category(string name, string? key) => Assert.Equal(key, PanelKeyMapping.GetPanelKey(name));
}
