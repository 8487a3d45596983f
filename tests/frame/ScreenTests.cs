using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the screens outside the games, such as the login page and the list of games.</summary>
public sealed class ScreenTests : IDisposable
{
    readonly TestApp app = new();

    Play Play => app.Play;

    public void Dispose() => app.Dispose();

    [Fact]
    public void A_new_childs_minutes_and_grown_whale_survive_a_restart()
    {
        app.Begin();
        Play.Tap("斜视训练").Tap("小球绕方块").Wait(0.5f).Tap("开始训练");
        app.Minutes(30.5);
        for (var page = 0; page < 2; page++) Play.Tap(Play.Get<TrReturnButton>().returnButton!).Wait(0.6f);
        Assert.Equal(["斜视训练", "斜视训练"], Play.Texts.Where(text => text == "斜视训练"));

        Play.Tap(Key.Escape);
        app.Until("再得 180 点经验就能升级");
        Assert.Contains("+20", Play.Texts);
        AssertRecorded();

        app.CloseAndOpen();
        app.Until("再得 180 点经验就能升级");
        AssertRecorded();

        void AssertRecorded()
        {
            Assert.Contains("已完成30分钟", Play.Texts);
            Play.Tap("个人记录");
            Assert.Equal(["2026-06-01", "小球绕方块", "30分钟"], Play.Texts.SkipWhile(text => text != "2026-06-01").Take(3));
            Play.Tap(Key.Escape);
            Assert.DoesNotContain("2026-06-01", Play.Texts);
        }
    }

    [Fact]
    public void The_whales_new_level_is_celebrated_only_when_the_whale_is_visible()
    {
        app.Begin();
        Play.Get<TrGrowthManager>().AddExperience(210);
        Play.Wait(5).Tap(Key.Escape);
        app.Until("恭喜! 升级到 2 级!");
        Assert.Contains("等级 2", Play.Texts);
        Assert.NotNull(Play.World.FindNode("Confetti"));
        Play.Wait(4);
        Assert.DoesNotContain("恭喜! 升级到 2 级!", Play.Texts);
    }

    [Fact]
    public void The_tip_about_a_new_level_stays_for_three_seconds()
    {
        app.Join().Until("知道了");
        Play.Wait(5).Get<TrGrowthManager>().AddExperience(210);
        Play.Wait(2.8f);
        Assert.Contains("恭喜! 升级到 2 级!", Play.Texts);
        Play.Wait(0.4f);
        Assert.DoesNotContain("恭喜! 升级到 2 级!", Play.Texts);
    }

    [Fact]
    public void Watching_an_exercise_counts_as_training_but_an_idle_game_doesnt()
    {
        app.Begin();
        Play.Tap("融合视").Tap("两张变一张").Wait(0.5f).Tap("开始");
        app.Minutes(15);
        Assert.Contains("01:00", Play.Texts);
        Play.Tap("没有卡");
        app.Minutes(5);
        Assert.Contains("06:00", Play.Texts);

        Play.World.LeaveGame();
        Play.Wait(0.5f).Tap("协同训练").Tap("涂色本").Wait(0.5f).Tap("开始");
        app.Minutes(15);
        Assert.Contains("01:00", Play.Texts);
        Play.Tap(Key.Right);
        app.Minutes(0.5);
        Assert.Contains("01:30", Play.Texts);
    }

    [Fact]
    public void The_home_page_warns_only_while_nothing_can_be_saved()
    {
        app.Join().Until("开始训练");
        Assert.DoesNotContain("存不了", Play.Texts);
        app.Until("知道了");
        Play.Tap("知道了").Tap("远视性").Tap("开始训练");
        var file = Path.Combine(Play.World.Folder, "settings");
        File.Move(file, file + ".aside");
        Directory.CreateDirectory(file);
        Play.Tap("斜视训练").Tap("小球走四方").Wait(0.5f).Tap("开始训练");
        app.Minutes(6);
        Play.World.LeaveGame();
        Play.Wait(0.5f).Tap(Key.Escape);
        Assert.Contains("存不了", Play.Texts);

        Directory.Delete(file);
        File.Move(file + ".aside", file);
        app.Until("已完成6分钟");
        Assert.DoesNotContain("存不了", Play.Texts);
        Assert.Contains("小球走四方", File.ReadAllText(file));
    }

