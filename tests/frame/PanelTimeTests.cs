using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Tests how the app limits the daily time in each category of games, and reports the used time to the server. The code calls a category a
/// panel, and names it by its key in <see cref="PanelKeyMapping.Keys"/>.
/// </summary>
public sealed class PanelTimeTests : IDisposable
{
    /// <summary>Key of the category 立体视训练.</summary>
    const string Stereopsis = "litishi";

    /// <summary>Key of the category 斜视训练.</summary>
    const string Strabismus = "tiaojie";

    /// <summary>Seconds that each category may be played per day, if the test changes nothing.</summary>
    const int FullTime = 30 * 60;

    /// <summary>Seconds for which a child watches an exercise before the computer sleeps.</summary>
    const int TimeBeforeSleep = 180;

    /// <summary>Tolerance in seconds, because opening and closing a game also takes time.</summary>
    const double Tolerance = 5;

    readonly TestComputer computer = new();

    public PanelTimeTests() => computer.SignIn();

    TrPanelTrainingManager CategoryTime => computer.CategoryTime;

    public void Dispose() => computer.Dispose();

    /// <summary>Sets the minutes of <see cref="Stereopsis"/>, as a server does. All other categories have no limit then.</summary>
    void SetMinutes(int dailyMinutes, int remainingMinutes)
    {
        var setting = new PanelSetting { PanelKey = Stereopsis, DailyMinutes = dailyMinutes, RemainingMinutes = remainingMinutes };
        CategoryTime.InitializePanelSettings([setting]);
    }

    // ---- The daily minutes ----

