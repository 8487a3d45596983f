using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the whale grows with the child's experience points, and that each point counts once.</summary>
public sealed class WhaleTests : IDisposable
{
    readonly TestComputer computer = new();

    public void Dispose() => computer.Dispose();

    int Experience => computer.Whale.Growth.experience;
    int OnServer => computer.Network.Database.GetExperience(computer.Users.CurrentUser!.id);

    [Theory]
    [InlineData(0, 1, 210, 0)]
    [InlineData(209, 1, 1, 209 / 210f)]
    [InlineData(210, 2, 630, 0)]
    [InlineData(525, 2, 315, 0.5f)]
    [InlineData(28439, 9, 1, 10799 / 10800f)]
    [InlineData(28440, 10, 0, 1)]
    public void Experience_determines_the_whales_level(int experience, int level, int required, float progress)
    {
        var growth = GrowthData.Of(experience);
        Assert.Equal((level, required), (growth.level, growth.RequiredExp));
        Assert.Equal(progress, growth.Progress, 1e-5f);
    }

    [Fact]
    public void Each_reward_is_given_once_a_day()
    {
        computer.SignIn();
        computer.Wait(3);
        computer.Game.OnLoginSuccess();
        computer.Wait(3);
        Assert.Equal(10, Experience);

        computer.Train(20);
        Assert.Equal(10, Experience);
        computer.Train(15);
        computer.Train(31);
        computer.Wait(3);
        Assert.Equal((30, 30), (Experience, OnServer));

        computer.Start();
        computer.SignIn();
        computer.Wait(3);
        Assert.Equal(30, Experience);
        computer.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        computer.Wait(3);
        Assert.Equal(40, Experience);

        computer.Network.Answer = path => path == "update_growth.php" ? "<html>" : null;
        computer.SignIn("妹妹");
        computer.SignIn();
        computer.Wait(3);
        Assert.Equal(40, Experience);
    }

    [Fact]
    public void Yesterdays_reward_isnt_repeated_while_the_server_is_unreachable()
    {
        computer.SignIn();
        computer.Wait(3);
        computer.Network.IsDown = true;
        computer.Train(31);
        computer.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        computer.Train(31);
        computer.Train(1);
        computer.Wait(3);
        Assert.Equal(60, Experience);
    }

    [Theory]
    [InlineData(1, 30)]
    [InlineData(2, 40)] // 30 points as on day 1, and 10 for signing in on day 2
    public void A_reward_missed_by_closing_the_app_is_given_at_the_next_sign_in(int day, int experience)
    {
        computer.SignIn();
        computer.Wait(3);
        computer.Enter();
        computer.Wait(31 * 60);
        computer.Network.IsSilent = true;
        computer.World.ShutDown();
        computer.Network.IsSilent = false;
        computer.MoveTo(new(2026, 6, day, 11, 0, 0, TimeSpan.Zero));
        computer.Start();
        computer.SignIn();
        computer.Wait(3);
        Assert.Equal(experience, Experience);
    }

    [Fact]
    public void Experience_that_wasnt_uploaded_survives_another_childs_sign_in()
    {
        computer.SignIn();
        computer.Wait(3);
        computer.Network.Answer = path => path == "update_growth.php" ? "" : null;
        var levels = new List<(int, int)>();
        computer.Whale.OnLevelChanged += (before, now) => levels.Add((before, now));
        computer.Whale.AddExperience(200);
        computer.Whale.AddExperience(5);
        Assert.Equal([(1, 2)], levels);
        computer.Wait(5);
        computer.SignIn("妹妹");
        Assert.Equal(0, Experience);
        computer.Wait(3);
        Assert.Equal(10, Experience); // The sister's only experience is the reward for signing in.

        computer.SignIn();
        Assert.Equal(215, Experience);
        computer.Network.Answer = _ => null;
        computer.Uploads.StartSmartSync();
        computer.Wait(10);
        Assert.Equal((215, 215), (Experience, OnServer));
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void A_whale_saved_without_a_childs_name_isnt_given_to_a_sibling()
    {
        computer.SignIn();
        computer.Wait(10);
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, 900);
        computer.World.AppSettings.Set("LocalExperience", """{"experience":900}""");
        computer.World.AppSettings.Set("LastLoginRewardDate", "2026-06-01");
        computer.World.AppSettings.Save();
        File.Delete(Path.Combine(computer.World.Folder, "secrets"));
        computer.Start();
        computer.SignIn("妹妹");
        computer.Wait(3);
        Assert.Equal((10, 10), (Experience, OnServer));
        computer.SignIn();
        Assert.Equal((900, 900), (Experience, OnServer));
    }

