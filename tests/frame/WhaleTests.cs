using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the whale grows with the child's experience points, and that each point counts once.</summary>
public sealed class WhaleTests : IDisposable
{
    /// <summary>Experience points for signing in, once a day.</summary>
    const int LoginReward = 10;

    /// <summary>Experience points for training as long as the day's target, once a day.</summary>
    const int TrainingReward = 20;

    /// <summary>Minutes of training that reach the day's target of 30.</summary>
    const double EnoughMinutes = 31;

    readonly TestComputer computer = new();

    int Experience => computer.PetWhale.Growth.experience;

    int ExperienceOnServer
    {
        get => computer.Network.Database.GetExperience(computer.ChildIdOnServer);
        set => computer.Network.Database.SetExperience(computer.ChildIdOnServer, value);
    }

    public void Dispose() => computer.Dispose();

    void AssertExperience(int expected)
    {
        Assert.Equal(expected, Experience);
        Assert.Equal(expected, ExperienceOnServer);
    }

    /// <summary>Signs in, and waits until the reward for it has been uploaded.</summary>
    void SignInAndGetReward()
    {
        computer.SignIn();
        computer.Wait(10);
    }

    /// <summary>
    /// Signs in to a clinic's server, with which several computers can share a whale. So the server's total counts even if it is lower than
    /// that of this computer. With the app's own server, the whale never shrinks.
    /// </summary>
    void JoinClinic()
    {
        computer.MoveToServer("clinic.example.org");
        SignInAndGetReward();
    }

    [Theory]
    [InlineData(0, 1, 210, 0)]
    [InlineData(209, 1, 1, 209 / 210f)]
    [InlineData(210, 2, 630, 0)]
    [InlineData(525, 2, 315, 0.5f)]
    [InlineData(28439, 9, 1, 10799 / 10800f)]
    [InlineData(28440, 10, 0, 1)]
    public void Experience_determines_the_whales_level(int experience, int level, int missingForNextLevel, float progress)
    {
        var growth = GrowthData.Of(experience);
        Assert.Equal(level, growth.level);
        Assert.Equal(missingForNextLevel, growth.RequiredExp);
        Assert.Equal(progress, growth.Progress, 1e-5f);
    }

    // ---- Daily rewards ----

    [Fact]
    public void Each_reward_is_given_once_a_day()
    {
        computer.SignIn();
        computer.WaitForRewards();
        computer.Home.OnLoginSuccess(); // as if the child had signed in again
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);

        computer.Train(20);
        Assert.Equal(LoginReward, Experience);
        computer.Train(15);
        computer.Train(31);
        computer.WaitForRewards();
        AssertExperience(LoginReward + TrainingReward);

        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(LoginReward + TrainingReward, Experience);

        // On the next day, a child who is still signed in gets the reward for signing in, too.
        computer.SetClock(2026, 6, 2, utcHour: 8);
        computer.WaitForRewards();
        const int experienceOnNextDay = LoginReward + TrainingReward + LoginReward;
        Assert.Equal(experienceOnNextDay, Experience);