    [Fact]
    public void The_exit_button_signs_the_child_out()
    {
        app.Begin();
        Play.Tap("斜视训练").Tap("小球走四方").Wait(0.5f).World.LeaveGame();
        Play.Wait(0.2f).Tap(Key.Escape).Tap(Play.Get<TrMainUIController>().exitButton!);
        Assert.True(Play.World.IsExiting);
        app.CloseAndOpen();
        Assert.Contains("登录", Play.Texts);
    }

    [Fact]
    public void The_pages_fit_the_window_at_every_size()
    {
        app.Join().Until("知道了");
        var main = Play.Get<TrMainUIController>();
        Vector2[] windows = [new(1920, 1080), new(2400, 1080), new(1280, 960)];
        foreach (var button in (Button[])[main.exitButton!, main.trainingSelectionController!.exitButton])
        {
            // The button's distance from the upper edge of each window.
            var gaps = Array.ConvertAll(windows, window =>
            {
                Play.World.SetWindowSize(window);
                Play.Frames(2);
                return (Play.World.WindowSize.Y + Screen.Height) / 2 - Play.World.Pointer.ScreenPositionOf(button.Node).Y;
            });
            Assert.All(gaps[..2], gap => Assert.InRange(gap, 62, 160));
            Assert.True(gaps[2] > 62);
            main.trainingSelectionController.ShowTrainingSelection();
        }
        foreach (var window in windows)
        {
            Play.World.SetWindowSize(window);
            Play.Frames(2);
            var page = main.trainingSelectionController!.trainingPanels.Single(panel => panel.IsActiveInTree).Get<Box>()!;
            var lowerEdge = (Screen.Height - Play.World.WindowSize.Y) / 2;
            Assert.InRange(page.LocalToScreen(page.Corner).Y, lowerEdge, lowerEdge + 60);
        }
    }

    [Fact]
    public void Only_the_last_child_can_sign_in_without_a_network()
    {
        app.Begin();
        app.CloseAndOpen();
        app.SignIn("小明 ").Until("开始训练");
        app.CloseAndOpen();
        app.Network.IsDown = true;
        app.SignIn("小红").Until("无法连接到服务器，请检查网络");
        app.SignIn(password: "guess").Until("无法连接到服务器，请检查网络");
        app.SignIn().Until("开始训练");
        Play.Tap("开始训练").Tap("斜视训练");
        Assert.Equal(30, TestApp.MinutesLeft("tiaojie"));
        Play.Tap("小球走四方").Wait(0.5f).Tap("开始训练");
        app.Minutes(2);
        Play.World.LeaveGame();
        Play.Wait(1);
        Assert.Equal(28, TestApp.MinutesLeft("tiaojie"));

        app.Network.IsDown = false;
        TrOfflineManager.Instance!.StartSmartSync();
        Play.Wait(20);
        Assert.Empty(TrOfflineManager.Instance!.GetPendingSyncs());
    }

    [Fact]
    public void An_account_is_created_only_after_a_new_child_confirms_the_name()
    {
        app.Begin();
        app.CloseAndOpen();
        var login = Play.Get<TrLoginUIController>();
        Play.World.Input.Type("明");
        Play.Frames(1);
        Assert.Equal(("小明明", ""), (login.accountInput.Text, login.passwordInput.Text));
        Play.Tap(Key.Backspace);
        Assert.Equal(("小明", "secret"), (login.accountInput.Text, login.passwordInput.Text));

        app.SignIn("小名").Until("是新来的小朋友吗？");
        Play.Tap("改一改");
        Assert.Null(app.Network.Database.FindUser("小名"));
        app.SignIn("小红", "<b>2").Until("是新来的小朋友吗？");
        Assert.Contains(Play.Texts, text => text.StartsWith("名字：小红\n密码：<b>2\n"));
        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal("小红", TrUserManager.Instance!.CurrentUser!.Username);
    }

