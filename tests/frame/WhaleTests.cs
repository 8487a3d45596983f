using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>How the whale grows, and that no gain is lost or given twice.</summary>
public sealed class WhaleTests : IDisposable
{
    readonly Home home = new();

    public void Dispose() => home.Dispose();

    int Experience => home.Whale.Growth.experience;
    int OnServer => home.Network.Database.GetExperience(home.Users.CurrentUser!.id);

    [Theory]
    [InlineData(0, 1, 210, 0)]
    [InlineData(209, 1, 1, 209 / 210f)]
    [InlineData(210, 2, 630, 0)]
    [InlineData(525, 2, 315, 0.5f)]
    [InlineData(28439, 9, 1, 10799 / 10800f)]
    [InlineData(28440, 10, 0, 1)]
    public void Experience_makes_the_level(int experience, int level, int required, float progress)
    {
        var growth = GrowthData.Of(experience);
        Assert.Equal((level, required), (growth.level, growth.RequiredExp));
        Assert.Equal(progress, growth.Progress, 1e-5f);
    }

    [Fact]
    public void Each_reward_comes_once_a_day()
    {
        home.SignIn();
        home.Wait(3);
        home.Game.OnLoginSuccess();
        home.Wait(3);
        Assert.Equal(10, Experience);

        home.Train(20);
        Assert.Equal(10, Experience);
        home.Train(15);
        home.Train(31);
        home.Wait(3);
        Assert.Equal((30, 30), (Experience, OnServer));

        home.Start();
        home.SignIn();
        home.Wait(3);
        Assert.Equal(30, Experience);
        home.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        home.Wait(3);
        Assert.Equal(40, Experience);

        home.Network.Answer = path => path == "update_growth.php" ? "<html>" : null;
        home.SignIn("妹妹");
        home.SignIn();
        home.Wait(3);
        Assert.Equal(40, Experience);
    }

    [Fact]
    public void Yesterdays_reward_doesnt_come_again_while_no_server_tells_that_it_came()
    {
        home.SignIn();
        home.Wait(3);
        home.Network.IsDown = true;
        home.Train(31);
        home.MoveTo(new(2026, 6, 2, 8, 0, 0, TimeSpan.Zero));
        home.Train(31);
        home.Train(1);
        home.Wait(3);
        Assert.Equal(60, Experience);
    }

    [Theory]
    [InlineData(1, 30)]
    [InlineData(2, 40)] // with the new day's reward for coming
    public void The_reward_for_a_game_that_ended_with_the_app_is_given_at_the_next_sign_in(int day, int experience)
    {
        home.SignIn();
        home.Wait(3);
        home.Enter();
        home.Wait(31 * 60);
        home.Network.IsSilent = true;
        home.World.Quit();
        home.Network.IsSilent = false;
        home.MoveTo(new(2026, 6, day, 11, 0, 0, TimeSpan.Zero));
        home.Start();
        home.SignIn();
        home.Wait(3);
        Assert.Equal(experience, Experience);
    }

    [Fact]
    public void Gains_that_the_server_wasnt_told_survive_a_sign_in_and_another_child()
    {
        home.SignIn();
        home.Wait(3);
        home.Network.Answer = path => path == "update_growth.php" ? "" : null;
        var levels = new List<(int, int)>();
        home.Whale.OnLevelChanged += (before, now) => levels.Add((before, now));
        home.Whale.AddExperience(200);
        home.Whale.AddExperience(5);
        Assert.Equal([(1, 2)], levels);
        home.Wait(5);
        home.SignIn("妹妹");
        Assert.Equal(0, Experience);
        home.Wait(3);
        Assert.Equal(10, Experience); // Her reward waits too, and takes nothing away from his.

        home.SignIn();
        Assert.Equal(215, Experience);
        home.Network.Answer = _ => null;
        home.Uploads.StartSmartSync();
        home.Wait(10);
        Assert.Equal((215, 215), (Experience, OnServer));
        Assert.Empty(home.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void A_whale_that_was_kept_without_a_name_is_given_to_no_sibling()
    {
        home.SignIn();
        home.Wait(10);
        home.Network.Database.SetExperience(home.Users.CurrentUser!.id, 900);
        home.World.AppSettings.Set("LocalExperience", """{"experience":900}""");
        home.World.AppSettings.Set("LastLoginRewardDate", "2026-06-01");
        home.World.AppSettings.Save();
        File.Delete(Path.Combine(home.World.Folder, "secrets"));
        home.Start();
        home.SignIn("妹妹");
        home.Wait(3);
        Assert.Equal((10, 10), (Experience, OnServer));
        home.SignIn();
        Assert.Equal((900, 900), (Experience, OnServer));
    }

    [Fact]
    public void An_upload_that_comes_late_doesnt_take_back_what_was_earned_meanwhile()
    {
        home.SignIn();
        home.Wait(10);
        home.Network.IsSilent = true;
        home.Whale.AddExperience(5);
        home.Wait(1);
        home.Whale.AddExperience(7);
        home.Network.IsSilent = false;
        home.Wait(40);
        Assert.Equal((22, 22), (Experience, OnServer));
    }

    [Fact]
    public void A_reward_adds_to_what_was_earned_on_another_computer_meanwhile()
    {
        home.MoveToServer("clinic.example.org");
        home.SignIn();
        home.Wait(10);
        home.Network.Database.SetExperience(home.Users.CurrentUser!.id, 100);
        home.Train(31);
        home.Wait(10);
        Assert.Equal((120, 120), (Experience, OnServer));
    }

    [Theory]
    [InlineData(10)] // nothing
    [InlineData(30)] // as much as here
    [InlineData(100)]
    public void Days_without_the_server_take_back_nothing_that_was_earned_on_another_computer(int elsewhere)
    {
        home.MoveToServer("clinic.example.org");
        home.SignIn();
        home.Wait(10);
        home.Network.IsDown = true;
        home.Train(31);
        home.Wait(10);
        Assert.Equal(30, Experience);

        home.Network.IsDown = false;
        home.Network.Database.SetExperience(home.Users.CurrentUser!.id, elsewhere);
        home.Uploads.StartSmartSync();
        home.Wait(20);
        Assert.Equal((elsewhere + 20, elsewhere + 20), (Experience, OnServer));
        Assert.Empty(home.Uploads.GetPendingSyncs());
    }

    [Fact]
    public void A_total_whose_receipt_is_lost_counts_once()
    {
        home.MoveToServer("clinic.example.org");
        home.SignIn();
        home.Wait(10);
        home.Network.LosesAnswer = path => path == "update_growth.php";
        home.Train(31);
        home.Wait(10);
        home.Network.LosesAnswer = _ => false;
        home.Uploads.StartSmartSync();
        home.Wait(20);
        Assert.Equal((30, 30), (Experience, OnServer));
    }

    [Fact]
    public void The_server_tells_what_was_earned_elsewhere_and_an_answer_without_a_number_changes_nothing()
    {
        home.SignIn();
        home.Wait(3);
        home.Network.Database.SetExperience(home.Users.CurrentUser!.id, 900);
        home.SignIn();
        Assert.Equal((900, 3), (Experience, home.Whale.Growth.level));
        home.Network.Answer = path => path == "get_user_growth.php" ? """{"success":true}""" : null;
        home.SignIn();
        Assert.Equal(900, Experience);
    }
}
