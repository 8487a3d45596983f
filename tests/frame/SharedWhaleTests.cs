namespace Whale.Tests.Frame;

/// <summary>Tests that no experience is lost or counted twice when several children or computers use the same server.</summary>
public sealed class SharedWhaleTests : IDisposable
{
    /// <summary>Experience points for signing in, once a day.</summary>
    const int LoginReward = 10;

    /// <summary>Experience points for training as long as the day's target, once a day.</summary>
    const int TrainingReward = 20;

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
        computer.SignInAndSavePassword();
        computer.Wait(10);
    }

    /// <summary>
    /// Signs in to a clinic's server. A child can use it on several computers, so the app adopts its total, even if the whale shrinks. With
    /// the app's own server, the whale never shrinks.
    /// </summary>
    void JoinClinic()
    {
        computer.MoveToServer("clinic.example.org");
        SignInAndGetReward();
    }

    /// <summary>Trains until the child gets the reward, and waits for its upload.</summary>
    void TrainForReward()
    {
        computer.Train(minutes: 31);
        computer.WaitForUploads();
    }

    /// <summary>Lets the server respond again, and sends the uploads that have failed.</summary>
    void RepairServer()
    {
        computer.Network.IsDown = false;
        computer.Network.LosesResponse = _ => false;
        computer.Network.StopFaking();
        computer.Uploads.StartSmartSync();
        computer.WaitForUploads();
    }

    // ---- Several children on one computer ----

    [Fact]
    public void Experience_that_wasnt_uploaded_survives_another_childs_sign_in()
    {
        SignInAndGetReward();
        computer.Network.Fake("update_growth.php", ""); // The server confirms no upload.
        computer.PetWhale.AddExperience(200);
        computer.Wait(5);

        computer.SignIn("妹妹");
        Assert.Equal(0, Experience);
        computer.WaitForRewards();
        Assert.Equal(LoginReward, Experience);

        computer.SignIn();
        Assert.Equal(LoginReward + 200, Experience);
        RepairServer();
        AssertExperience(LoginReward + 200);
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

    // ---- One child on several computers ----

    [Fact]
    public void A_sign_in_loads_the_servers_experience()
    {
        SignInAndGetReward();
        ExperienceOnServer = 900;
        computer.SignIn();
        Assert.Equal(900, Experience);
        Assert.Equal(3, computer.PetWhale.Growth.level); // This level begins at 840 points.
    }

    [Fact]
    public void A_sign_in_keeps_the_whale_if_the_servers_response_has_no_experience()
    {
        SignInAndGetReward();
        computer.Network.Fake("get_user_growth.php", """{"success":true}""");
        computer.SignIn();
        Assert.Equal(LoginReward, Experience);
    }

    [Fact]
    public void A_reward_is_added_to_the_experience_from_another_computer()
    {
        JoinClinic();
        ExperienceOnServer = 100;
        TrainForReward();
        AssertExperience(100 + TrainingReward);
    }

    /// <summary>The app at home stays open over night. The child signs in at school, and many servers then end the session at home.</summary>
    [Fact]
    public void A_reward_from_another_computer_isnt_repeated_if_the_session_has_expired()
    {
        const int rewardsOfTwoDays = LoginReward + LoginReward;
        JoinClinic();
        computer.SetClock(2026, 6, 2);
        computer.Network.Database.AddReward(computer.ChildIdOnServer, "login", "2026-06-02");
        ExperienceOnServer = rewardsOfTwoDays;
        computer.ExpireSession();
        computer.WaitForUploads();
        AssertExperience(rewardsOfTwoDays);
    }

    [Theory]
    [InlineData(LoginReward)] // The child hasn't trained on the other computer.
    [InlineData(LoginReward + TrainingReward)] // The same total as on this computer.
    [InlineData(100)]
    public void Offline_experience_is_added_to_the_experience_from_another_computer(int experienceElsewhere)
    {
        JoinClinic();
        computer.Network.IsDown = true;
        TrainForReward();
        Assert.Equal(LoginReward + TrainingReward, Experience);

        ExperienceOnServer = experienceElsewhere;
        RepairServer();
        AssertExperience(experienceElsewhere + TrainingReward);
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    // ---- A slow or odd server ----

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
    public void An_upload_whose_response_is_lost_counts_once()
    {
        JoinClinic();
        computer.Network.LosesResponse = path => path == "update_growth.php";
        TrainForReward();
        RepairServer();
        AssertExperience(LoginReward + TrainingReward);
    }

    [Theory]
    [InlineData("""{"success":true}""")]
    [InlineData("""{"success":true,"data":[]}""")]
    [InlineData("""{"success":true,"data":false}""")]
    [InlineData("""{"success":false,"message":"no record"}""")]
    [InlineData("""{"success":false,"message":"no record","data":false}""")]
    public void A_server_that_has_no_experience_for_a_child_gets_that_of_this_computer(string response)
    {
        computer.MoveToServer("clinic.example.org");
        computer.Network.Fake("get_user_growth.php", response);
        computer.SignInAndSavePassword();
        TrainForReward();
        AssertExperience(LoginReward + TrainingReward);
        computer.SignIn();
        Assert.Equal(LoginReward + TrainingReward, Experience);
    }

    [Fact]
    public void Experience_from_another_computer_survives_if_the_server_is_too_busy_to_tell_it()
    {
        JoinClinic();
        ExperienceOnServer = 900;
        computer.Network.Fake("get_user_growth.php", """{"success":false,"message":"服务器忙"}""");
        // After the refusal, the app signs in again. The response contains the total.
        TrainForReward();
        AssertExperience(900 + TrainingReward);
    }

    [Fact]
    public void No_experience_is_lost_while_the_server_refuses_all_requests()
    {
        JoinClinic();
        ExperienceOnServer = 900;
        computer.Network.Fake("""{"success":false,"message":"账号已停用"}""");
        TrainForReward();
        RepairServer();
        AssertExperience(900 + TrainingReward);
    }

    [Fact]
    public void A_total_that_cant_be_read_isnt_overwritten()
    {
        JoinClinic();
        ExperienceOnServer = 900;
        // The data should be an object, but here it is a list.
        computer.Network.Fake("get_user_growth.php", """{"success":true,"data":[{"experience":900}]}""");
        TrainForReward();
        Assert.Equal(900, ExperienceOnServer);
    }
}