    [Fact]
    public void A_sibling_never_sees_the_last_childs_password_even_after_a_stray_key()
    {
        app.Begin();
        app.CloseAndOpen();
        Play.Get<TrLoginUIController>().passwordInput.Text += "q";
        Play.Get<TrLoginUIController>().accountInput.Text = "小红";
        Assert.Equal("", Play.Get<TrLoginUIController>().passwordInput.Text);
    }

    [Fact]
    public void A_new_child_can_sign_in_and_open_a_game_by_keyboard_alone()
    {
        Play.Wait(1).Tap(Key.Enter);
        foreach (var text in (string[])["小明", "secret"])
        {
            Play.World.Input.Type(text);
            Play.Frames(1).Tap(Key.Enter).Wait(0.1f);
        }
        app.Until("第一次来");
        Play.Tap(Key.Enter).Wait(0.5f); // The second half of a double Enter doesn't skip the popup.
        Assert.Contains("第一次来", Play.Texts);
        Play.Wait(0.5f).Tap(Key.Enter);

        foreach (var button in (string[])["知道了", "远视性", "开始训练"])
        {
            app.Until(button);
            Play.Wait(1).Tap(Key.Enter);
        }
        Play.Tap(Key.Down).Tap(Key.Right).Tap(Key.Right).Tap(Key.Enter).Wait(0.2f);
        Assert.Equal(Scenes.All.Where(scene => scene.Category == TrainingCategory.All[1].Title).ElementAt(1).Name, Play.World.SceneName);
    }

    [Fact]
    public void The_enter_key_closes_the_message_that_the_app_cant_start()
    {
        var play = Play.Open(new CantOpenScene("已经打开了", "")).Wait(1.1f).Tap(Key.Enter);
        Assert.True(play.World.IsExiting);
    }

    [Fact]
    public void A_new_account_gets_the_password_that_the_popup_has_shown()
    {
        app.SignIn().Until("第一次来");
        Play.Get<TrLoginUIController>().passwordInput.Text += " ";
        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", "secret"), TrUserPrefs.GetLoginInfo());
    }

    [Fact]
    public void Nothing_on_the_login_page_reacts_during_the_sign_in()
    {
        app.SignIn().Until("第一次来");
        var login = Play.Get<TrLoginUIController>();
        app.Network.IsSilent = true;
        Play.Tap("第一次来").Wait(0.5f);
        foreach (var control in (Control[])[login.agreementToggle, login.serviceButton, login.privacyButton, login.exitButton]) Play.Tap(control);
        Assert.True(login.agreementToggle.IsOn);
        Assert.False(login.servicePanel.IsActiveInTree || login.privacyPanel.IsActiveInTree || Play.World.IsExiting);

        Play.Wait(30);
        Assert.Contains("网络连接超时，请检查网络", Play.Texts);
        Play.Tap(login.serviceButton);
        Assert.True(login.servicePanel.IsActiveInTree);
    }

    [Fact]
    public void The_guide_waits_until_a_new_child_has_closed_the_records()
    {
        app.Join().Until("个人记录");
        Play.Tap("个人记录").Wait(3);
        Assert.DoesNotContain("知道了", Play.Texts);
        Play.Tap(Key.Escape);
        app.Until("知道了");
    }

    [Fact]
    public void The_login_screen_explains_each_failed_sign_in()
    {
        app.SignIn(" ", "secret");
        Assert.Contains("请输入账号", Play.Texts);
        app.SignIn("小明", "");
        Assert.Contains("请输入密码", Play.Texts);
        var login = Play.Get<TrLoginUIController>();
        Play.Tap(login.agreementToggle);
        app.SignIn();
        Assert.Contains("请先阅读并同意用户协议和隐私政策", Play.Texts);
        Play.Tap(login.agreementToggle);
        app.Join().Until("开始训练");

        app.CloseAndOpen();
        login = Play.Get<TrLoginUIController>();
        Assert.Equal(("小明", "secret"), (login.accountInput.Text, login.passwordInput.Text));
        Assert.DoesNotContain("同意", Play.Texts);
        app.SignIn(password: "guess").Until("密码不对，再试一次吧");
        Assert.DoesNotContain("开始训练", Play.Texts);
        Play.Wait(login.errorShowTime);
        Assert.DoesNotContain("密码不对，再试一次吧", Play.Texts);
        app.Network.Answer = _ => """{"success":false,"message":"密码已修改"}""";
        app.SignIn().Until("密码已修改");
        Assert.DoesNotContain("开始训练", Play.Texts);
        app.Network.IsSilent = true;
        app.SignIn();
        Play.Wait(1);
        Assert.Contains(Play.Texts, text => text.StartsWith("正在登录"));
    }

