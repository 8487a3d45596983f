using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the main page, which a child sees after signing in: the whale, the records and the guide for new children.</summary>
public sealed class MainPageTests : IDisposable
{
    /// <summary>Experience points at which the whale reaches level 2.</summary>
    const int Level2 = 210;

    const int PointsForSigningIn = 10;

    const string NewLevelTip = "恭喜! 升级到 2 级!";

    readonly TestApp app = new();

    Play Play => app.Play;

    public void Dispose() => app.Dispose();

    // ---- The day's training ----

    [Fact]
    public void A_new_childs_minutes_and_grown_whale_survive_a_restart()
    {
        const int pointsForTraining = 20;
        var missingPoints = Level2 - PointsForSigningIn - pointsForTraining;
        var textBesideWhale = $"再得 {missingPoints} 点经验就能升级";

        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球绕方块");
        Play.Tap("开始训练");
        app.WaitMinutes(30.5);
        app.LeaveGame();
        Play.Tap(Key.Escape); // from the list of games to the main page
        app.Until($"+{pointsForTraining}");
        app.Until(textBesideWhale);
        AssertRecorded();

        app.CloseAndOpen();
        app.Until(textBesideWhale);
        AssertRecorded();

        void AssertRecorded()
        {
            Assert.Contains("已完成30分钟", Play.Texts);
            Play.Tap("个人记录");
            Assert.Contains("2026-06-01 小球绕方块 30分钟", string.Join(' ', Play.Texts));
            Play.Tap(Key.Escape);
            Assert.DoesNotContain("2026-06-01", Play.Texts);
        }
    }

    [Fact]
    public void The_main_page_includes_minutes_from_another_computer()
    {
        app.Network.Fake("get_training_records.php", """
            {"success":true,"data":[{"training_date":"2026-06-01","project_name":"接苹果","total_minutes":7}]}
            """);
        app.SignInAsNewChild();
        app.Until("已完成7分钟");
    }

    /// <summary>The app asks a clinic's server for the plan every minute, but the records of some years are too large for that.</summary>
    [Fact]
    public void The_main_page_doesnt_fetch_the_records_again_while_the_plan_stays_the_same()
    {
        Play.World.AppSettings.Set(TrAPIConfig.AddressSetting, "https://clinic/admin/api/");
        app.CloseAndOpen();
        app.SignInAsNewChild();
        Play.Wait(5);
        app.Network.Sent.Clear();
        var child = TrUserManager.Instance!.CurrentUser!.id;
        app.Network.Database.AddPanelUsage(child, requestId: null, "litishi", "2026-06-01", minutes: 10); // on another computer
        app.WaitMinutes(5);
        Assert.Contains(app.Network.Sent, request => request.Path == "api/get_panel_settings.php");
        Assert.DoesNotContain(app.Network.Sent, request => request.Path == "get_training_records.php");
    }

    [Fact]
    public void The_main_page_warns_only_while_nothing_can_be_saved()
    {
        const string warning = "存不了";
        var settingsFile = Path.Combine(Play.World.Folder, "settings");
        var movedFile = settingsFile + ".moved";
        app.SignInAsNewChild();
        Assert.DoesNotContain(warning, Play.Texts);

        // The app can't write the file, because a folder has its name.
        File.Move(settingsFile, movedFile);
        Directory.CreateDirectory(settingsFile);
        app.CloseGuide();
        Play.Tap("开始训练");
        app.OpenGame("斜视训练", "小球走四方");
        Play.Tap("开始训练");
        app.WaitMinutes(6);
        app.LeaveGame();
        Play.Tap(Key.Escape);
        Assert.Contains(warning, Play.Texts);

        Directory.Delete(settingsFile);
        File.Move(movedFile, settingsFile);
        app.Until("已完成6分钟");
        Assert.DoesNotContain(warning, Play.Texts);
        Assert.Contains("小球走四方", File.ReadAllText(settingsFile));
    }

    [Fact]
    public void The_main_page_asks_for_the_right_date_while_the_clock_is_years_behind()
    {
        const string warning = "电脑的日期不对";
        app.Day = -365; // 1 June 2025, before the app existed
        app.SignInAsNewChild();
        app.Until(warning);

        app.Day = 0; // An adult has corrected the date while the app is open.
        app.Until("已完成0分钟");
        Assert.DoesNotContain(warning, Play.Texts);
    }

    // ---- The whale ----

