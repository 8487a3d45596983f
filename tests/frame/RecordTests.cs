using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that each child sees their own training records, from all of their computers.</summary>
public sealed class RecordTests : IDisposable
{
    readonly TestComputer computer = new();

    public RecordTests() => computer.SignIn();

    public void Dispose() => computer.Dispose();

    // ---- Several children and servers ----

    [Fact]
    public void Children_who_play_the_same_game_on_one_day_keep_their_own_records()
    {
        // Both children play for some seconds more than full minutes. These seconds must not be added together.
        computer.Network.IsDown = true; // The first record has to wait until its child signs in again.
        computer.Train(2.9, "画画");
        computer.Network.IsDown = false;
        computer.SignIn("妹妹");
        computer.Train(1.9, "画画");
        computer.WaitForUploads();
        Assert.Equal([("画画", 1)], computer.RecordsOnDevice);
        Assert.Equal([("画画", 1)], computer.RecordsOnServer);

        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal([("画画", 2)], computer.RecordsOnDevice);
        Assert.Equal([("画画", 2)], computer.RecordsOnServer);
    }

    [Fact]
    public void Children_get_their_data_back_after_the_accounts_were_lost()
    {
        const int rewardForSigningIn = 10;
        computer.WaitForRewards();
        computer.Train(2, "哥哥的");
        computer.SignIn("妹妹");
        computer.Train(1, "妹妹的");
        computer.DamageAccountsAndRestart();

        computer.SignIn("弟弟");
        Assert.Empty(computer.RecordsOnDevice);
        computer.SignIn("妹妹", "a new password"); // creates the lost account again, with any password
        Assert.Equal([("妹妹的", 1)], computer.RecordsOnDevice);
        computer.SignIn();
        Assert.Equal([("哥哥的", 2)], computer.RecordsOnDevice);
        Assert.Equal(rewardForSigningIn, computer.PetWhale.Growth.experience);
    }

    /// <summary>
    /// The app's settings contain a copy of each child's id and experience, in case the accounts are lost. Older versions had no such copy.
    /// </summary>
    [Fact]
    public void The_first_start_after_an_update_copies_the_accounts_of_all_children()
    {
        const int rewardForSigningIn = 10;
        computer.WaitForRewards();
        computer.Train(2, "哥哥的");
        var brother = computer.World.PlayerId;
        computer.SignIn("妹妹");
        computer.World.AppSettings.Delete("ChildrenOfOwnServer"); // the copy of all ids
        computer.World.AppSettings.ForGame(brother, "Whale.Frame").Delete("LocalExperience"); // the copy of his experience
        computer.World.AppSettings.Save();
        computer.Restart();
        computer.DamageAccountsAndRestart();

        computer.SignIn();
        Assert.Equal([("哥哥的", 2)], computer.RecordsOnDevice);
        Assert.Equal(rewardForSigningIn, computer.PetWhale.Growth.experience);
    }

    [Fact]
    public void A_new_server_doesnt_get_the_sign_in_of_the_old_one()
    {
        computer.SignInAndSavePassword();
        computer.MoveToServer("clinic");
        Assert.Null(computer.Users.CurrentUser);
        Assert.Equal("", computer.Users.SessionCookie);
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", ""), TrUserPrefs.GetLoginInfo());
    }

    [Fact]
    public void Children_of_two_servers_are_never_confused()
    {
        const string embeddedServer = "embedded";
        computer.Network.IsDown = true;
        computer.Train(2, "家里的");
        computer.MoveToServer("clinic"); // This server can be reached.
        computer.SignIn("小红");
        computer.Train(1, "医院的");
        computer.WaitForUploads();
        Assert.Equal([("医院的", 1)], computer.RecordsOnServer);
        Assert.Equal([("医院的", 1)], computer.RecordsOnDevice);
        // Children of the first server have positive ids on this computer, and those of all others negative ones.
        Assert.Equal(-1, computer.World.PlayerId);

        computer.MoveToServer(embeddedServer);
        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal([("家里的", 2)], computer.RecordsOnServer);
        Assert.Equal([("家里的", 2)], computer.RecordsOnDevice);
    }

    [Theory]
    [InlineData("embedded")]
    [InlineData("old.example.org")]
    public void Records_and_uploads_follow_a_server_to_its_new_address(string firstServer)
    {
        computer.ReplaceInSettings("https://embedded/", $"https://{firstServer}/");
        computer.MoveToServer("old.example.org");
        computer.SignInAndSavePassword();
        computer.Network.IsDown = true;
        computer.Train(2, "接苹果");
        var child = computer.World.PlayerId; // The games' data is stored under this id.

        computer.ReplaceInSettings("old.example.org", "new.example.org");
        computer.Network.IsDown = false;
        computer.SignIn();
        computer.WaitForUploads();
        Assert.Equal(child, computer.World.PlayerId);
        Assert.Equal([("接苹果", 2)], computer.RecordsOnDevice);
        Assert.Equal([("接苹果", 2)], computer.RecordsOnServer);
    }

    // ---- The personal page ----