    [Fact]
    public void A_late_upload_keeps_the_experience_earned_in_the_meantime()
    {
        computer.SignIn();
        computer.Wait(10);
        computer.Network.IsSilent = true;
        computer.Whale.AddExperience(5);
        computer.Wait(1);
        computer.Whale.AddExperience(7);
        computer.Network.IsSilent = false;
        computer.Wait(40);
        Assert.Equal((22, 22), (Experience, OnServer));
    }

    [Fact]
    public void A_reward_is_added_to_the_experience_from_another_computer()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.Wait(10);
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, 100);
        computer.Train(31);
        computer.Wait(10);
        Assert.Equal((120, 120), (Experience, OnServer));
    }

    [Theory]
    [InlineData(10)] // the reward for signing in, and nothing else
    [InlineData(30)] // 30 experience points on both computers
    [InlineData(100)]
    public void Offline_experience_is_added_to_the_experience_from_another_computer(int elsewhere)
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.Wait(10);
        computer.Network.IsDown = true;
        computer.Train(31);
        computer.Wait(10);
        Assert.Equal(30, Experience);

        computer.Network.IsDown = false;
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, elsewhere);
        computer.Uploads.StartSmartSync();
        computer.Wait(20);
        Assert.Equal((elsewhere + 20, elsewhere + 20), (Experience, OnServer));
        Assert.Empty(computer.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void An_upload_whose_answer_is_lost_counts_once()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.Wait(10);
        computer.Network.LosesAnswer = path => path == "update_growth.php";
        computer.Train(31);
        computer.Wait(10);
        computer.Network.LosesAnswer = _ => false;
        computer.Uploads.StartSmartSync();
        computer.Wait(20);
        Assert.Equal((30, 30), (Experience, OnServer));
    }

    [Theory]
    [InlineData("""{"success":true}""")]
    [InlineData("""{"success":true,"data":[]}""")]
    [InlineData("""{"success":true,"data":false}""")]
    [InlineData("""{"success":false,"message":"no record"}""")]
    public void A_server_that_has_no_experience_for_a_child_gets_that_of_this_computer(string answer)
    {
        computer.MoveToServer("clinic.example.org");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.Network.Answer = path => path == "get_user_growth.php" ? answer : null;
        computer.SignIn();
        computer.Train(31);
        computer.Wait(10);
        Assert.Equal((30, 30), (Experience, OnServer));
        computer.SignIn();
        Assert.Equal(30, Experience);
    }

    [Fact]
    public void A_refused_fetch_without_a_new_sign_in_loses_no_experience()
    {
        computer.MoveToServer("clinic.example.org");
        TrUserPrefs.SaveLoginInfo("小明", "secret");
        computer.SignIn();
        computer.Wait(10);
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, 900);
        computer.Network.Answer = _ => """{"success":false,"message":"账号已停用"}""";
        computer.Train(31);
        computer.Wait(10);
        computer.Network.Answer = _ => null;
        computer.Uploads.StartSmartSync();
        computer.Wait(20);
        Assert.Equal((920, 920), (Experience, OnServer));
    }

    [Fact]
    public void A_total_that_cant_be_read_isnt_overwritten()
    {
        computer.MoveToServer("clinic.example.org");
        computer.SignIn();
        computer.Wait(10);
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, 900);
        computer.Network.Answer = path => path == "get_user_growth.php" ? """{"success":true,"data":[{"experience":900}]}""" : null;
        computer.Train(31);
        computer.Wait(10);
        Assert.Equal(900, OnServer);
    }

    [Fact]
    public void A_sign_in_loads_the_servers_experience_unless_the_answer_has_none()
    {
        computer.SignIn();
        computer.Wait(3);
        computer.Network.Database.SetExperience(computer.Users.CurrentUser!.id, 900);
        computer.SignIn();
        Assert.Equal((900, 3), (Experience, computer.Whale.Growth.level));
        computer.Network.Answer = path => path == "get_user_growth.php" ? """{"success":true}""" : null;
        computer.SignIn();
        Assert.Equal(900, Experience);
    }
}