        // A reward isn't repeated even if the server can't tell whether it was given.
        computer.Network.Fake("update_growth.php", "<html>");
        computer.SignIn("妹妹");
        computer.SignIn(); // the first child again
        computer.WaitForRewards();
        Assert.Equal(experienceOnNextDay, Experience);
    }

    [Fact]
    public void Yesterdays_reward_isnt_repeated_while_the_server_is_unreachable()
    {
        computer.SignIn();
        computer.WaitForRewards();
        computer.Network.IsDown = true;
        computer.Train(EnoughMinutes);
        computer.SetClock(2026, 6, 2, utcHour: 8);
        computer.Train(EnoughMinutes);
        computer.Train(1); // At the end of each game, the app checks again which rewards are due.
        computer.WaitForRewards();
        Assert.Equal(2 * (LoginReward + TrainingReward), Experience);
    }

    [Theory]
    [InlineData(1, LoginReward + TrainingReward)]
    [InlineData(2, LoginReward + TrainingReward + LoginReward)] // The second day has its own reward for signing in.
    public void A_reward_missed_by_closing_the_app_is_given_at_the_next_sign_in(int dayOfSignIn, int experience)
    {
        computer.SignIn();
        computer.WaitForRewards();
        // Doesn't call Train, which would return to the main screen at the end. Here, the app is closed during the game.
        computer.BeginGame();
        computer.Wait(EnoughMinutes * 60);
        // The server doesn't respond before the app has closed.
        computer.Network.IsSilent = true;
        computer.World.ShutDown();

        computer.Network.IsSilent = false;
        computer.SetClock(2026, 6, dayOfSignIn, utcHour: 11);
        computer.Restart();
        computer.SignIn();
        computer.WaitForRewards();
        Assert.Equal(experience, Experience);
    }

    // ---- Several children ----

    [Fact]
    public void Experience_that_wasnt_uploaded_survives_another_childs_sign_in()
    {
        computer.SignIn();
        computer.WaitForRewards();
        computer.Network.Fake("update_growth.php", "");
        var levelChanges = new List<(int Old, int New)>();
        computer.PetWhale.OnLevelChanged += (oldLevel, newLevel) => levelChanges.Add((oldLevel, newLevel));
        computer.PetWhale.AddExperience(200);
        computer.PetWhale.AddExperience(5);
        Assert.Equal([(1, 2)], levelChanges);
        const int firstChildsExperience = LoginReward + 200 + 5;

        computer.Wait(5);
        computer.SignIn("妹妹");
        Assert.Equal(0, Experience);
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);

        computer.SignIn();
        Assert.Equal(firstChildsExperience, Experience);
        computer.Network.StopFaking();
        computer.Uploads.StartSmartSync();
        computer.WaitForUploads();
        AssertExperience(firstChildsExperience);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void A_whale_saved_without_a_childs_name_isnt_given_to_a_sibling()
    {
        SignInAndGetReward();
        ExperienceOnServer = 900;
        // An early version stored the whale under these names, without the child's id.
        computer.World.AppSettings.Set("LocalExperience", """{"experience":900}""");
        computer.World.AppSettings.Set("LastLoginRewardDate", "2026-06-01");
        computer.World.AppSettings.Save();
        // Without this file, the app doesn't know which child was signed in.
        File.Delete(Path.Combine(computer.World.Folder, "secrets"));

        computer.Restart();
        computer.SignIn("妹妹");
        computer.WaitForRewards();
        AssertExperience(LoginReward);
        computer.SignIn();
        AssertExperience(900);
    }

    // ---- Experience from several computers ----

    [Fact]
    public void A_late_upload_keeps_the_experience_earned_in_the_meantime()
    {
        SignInAndGetReward();
        computer.Network.IsSilent = true;
        computer.PetWhale.AddExperience(5);
        computer.Wait(1);
        computer.PetWhale.AddExperience(7);
        computer.Network.IsSilent = false;
        // The first request fails after 30 seconds. Then the app tries again.
        computer.Wait(40);
        AssertExperience(LoginReward + 5 + 7);
    }

    [Fact]
    public void A_reward_is_added_to_the_experience_from_another_computer()
    {
        JoinClinic();
        ExperienceOnServer = 100;
        computer.Train(EnoughMinutes);
        computer.WaitForUploads();
        AssertExperience(100 + TrainingReward);
    }

    [Theory]
    [InlineData(LoginReward)] // The child hasn't trained on the other computer.
    [InlineData(LoginReward + TrainingReward)] // The same total as on this computer.
    [InlineData(100)]
    public void Offline_experience_is_added_to_the_experience_from_another_computer(int experienceElsewhere)
    {
        JoinClinic();
        computer.Network.IsDown = true;
        computer.Train(EnoughMinutes);
        computer.Wait(10);
        Assert.Equal(LoginReward + TrainingReward, Experience);

        computer.Network.IsDown = false;
        ExperienceOnServer = experienceElsewhere;
        computer.Uploads.StartSmartSync();
        computer.WaitForUploads();
        AssertExperience(experienceElsewhere + TrainingReward);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void An_upload_whose_response_is_lost_counts_once()
    {
        JoinClinic();
        computer.Network.LosesResponse = path => path == "update_growth.php";
        computer.Train(EnoughMinutes);
        computer.Wait(10);
        computer.Network.LosesResponse = _ => false;
        computer.Uploads.StartSmartSync();
        computer.WaitForUploads();
        AssertExperience(LoginReward + TrainingReward);
    }

    // ---- Servers that don't know the child's experience ----

    [Theory]
    [InlineData("""{"success":true}""")]
    [InlineData("""{"success":true,"data":[]}""")]
    [InlineData("""{"success":true,"data":false}""")]
    [InlineData("""{"success":false,"message":"no record"}""")]
    [InlineData("""{"success":false,"message":"no record","data":false}""")]
    public void A_server_that_has_no_experience_for_a_child_gets_that_of_this_computer(string response)
    {
        computer.MoveToServer("clinic.example.org");
        // If the server refuses the request, the app signs in again with this password.
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.Fake("get_user_growth.php", response);
        computer.SignIn();
        computer.Train(EnoughMinutes);
        computer.WaitForUploads();
        AssertExperience(LoginReward + TrainingReward);
        computer.SignIn();
        Assert.Equal(LoginReward + TrainingReward, Experience);
    }

    [Fact]
    public void Experience_from_another_computer_survives_if_the_server_refuses_to_tell_the_total()
    {
        JoinClinic();
        // After the refusal below, the app signs in again with this password. The response contains the total.
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        ExperienceOnServer = 900;
        computer.Network.Fake("get_user_growth.php", """{"success":false,"message":"服务器忙"}""");
        computer.Train(EnoughMinutes);
        computer.WaitForUploads();
        AssertExperience(900 + TrainingReward);
    }

    [Fact]
    public void No_experience_is_lost_while_the_server_refuses_all_requests()
    {
        computer.MoveToServer("clinic.example.org");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        SignInAndGetReward();
        ExperienceOnServer = 900;
        computer.Network.Fake("""{"success":false,"message":"账号已停用"}""");
        computer.Train(EnoughMinutes);
        computer.Wait(10);

        computer.Network.StopFaking();
        computer.Uploads.StartSmartSync();
        computer.WaitForUploads();
        AssertExperience(900 + TrainingReward);
    }

    [Fact]
    public void A_total_that_cant_be_read_isnt_overwritten()
    {
        JoinClinic();
        ExperienceOnServer = 900;
        // The data should be an object, but here it is a list.
        computer.Network.Fake("get_user_growth.php", """{"success":true,"data":[{"experience":900}]}""");
        computer.Train(EnoughMinutes);
        computer.WaitForUploads();
        Assert.Equal(900, ExperienceOnServer);
    }

    [Fact]
    public void A_sign_in_loads_the_servers_experience_unless_the_response_has_none()
    {
        computer.SignIn();
        computer.WaitForRewards();
        ExperienceOnServer = 900;
        computer.SignIn();
        Assert.Equal(900, Experience);
        Assert.Equal(3, computer.PetWhale.Growth.level);

        computer.Network.Fake("get_user_growth.php", """{"success":true}""");
        computer.SignIn();
        Assert.Equal(900, Experience);
    }
}