    [Theory]
    [InlineData("""{"success":false,"message":"账号已停用，请联系客服"}""", "账号已停用，请联系客服")]
    [InlineData("<html>", "开始训练")]
    public void A_known_child_gets_in_if_the_server_fails_but_not_if_it_refuses(string answer, string shown)
    {
        app.Begin();
        app.CloseAndOpen();
        app.Network.Answer = path => path == "login.php" ? answer : null;
        app.SignIn().Until(shown);
    }

    [Fact]
    public void A_long_error_message_stays_in_the_window()
    {
        app.Network.Answer = _ => $$"""{"success":false,"message":"{{new string('错', 1000)}}"}""";
        app.SignIn();
        Play.Frames(2);
        var error = Play.Get<TrLoginUIController>().errorText.Node.Get<Box>()!;
        foreach (var corner in (Vector2[])[error.Corner, error.Corner + error.Size])
        {
            var fromCenter = Vector2.Abs(error.LocalToScreen(corner) - Screen.Size / 2);
            Assert.True(fromCenter.X < Play.World.WindowSize.X / 2 && fromCenter.Y < Play.World.WindowSize.Y / 2);
        }
    }

    [Fact]
    public void A_child_who_closes_the_window_stays_signed_in_until_the_password_changes()
    {
        app.Begin();
        Play.Tap("斜视训练");
        Play.Tap("小球走四方").Wait(0.5f).Tap("开始训练");
        app.Minutes(6);
        app.CloseAndOpen();
        app.Until("已完成6分钟");
        Play.Tap("开始训练").Tap("斜视训练").Tap("小球走四方").Wait(0.5f);
        TrUserPrefs.SaveLoginInfo("小明", "an old one");
        app.CloseAndOpen();
        app.Until("密码好像改过了，请再登录一次。练过的都还在！").SignIn().Until("已完成6分钟");
        app.CloseAndOpen();
        Assert.Contains("第一次来？取个名字，定个密码，就能开始。", Play.Texts);
    }

    [Fact]
    public void A_category_whose_time_is_used_up_is_closed_until_the_next_day()
    {
        app.Begin();
        Play.Tap("斜视训练");
        Play.Tap("小球绕方块").Wait(0.5f).Tap("开始训练");
        Assert.Contains("00:00", Play.Texts);
        app.Minutes(29.9);
        Assert.DoesNotContain(TrReturnButton.TimeUpText, Play.Texts);
        app.Minutes(0.12);
        Assert.Equal(2, Play.Texts.Count(text => text == TrReturnButton.TimeUpText));
        Play.Wait(4);
        Assert.Single(Play.Texts, TrReturnButton.TimeUpText);

        Play.World.LeaveGame();
        Play.Wait(0.2f);
        Assert.Contains("今日训练时间已用完\n请明天再来", Play.Texts);
        Play.Tap("小球走四方").Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);