    [Fact]
    public void The_daily_average_still_covers_all_days_after_the_password_was_replaced()
    {
        computer.Train(30);
        computer.SetClock(2026, 6, 10);
        computer.DeleteAccountsAndRestart();
        computer.SignIn(password: "new");
        Assert.Equal(3, computer.Training.GetAverageDailyTrainingTime()); // in 10 days
    }

    [Fact]
    public void Records_are_fetched_even_if_the_clock_was_years_ahead_at_the_first_sign_in()
    {
        computer.SetClock(2031, 6, 1);
        computer.SignIn("小红");
        computer.SetClock(2026, 6, 1);
        computer.Training.GetMergedTrainingRecords(_ => { });
        // The account's date of creation is in the future, so the app fetches the records of the last year instead.
        Assert.Contains("start_date=2025-06-01", computer.Network.Sent[^1].Fields);
    }

    [Fact]
    public void The_personal_page_includes_other_devices()
    {
        computer.SetClock(2026, 6, 30);
        computer.Train(5, "接苹果");
        computer.SetClock(2026, 7, 1);
        computer.Train(7, "接苹果");
        // The child has also trained on a tablet. The server lacks some minutes of today.
        computer.Network.Fake("get_training_records.php", """
            {"success":true,"data":[
                {"training_date":"2026-07-01 10:15:00","project_name":"接苹果","total_minutes":"4"},
                {"training_date":"2026-06-29","project_name":"平板上","total_minutes":50},
                {"training_date":"2026-06-27","project_name":"平板上","total_minutes":8}]}
            """);
        var shownRecords = new List<TrainingRecord>();
        computer.Training.GetMergedTrainingRecords(records => shownRecords = records);
        computer.Wait(1);

        var shownMinutes = shownRecords.Select(record => $"{record.TrainingDateStr}: {record.Duration}");
        Assert.Equal(["2026-07-01: 7", "2026-06-30: 5", "2026-06-29: 50", "2026-06-27: 8"], shownMinutes);
        const int totalMinutes = 7 + 5 + 50 + 8;
        Assert.Equal(totalMinutes, computer.Training.GetTotalTrainingTime());
        Assert.Equal(7, computer.Training.GetTodayTrainingTime());
        Assert.Equal(1, computer.Training.GetMonthlyTrainingDays()); // in July
        Assert.Equal(3, computer.Training.GetConsecutiveTrainingDays()); // since 29 June
        const float daysSinceFirstSignIn = 31; // from 1 June to 1 July
        Assert.Equal(totalMinutes / daysSinceFirstSignIn, computer.Training.GetAverageDailyTrainingTime(), tolerance: 0.01f);

        computer.SetClock(2026, 7, 2);
        Assert.Equal(0, computer.Training.GetConsecutiveTrainingDays()); // until the child trains today
    }

    [Fact]
    public void The_personal_page_includes_other_devices_even_if_the_server_is_slow()
    {
        var tablet = new TrainingRecord { TrainingDateStr = "2026-06-01", ProjectName = "平板上", Duration = 50 };
        computer.Network.Database.AddTraining(computer.ChildIdOnServer, requestId: null, tablet);
        computer.Network.ResponseDelay = TimeSpan.FromSeconds(0.4);
        var shownRecords = new List<TrainingRecord>();
        computer.Training.GetMergedTrainingRecords(records => shownRecords = records);
        computer.Wait(15); // in the app's time, which passes much faster than the server's delay

        // Waits up to two real seconds for the server's response.
        for (var attempt = 0; attempt < 100 && shownRecords.Count == 0; attempt++)
        {
            Thread.Sleep(20);
            computer.Wait(0.1);
        }
        Assert.Equal(50, Assert.Single(shownRecords).Duration);
    }

    [Fact]
    public void The_personal_page_counts_all_days_while_a_clinics_server_cant_be_reached()
    {
        const int days = 20;
        computer.MoveToServer("clinic");
        computer.SignIn();
        computer.SetClock(2031, 1, 1); // The clock was wrong at first. This day must not end the streak.
        computer.Train(10);
        for (var day = 1; day <= days; day++)
        {
            computer.SetClock(2026, 6, day);
            computer.Train(10);
        }
        computer.Network.IsDown = true;
        computer.Restart();
        Assert.Equal(days, computer.Training.GetConsecutiveTrainingDays());
        Assert.Equal(days, computer.Training.GetMonthlyTrainingDays());
        Assert.Equal(days * 10, computer.Training.GetTotalTrainingTime());

        computer.Train(5); // on a day whose records were read above
        Assert.Equal(days * 10 + 5, computer.Training.GetTotalTrainingTime());
    }

    [Fact]
    public void The_personal_page_counts_days_in_Beijing()
    {
        computer.SetClock(2026, 7, 1, hour: 1); // In UTC, it is still June.
        computer.Train(7);
        computer.Training.GetMergedTrainingRecords(_ => { });
        Assert.Contains("end_date=2026-07-01", computer.Network.Sent[^1].Fields);
        Assert.Equal(7, computer.Training.GetTodayTrainingTime());
        Assert.Equal(1, computer.Training.GetMonthlyTrainingDays());
    }
}