    [Fact]
    public void The_whales_new_level_is_celebrated_only_when_the_whale_is_visible()
    {
        app.SignInAndOpenGames();
        Play.Get<TrGrowthManager>().AddExperience(Level2);
        Play.Wait(5); // longer than the tip about the new level stays
        Play.Tap(Key.Escape); // from the list of games to the main page, which shows the whale
        app.Until(NewLevelTip);
        Assert.Contains($"+{PointsForSigningIn + Level2}", Play.Texts);
        Assert.Contains("升级到 2 级!", Play.Texts);
        Assert.Contains("等级 2", Play.Texts);
        Assert.NotNull(Play.World.FindNode("Confetti"));

        // The child first sees the whale as they know it, and then how it changes.
        var whale = Play.Get<GrowthDisplay>().characterImage;
        Assert.Equal(1, whale.Level);
        Play.Wait(2);
        Assert.Equal(2, whale.Level);
    }

    [Theory]
    [InlineData("another game")]
    [InlineData("a restart")]
    public void The_whales_new_level_is_celebrated_once_even_after(string interruption)
    {
        app.SignInAndOpenGames();
        PlayGame();
        Play.Get<TrGrowthManager>().AddExperience(Level2);
        if (interruption == "a restart") app.CloseAndOpen();
        else PlayGameAndReturnToMainPage();
        app.Until(NewLevelTip);
        Assert.NotNull(Play.World.FindNode("Confetti"));

        Play.Wait(5); // longer than the tip stays
        Play.Tap("开始训练");
        PlayGameAndReturnToMainPage();
        Play.Wait(1);
        Assert.DoesNotContain(NewLevelTip, Play.Texts);

        void PlayGameAndReturnToMainPage()
        {
            PlayGame();
            Play.Tap(Key.Escape); // from the list of games to the main page
        }

        void PlayGame()
        {
            app.OpenGame("斜视训练", "小球绕方块");
            app.LeaveGame();
        }
    }

    [Fact]
    public void The_tip_about_a_new_level_stays_for_three_seconds()
    {
        app.SignInAsNewChild();
        Play.Wait(5); // until the reward for signing in is no longer shown
        Play.Get<TrGrowthManager>().AddExperience(Level2);
        Play.Wait(2.8f);
        Assert.Contains(NewLevelTip, Play.Texts);
        Play.Wait(0.4f);
        Assert.DoesNotContain(NewLevelTip, Play.Texts);
    }

    // ---- The guide for new children ----

    [Fact]
    public void The_guide_waits_until_a_new_child_has_closed_the_records()
    {
        app.SignInAsNewChild();
        Play.Tap("个人记录");
        Play.Wait(3);
        Assert.DoesNotContain("知道了", Play.Texts);
        Play.Tap(Key.Escape);
        app.Until("知道了");
    }

    [Fact]
    public void A_new_child_can_save_the_guide_as_a_picture()
    {
        app.SignInAsNewChild();
        app.Until("保存图片");
        Play.Tap("保存图片");
        Assert.Contains("已存到“图片”", Play.Texts);
        Assert.Single(Directory.GetFiles(Path.Combine(Play.World.Folder, "Pictures"), "新用户引导图_*.png"));
    }

    [Fact]
    public void The_guide_and_the_choice_of_the_amblyopia_disappear_one_after_the_other()
    {
        app.SignInAsNewChild();
        app.Until("知道了");
        Play.Tap(Key.Escape);
        Assert.DoesNotContain("知道了", Play.Texts);
        Play.Tap("远视性");
        Assert.DoesNotContain("远视性", Play.Texts);
    }

    // ---- Closing the app ----

    [Fact]
    public void The_exit_button_signs_the_child_out()
    {
        app.SignInAndOpenGames();
        // A child who has opened a game stays signed in after the window is closed. Only the exit button signs them out.
        app.OpenGame("斜视训练", "小球走四方");
        app.LeaveGame();
        Play.Tap(Key.Escape);
        var exitButton = Play.Get<TrMainUIController>().exitButton;
        Play.Tap(exitButton);
        Assert.False(Play.World.IsExiting); // A small child may have tapped the button by accident.
        Play.Wait(1); // A double click would not confirm.
        Play.Tap(exitButton);
        Assert.True(Play.World.IsExiting);
        app.CloseAndOpen();
        Assert.Contains("登录", Play.Texts);
    }

    [Fact]
    public void The_enter_key_closes_the_message_that_the_app_cant_start()
    {
        var messagePlay = Play.Open(new CantOpenScene("已经打开了", ""));
        messagePlay.Wait(1.1f); // The key works only after a second.
        messagePlay.Tap(Key.Enter);
        Assert.True(messagePlay.World.IsExiting);
    }
}