        app.Day++;
        Play.Wait(2).Tap(Key.Escape);
        Assert.Contains("已完成0分钟", Play.Texts);
        Play.Tap("开始训练").Tap("斜视训练").Tap("小球走四方").Wait(0.2f);
        Assert.Equal("EyeMusclePath", Play.World.SceneName);
    }

    [Fact]
    public void A_category_can_offer_a_few_games_that_change_weekly()
    {
        app.Begin();
        TrPanelTrainingManager.Instance!.InitializePanelSettings(
            [new PanelSetting { PanelKey = "tiaojie", DailyMinutes = 30, SceneMode = "weekly_random", SceneCount = 2 }]);
        app.Network.IsDown = true;

        var first = Choice();
        app.Day = 5;
        Assert.Equal(first, Choice());
        app.Day = 6;
        Choice();
        app.Day = 13;
        var third = Choice();
        Assert.Equal((2, 2, 4), (first.Count, third.Count, first.Union(third).Count()));

        List<string> Choice()
        {
            Play.Tap("协同训练").Tap("斜视训练");
            return Play.World.FindAll<TrGameButton>().ConvertAll(game => game.projectName);
        }
    }

    [Fact]
    public void Parents_can_set_the_daily_minutes_in_a_file()
    {
        var plan = Path.Combine(Play.World.Folder, "训练计划.txt");
        app.Begin();
        Play.Tap(Key.Escape);
        Assert.Contains("今日目标30分钟", Play.Texts);
        Assert.Contains("斜视训练 | 30", File.ReadAllText(plan));

        File.WriteAllLines(plan, ["# 计划", "精细刺激训练 | 0", "斜视训练｜２０ 分钟 | 2", "协同训练 | 999999999999", "每天目标 | 25", "没有这类 | x"]);
        app.CloseAndOpen();
        app.SignIn().Until("今日目标25分钟");
        Play.Tap("开始训练");
        Assert.Contains("该训练项目暂未开放", Play.Texts);
        Play.Tap("斜视训练");
        Assert.Equal(20, TestApp.MinutesLeft("tiaojie"));
        Assert.Equal(2, Play.World.FindAll<TrGameButton>().Count);
        Assert.Equal(1440, TestApp.MinutesLeft("naoshijue"));

        File.WriteAllText(plan, "斜视训练 | 20 | 3");
        app.CloseAndOpen();
        app.SignIn().Until("开始训练");
        Play.Tap("开始训练").Tap("斜视训练");
        Assert.Equal(3, Play.World.FindAll<TrGameButton>().Count);
    }

    [Fact]
    public void A_long_list_of_games_is_shortened_and_shown_in_full_in_a_tooltip()
    {
        const string games = "小球绕方块、小球走四方、小球转圈圈、小球左右走";
        var play = Play.Scene(root =>
        {
            var view = root.AddChild("View").Add(new Canvas()).Node;
            view.AddElement(TrTrainingRecordItem.Make()).At(580, 0).SetData("2026-06-01", games, "12分钟");
            MainScene.BuildTooltip(view);
        });
        Assert.Equal(["2026-06-01", "小球绕方块、小球走四方、小球转圈圈...", "12分钟"], play.Texts);

        play.MoveTo(new(2390, 540));
        var tooltip = play.Get(games).Get<Box>()!;
        Assert.True(tooltip.LocalToScreen(tooltip.Corner + tooltip.Size).X <= Screen.Size.X + 1);
        play.MoveTo(new(2390, 900));
        Assert.DoesNotContain(games, play.Texts);
    }

    [Fact]
    public void A_new_child_can_save_the_guide_as_a_picture()
    {
        app.Join().Until("保存图片");
        Play.Tap("保存图片");
        Assert.Contains("已存到 Pictures", Play.Texts);
        Assert.Single(Directory.GetFiles(Path.Combine(Play.World.Folder, "Pictures"), "新用户引导图_*.png"));
        Play.Tap(Key.Escape).Tap("远视性");
        Assert.DoesNotContain("保存图片", Play.Texts);
        Assert.DoesNotContain("远视性", Play.Texts);
    }

    [Fact]
    public void Every_game_is_visible_in_its_category()
    {
        app.Begin();
        var shown = 0;
        foreach (var category in TrainingCategory.All)
        {
            Play.Tap(category.Label).Screenshot();
            Play.Frames(1); // Updates the layout, because the last screenshot was taken in a window of another size.
            shown += Play.World.FindAll<TrGameButton>().Count;
            // All games are visible without scrolling.
            Assert.All(Play.World.FindAll<ScrollList>(), list => Assert.Equal(0, list.MaxPosition.Y, 1f));
        }
        Assert.Equal(Scenes.All.Count(scene => scene.Category != "-"), shown);
    }
}