    [Fact]
    public void A_countdown_continues_until_the_daily_minutes_change()
    {
        const int secondsLeft = 1239; // The app saves only multiples of ten at once.
        CategoryTime.UpdateRemainingSeconds(Stereopsis, secondsLeft);
        SetMinutes(dailyMinutes: 30, remainingMinutes: 25); // as many daily minutes as before
        Assert.Equal(secondsLeft, CategoryTime.GetRemainingSeconds(Stereopsis));
        SetMinutes(dailyMinutes: 40, remainingMinutes: 25);
        Assert.Equal(25 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Fact]
    public void Time_used_in_the_open_game_counts_when_the_daily_minutes_change()
    {
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(600);
        SetMinutes(dailyMinutes: 20, remainingMinutes: 20); // The server doesn't know the game yet.
        Assert.Equal(20 * 60 - 600, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
    }

    [Fact]
    public void At_midnight_a_category_gets_its_daily_minutes_again()
    {
        // The server would answer with its own 30 minutes.
        computer.Network.IsDown = true;
        SetMinutes(dailyMinutes: 40, remainingMinutes: 25);
        computer.SetClock(2026, 6, 2, hour: 0);
        computer.Wait(2);
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    /// <summary>Changes the plan on the clinic's server. All other categories are closed then.</summary>
    void ChangePlan(int dailyMinutes) => computer.WritePlan($"立体视训练 | {dailyMinutes}");

    [Fact]
    public void At_midnight_the_app_reads_the_parents_plan_again()
    {
        computer.SignInAndSavePassword();
        computer.WritePlan("立体视训练 | 40", "每日目标 | 25");
        computer.Wait(120);
        Assert.Equal(FullTime, CategoryTime.GetRemainingSeconds(Stereopsis));
        computer.SetClock(2026, 6, 2, hour: 0);
        computer.Wait(3);
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
        Assert.Equal(25, CategoryTime.GetDailyTargetMinutes());
    }

    /// <summary>Many families never close the app, and a laptop that was just opened needs a moment to get online.</summary>
    [Fact]
    public void The_app_receives_a_clinics_changed_plan_within_a_minute_after_it_is_online()
    {
        computer.MoveToServer("clinic");
        computer.SignIn();
        ChangePlan(dailyMinutes: 40);
        computer.Network.IsDown = true;
        computer.SetClock(2026, 6, 2);
        computer.Wait(80);
        Assert.Equal(FullTime, CategoryTime.GetRemainingSeconds(Stereopsis));
        computer.Network.IsDown = false;
        computer.Wait(61);
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));

        computer.Network.IsDown = true;
        computer.Restart();
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
        Assert.True(CategoryTime.IsPanelDisabled(Strabismus));
    }

    [Fact]
    public void The_app_receives_a_clinics_changed_plan_even_if_its_session_has_expired()
    {
        computer.MoveToServer("clinic");
        computer.SignInAndSavePassword();
        computer.WaitForUploads(); // Later uploads would also renew the session.
        ChangePlan(dailyMinutes: 40);
        computer.ExpireSession();
        computer.Wait(61);
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    /// <summary>The server was busy when the app tried to sign in again, or the same child's app is also open on another computer.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_app_receives_a_clinics_changed_plan_even_if_its_first_new_sign_in_fails(bool sleepsMeanwhile)
    {
        computer.MoveToServer("clinic");
        computer.SignInAndSavePassword();
        computer.WaitForUploads();
        computer.ExpireSession();
        computer.Network.Fake("login.php", "<html>503 Service Unavailable</html>");
        computer.Wait(2 * 60);
        computer.Network.StopFaking();
        ChangePlan(dailyMinutes: 40);
        if (sleepsMeanwhile)
        {
            computer.SetClock(2026, 6, 1, hour: 20);
            computer.Wait(61);
        }
        else computer.Wait(30 * 60);
        Assert.Equal(40 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    /// <summary>The clinic has suspended the account, for example. Some servers also lock an account after too many sign-ins.</summary>
    [Fact]
    public void The_app_doesnt_sign_in_every_minute_while_a_clinics_server_refuses()
    {
        computer.MoveToServer("clinic");
        computer.SignInAndSavePassword();
        computer.WaitForUploads();
        computer.Network.Fake("""{"success":false,"message":"账号已停用，请联系客服"}""");
        computer.Network.Sent.Clear();
        computer.Wait(10 * 60);
        Assert.Single(computer.Network.Sent, request => request.Path == "login.php");
    }

    [Fact]
    public void A_category_used_up_yesterday_has_its_full_time_today_even_if_the_first_settings_dont_contain_it()
    {
        CategoryTime.UpdateRemainingSeconds(Stereopsis, 0);
        computer.SetClock(2026, 6, 2);
        CategoryTime.InitializePanelSettings([]); // the new day's first settings, without any category
        SetMinutes(dailyMinutes: 30, remainingMinutes: 30);
        Assert.Equal(FullTime, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Fact]
    public void A_category_is_closed_when_its_time_is_used_up()
    {
        Assert.True(CategoryTime.IsPanelAvailable(Stereopsis));
        CategoryTime.UpdateRemainingSeconds(Stereopsis, 0);
        Assert.False(CategoryTime.IsPanelAvailable(Stereopsis));
    }

    [Fact]
    public void A_category_without_daily_minutes_is_disabled_but_one_without_settings_is_open()
    {
        SetMinutes(dailyMinutes: 0, remainingMinutes: 0);
        Assert.True(CategoryTime.IsPanelDisabled(Stereopsis));
        Assert.True(CategoryTime.IsPanelAvailable(Strabismus));
    }

    [Fact]
    public void A_sign_in_opens_all_categories_if_the_clinic_has_removed_the_time_limits()
    {
        SetMinutes(dailyMinutes: 0, remainingMinutes: 0);
        var child = computer.ChildIdOnServer;
        computer.Network.Fake("login.php", $$$"""{"success":true,"data":{"id":{{{child}}},"PanelSettings":[]}}""");
        computer.SignIn();
        Assert.True(CategoryTime.IsPanelAvailable(Stereopsis));
    }

    [Fact]
    public void A_category_never_has_more_than_24_hours_a_day()
    {
        SetMinutes(dailyMinutes: 999_999_999, remainingMinutes: 999_999_999);
        Assert.Equal(24 * 60 * 60, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Fact]
    public void A_training_counts_once_even_if_its_category_has_too_many_minutes()
    {
        // Such a number once caused an error at the end of the training, which then counted again after each further scene.
        SetMinutes(dailyMinutes: 999_999_999, remainingMinutes: 999_999_999);
        computer.TrainInCategory(Stereopsis, seconds: 240);
        computer.Open("Level2");
        computer.Open("MainScene");
        computer.WaitForUploads();
        Assert.Equal([(TestComputer.DefaultGame, 4)], computer.RecordsOnServer);
    }

    // ---- The day's target ----

    [Fact]
    public void The_days_target_is_limited_to_the_minutes_that_a_child_may_play()
    {
        SetMinutes(dailyMinutes: 20, remainingMinutes: 20);
        Assert.Equal(20, CategoryTime.GetDailyTargetMinutes());
    }

    [Fact]
    public void A_clinics_target_is_the_sum_of_its_categories_but_the_reward_takes_only_30_minutes()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        CategoryTime.InitializePanelSettings(
        [
            new PanelSetting { PanelKey = Stereopsis, DailyMinutes = 40 },
            new PanelSetting { PanelKey = Strabismus, DailyMinutes = 20 },
        ]);
        Assert.Equal(40 + 20, CategoryTime.GetDailyTargetMinutes());
        Assert.Equal(30, CategoryTime.GetRewardMinutes());
    }

    // ---- An exercise in which the child only watches ----

    /// <summary>The child closes the lid during an exercise. Later, somebody opens it and leaves it open.</summary>
    [Theory]
    [InlineData(1, FullTime - TimeBeforeSleep)]
    [InlineData(2, FullTime)]
    public void An_exercise_that_goes_on_after_a_sleep_doesnt_use_up_the_days_time(int dayOfWaking, double secondsLeft)
    {
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(TimeBeforeSleep);
        computer.SetClock(2026, 6, dayOfWaking, hour: 20);
        computer.Wait(40 * 60);
        Assert.Equal(secondsLeft, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
    }

    /// <summary>For families in Europe, it is midnight in Beijing in the afternoon.</summary>
    [Fact]
    public void An_exercise_counts_through_midnight()
    {
        const int timeAfterMidnight = 600;
        computer.SetClock(2026, 6, 1, hour: 23);
        computer.Wait(50 * 60);
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(10 * 60 + timeAfterMidnight);
        Assert.Equal(FullTime - timeAfterMidnight, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
    }

    // ---- Wrong clocks ----

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Correcting_a_wrong_clock_doesnt_restore_used_time(bool isRestarted)
    {
        const int usedTime = 600;
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(usedTime); // in 2026

        AssertRemainingTime(2027, FullTime);
        AssertRemainingTime(2000, FullTime);
        AssertRemainingTime(2026, FullTime - usedTime);

        void AssertRemainingTime(int year, double seconds)
        {
            computer.SetClock(year, 6, 1);
            if (isRestarted) computer.Restart();
            computer.Wait(2);
            Assert.Equal(seconds, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
        }
    }

    [Fact]
    public void Time_used_in_June_still_counts_after_two_days_with_a_clock_set_to_August()
    {
        const int timeInJune = 600;
        const int timeInAugust = 300;
        computer.TrainInCategory(Stereopsis, timeInJune);
        TrainInAugust(day: 1);
        TrainInAugust(day: 2);

        computer.SetClock(2026, 6, 1);
        computer.Restart();
        Assert.Equal(FullTime - timeInJune, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);

        void TrainInAugust(int day)
        {
            computer.SetClock(2026, 8, day);
            computer.Restart();
            computer.TrainInCategory(Stereopsis, timeInAugust);
            computer.Restart();
            Assert.Equal(FullTime - timeInAugust, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
        }
    }

    // ---- Used time ----

    /// <summary>Returns the minutes of <see cref="Stereopsis"/> that the server has recorded for a day in June.</summary>
    int MinutesOnServer(int day) =>
        computer.Network.Database.GetPanelUsage(computer.ChildIdOnServer, Stereopsis, $"2026-06-0{day}");

    [Fact]
    public void Used_up_time_is_reported_once()
    {
        var usedUpCategories = new List<string>();
        CategoryTime.OnPanelTimeExhausted += usedUpCategories.Add;
        CategoryTime.UpdateRemainingSeconds(Stereopsis, 0);
        CategoryTime.UpdateRemainingSeconds(Stereopsis, 0);
        Assert.Equal([Stereopsis], usedUpCategories);
    }

    [Fact]
    public void A_game_counts_in_full_even_if_the_categorys_time_ends_before_it()
    {
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(130);
        CategoryTime.UpdateRemainingSeconds(Stereopsis, 0);
        computer.Wait(70);
        computer.Open("MainScene");
        computer.WaitForUploads();
        Assert.Equal(2, MinutesOnServer(day: 1)); // the 130 seconds
        Assert.Equal([(TestComputer.DefaultGame, 3)], computer.RecordsOnServer); // all 200 seconds
    }

    [Fact]
    public void Time_uploaded_the_next_day_counts_for_the_day_it_was_played()
    {
        computer.Network.IsDown = true;
        computer.TrainInCategory(Stereopsis, seconds: 600);
        Assert.Equal(0, MinutesOnServer(day: 1));

        computer.SetClock(2026, 6, 2);
        computer.Network.IsDown = false;
        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal(10, MinutesOnServer(day: 1));
        Assert.Equal(0, MinutesOnServer(day: 2));
        var training = Assert.Single(computer.Network.Database.GetAllTrainings(computer.ChildIdOnServer));
        Assert.Equal("2026-06-01", training.training_date);
        Assert.Equal(10, training.total_minutes);
    }

    [Fact]
    public void A_killed_game_loses_neither_the_time_left_nor_the_time_played()
    {
        const int savedTime = FullTime - 120; // The app saves the time left every ten seconds.
        computer.BeginGameInCategory(Stereopsis);
        computer.Wait(125);
        computer.Restart();
        computer.WaitForUploads();
        computer.SignIn();
        Assert.Equal(2, MinutesOnServer(day: 1));
        Assert.Equal(savedTime, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Fact]
    public void Each_child_has_their_own_remaining_time()
    {
        const int timeOfFirstChild = 600;
        // In UTC, it is still the day before. If the app confused the two days, a sign-in could restore the used time.
        computer.SetClock(2026, 6, 2, hour: 1);
        computer.Wait(2);
        computer.TrainInCategory(Stereopsis, timeOfFirstChild);

        computer.SignIn("妹妹");
        Assert.Equal(FullTime, CategoryTime.GetRemainingSeconds(Stereopsis));
        computer.SignIn();
        Assert.Equal(FullTime - timeOfFirstChild, CategoryTime.GetRemainingSeconds(Stereopsis), Tolerance);
    }

    [Fact]
    public void A_siblings_sign_in_doesnt_restore_time_that_the_server_doesnt_know()
    {
        const int timeOfFirstChild = 1200;
        computer.Network.IsDown = true;
        computer.TrainInCategory(Stereopsis, timeOfFirstChild);
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        computer.SignIn();
        Assert.Equal(FullTime - timeOfFirstChild, CategoryTime.GetRemainingSeconds(Stereopsis));
    }

    [Theory]
    [InlineData("XiePanel", Strabismus)]
    [InlineData("xietongPanel", "naoshijue")] // another category, although this name contains "xie", too
    [InlineData("LITISHIPANEL", Stereopsis)]
    [InlineData("LitiPanel", Stereopsis)]
    [InlineData("CijijingxiPanel", "jingxiciji")]
    [InlineData("MainPanel", null)]
    public void A_panels_name_determines_its_category(string name, string? key) => Assert.Equal(key, PanelKeyMapping.GetPanelKey(name));
}
