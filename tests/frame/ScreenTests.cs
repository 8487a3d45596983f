using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the screens outside the games, such as the login page and the list of games.</summary>
public sealed class ScreenTests : IDisposable
{
    /// <summary>Key of the category 斜视训练 (strabismus).</summary>
    const string Strabismus = "tiaojie";

    /// <summary>Key of the category 协同训练.</summary>
    const string Coordination = "naoshijue";

    readonly TestApp app = new();

    Play Play => app.Play;
    TrLoginUIController Login => Play.Get<TrLoginUIController>();

    public void Dispose() => app.Dispose();

    /// <summary>Opens the category 斜视训练 in the list of games, and then one of its exercises. This begins the training time.</summary>
    void OpenExercise(string title)
    {
        Play.Tap("斜视训练");
        Play.Tap(title).Wait(0.5f);
        Play.Tap("开始训练");
    }

    /// <summary>Returns to the list of games without a question.</summary>
    void LeaveGame()
    {
        Play.World.LeaveGame();
        Play.Wait(0.5f);
    }

    // ---- The main screen ----

    [Fact]
    public void A_new_childs_minutes_and_grown_whale_survive_a_restart()
    {
        // Level 2 begins at 210. The child gets 10 for signing in, and 20 for the training.
        const string missingExperience = "再得 180 点经验就能升级";
        app.SignInAndOpenGames();
        OpenExercise("小球绕方块");
        app.WaitMinutes(30.5);
        // From the exercise to its start page, and from there to the list of games.
        TapArrow();
        TapArrow();
        // The category's name is on its button, and on the page of the open category.
        Assert.Equal(2, Play.Texts.Count(text => text == "斜视训练"));

        Play.Tap(Key.Escape);
        app.Until(missingExperience);
        Assert.Contains("+20", Play.Texts);
        AssertRecorded();

        app.CloseAndOpen();
        app.Until(missingExperience);
        AssertRecorded();

        void TapArrow() => Play.Tap(Play.Get<TrReturnButton>().returnButton).Wait(0.6f);

        void AssertRecorded()
        {
            Assert.Contains("已完成30分钟", Play.Texts);
            Play.Tap("个人记录");
            var record = Play.Texts.SkipWhile(text => text != "2026-06-01").Take(3);
            Assert.Equal(["2026-06-01", "小球绕方块", "30分钟"], record);
            Play.Tap(Key.Escape);
            Assert.DoesNotContain("2026-06-01", Play.Texts);
        }
    }

    [Fact]
    public void The_whales_new_level_is_celebrated_only_when_the_whale_is_visible()
    {
        const string tip = "恭喜! 升级到 2 级!";
        app.SignInAndOpenGames();
        Play.Get<TrGrowthManager>().AddExperience(210); // Level 2 begins here.
        Play.Wait(5);
        Play.Tap(Key.Escape);
        app.Until(tip);
        Assert.Contains("等级 2", Play.Texts);
        Assert.NotNull(Play.World.FindNode("Confetti"));
        Play.Wait(4);
        Assert.DoesNotContain(tip, Play.Texts);
    }

    [Fact]
    public void The_tip_about_a_new_level_stays_for_three_seconds()
    {
        const string tip = "恭喜! 升级到 2 级!";
        app.SignInAsNewChild().Until("知道了");
        Play.Wait(5);
        Play.Get<TrGrowthManager>().AddExperience(210); // Level 2 begins here.
        Play.Wait(2.8f);
        Assert.Contains(tip, Play.Texts);
        Play.Wait(0.4f);
        Assert.DoesNotContain(tip, Play.Texts);
    }

    [Fact]
    public void The_home_page_warns_only_while_nothing_can_be_saved()
    {
        const string warning = "存不了";
        app.SignInAsNewChild().Until("开始训练");
        Assert.DoesNotContain(warning, Play.Texts);
        app.CloseGuide();

        // A folder with the file's name prevents the app from writing the file.
        var settingsFile = Path.Combine(Play.World.Folder, "settings");
        var movedFile = settingsFile + ".aside";
        File.Move(settingsFile, movedFile);
        Directory.CreateDirectory(settingsFile);
        OpenExercise("小球走四方");
        app.WaitMinutes(6);
        LeaveGame();
        Play.Tap(Key.Escape);
        Assert.Contains(warning, Play.Texts);

        Directory.Delete(settingsFile);
        File.Move(movedFile, settingsFile);
        app.Until("已完成6分钟");
        Assert.DoesNotContain(warning, Play.Texts);
        Assert.Contains("小球走四方", File.ReadAllText(settingsFile));
    }

    [Fact]
    public void The_exit_button_signs_the_child_out()
    {
        app.SignInAndOpenGames();
        // A child who has opened a game stays signed in after the window is closed. Only the exit button signs them out.
        Play.Tap("斜视训练").Tap("小球走四方").Wait(0.5f);
        LeaveGame();
        Play.Tap(Key.Escape);
        Play.Tap(Play.Get<TrMainUIController>().exitButton!);
        Assert.True(Play.World.IsExiting);
        app.CloseAndOpen();
        Assert.Contains("登录", Play.Texts);
    }

    [Fact]
    public void The_pages_fit_the_window_at_every_size()
    {
        var usual = new Vector2(1920, 1080);
        var wide = new Vector2(2400, 1080);
        var tall = new Vector2(1280, 960);
        app.SignInAsNewChild().Until("知道了");
        var main = Play.Get<TrMainUIController>();
        var selection = main.trainingSelectionController!;

        AssertNearUpperEdge(main.exitButton!);
        selection.ShowTrainingSelection();
        AssertNearUpperEdge(selection.exitButton);

        foreach (var size in (Vector2[])[usual, wide, tall])
        {
            Resize(size);
            var page = selection.trainingPanels.Single(panel => panel.IsActiveInTree).Get<Box>()!;
            var lowerPageEdge = page.LocalToScreen(page.Corner).Y;
            // Positions are measured on a screen of fixed height, and the window is in its middle.
            var lowerWindowEdge = (Screen.Height - Play.World.WindowSize.Y) / 2;
            Assert.InRange(lowerPageEdge, lowerWindowEdge, lowerWindowEdge + 60);
        }

        void Resize(Vector2 size)
        {
            Play.World.SetWindowSize(size);
            Play.Frames(2);
        }

        void AssertNearUpperEdge(Button button)
        {
            const float halfButton = Theme.ControlHeight / 2; // At a smaller distance, the button would be cut off.
            const float maxDistance = 160;
            Resize(usual);
            Assert.InRange(DistanceFromUpperEdge(button), halfButton, maxDistance);
            Resize(wide);
            Assert.InRange(DistanceFromUpperEdge(button), halfButton, maxDistance);
            Resize(tall);
            Assert.True(DistanceFromUpperEdge(button) > halfButton);
        }

        float DistanceFromUpperEdge(Button button)
        {
            var upperWindowEdge = (Screen.Height + Play.World.WindowSize.Y) / 2;
            return upperWindowEdge - Play.World.Pointer.ScreenPositionOf(button.Node).Y;
        }
    }

    // ---- Signing in ----

    [Fact]
    public void The_login_screen_explains_each_failed_sign_in()
    {
        app.SignIn(" ", "secret");
        Assert.Contains("请输入账号", Play.Texts);
        app.SignIn("小明", "");
        Assert.Contains("请输入密码", Play.Texts);
        Play.Tap(Login.agreementToggle); // switches it off, because the consent popup has switched it on
        app.SignIn();
        Assert.Contains("请先阅读并同意用户协议和隐私政策", Play.Texts);
        Play.Tap(Login.agreementToggle);
        app.SignInAsNewChild().Until("开始训练");

        app.CloseAndOpen();
        AssertFields("小明", "secret");
        Assert.DoesNotContain("同意", Play.Texts); // the button of the consent popup, which opens only at the first start
        app.SignIn(password: "guess").Until("密码不对，再试一次吧");
        Assert.DoesNotContain("开始训练", Play.Texts);
        Play.Wait(Login.errorShowTime);
        Assert.DoesNotContain("密码不对，再试一次吧", Play.Texts);

        app.Network.Fake("""{"success":false,"message":"密码已修改"}""");
        app.SignIn().Until("密码已修改");
        Assert.DoesNotContain("开始训练", Play.Texts);
        app.Network.IsSilent = true;
        app.SignIn();
        Play.Wait(1);
        Assert.Contains(Play.Texts, text => text.StartsWith("正在登录"));
    }

    void AssertFields(string name, string password)
    {
        Assert.Equal(name, Login.accountInput.Text);
        Assert.Equal(password, Login.passwordInput.Text);
    }

    [Fact]
    public void An_account_is_created_only_after_a_new_child_confirms_the_name()
    {
        app.SignInAndOpenGames();
        app.CloseAndOpen();
        // Another name empties the password.
        Play.World.Input.Type("明");
        Play.Frames(1);
        AssertFields("小明明", "");
        Play.Tap(Key.Backspace);
        AssertFields("小明", "secret");

        // The child mistypes 小明.
        app.SignIn("小名").Until("是新来的小朋友吗？");
        Play.Tap("改一改");
        Assert.Null(app.Network.Database.FindUser("小名"));
        // The popup shows the password as it was typed, not in bold.
        app.SignIn("小红", "<b>2").Until("是新来的小朋友吗？");
        Assert.Contains(Play.Texts, text => text.StartsWith("名字：小红\n密码：<b>2\n"));
        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal("小红", TrUserManager.Instance!.CurrentUser!.Username);
    }

    [Fact]
    public void A_new_account_gets_the_password_that_the_popup_has_shown()
    {
        app.SignIn().Until("第一次来");
        Login.passwordInput.Text += " ";
        Play.Tap("第一次来");
        app.Until("开始训练");
        Assert.Equal(new TrUserPrefs.LoginInfo("小明", "secret"), TrUserPrefs.GetLoginInfo());
    }

    [Fact]
    public void A_sibling_never_sees_the_last_childs_password_even_after_a_stray_key()
    {
        app.SignInAndOpenGames();
        app.CloseAndOpen();
        Login.passwordInput.Text += "q";
        Login.accountInput.Text = "小红";
        Assert.Equal("", Login.passwordInput.Text);
    }

    [Fact]
    public void A_new_child_can_sign_in_and_open_a_game_by_keyboard_alone()
    {
        Play.Wait(1).Tap(Key.Enter);
        TypeAndConfirm("小明");
        TypeAndConfirm("secret");

        app.Until("第一次来");
        // The second half of a double Enter doesn't skip the popup.
        Play.Tap(Key.Enter).Wait(0.5f);
        Assert.Contains("第一次来", Play.Texts);
        Play.Wait(0.5f).Tap(Key.Enter);

        // Closes the guide, confirms the type of amblyopia, and opens the list of games.
        foreach (var button in (string[])["知道了", "远视性", "开始训练"])
        {
            app.Until(button);
            Play.Wait(1).Tap(Key.Enter);
        }
        // Down opens the second category. There, the first Right highlights the first game, and the next one the second game.
        Play.Tap(Key.Down).Tap(Key.Right).Tap(Key.Right).Tap(Key.Enter).Wait(0.2f);
        var gamesOfCategory = Scenes.All.Where(scene => scene.Category == TrainingCategory.All[1].Title);
        Assert.Equal(gamesOfCategory.ElementAt(1).Name, Play.World.SceneName);

        void TypeAndConfirm(string text)
        {
            Play.World.Input.Type(text);
            Play.Frames(1);
            Play.Tap(Key.Enter).Wait(0.1f);
        }
    }

    [Fact]
    public void Nothing_on_the_login_page_reacts_during_the_sign_in()
    {
        app.SignIn().Until("第一次来");
        app.Network.IsSilent = true;
        Play.Tap("第一次来").Wait(0.5f);
        Play.Tap(Login.agreementToggle);
        Play.Tap(Login.serviceButton);
        Play.Tap(Login.privacyButton);
        Play.Tap(Login.exitButton);
        Assert.True(Login.agreementToggle.IsOn);
        Assert.False(Login.servicePanel.IsActiveInTree);
        Assert.False(Login.privacyPanel.IsActiveInTree);
        Assert.False(Play.World.IsExiting);

        Play.Wait(30);
        Assert.Contains("网络连接超时，请检查网络", Play.Texts);
        Play.Tap(Login.serviceButton);
        Assert.True(Login.servicePanel.IsActiveInTree);
    }

    [Fact]
    public void Only_the_last_child_can_sign_in_without_a_network()
    {
        app.SignInAndOpenGames();
        app.CloseAndOpen();
        // A space after the name doesn't matter.
        app.SignIn("小明 ").Until("开始训练");

        app.CloseAndOpen();
        app.Network.IsDown = true;
        app.SignIn("小红").Until("无法连接到服务器，请检查网络");
        app.SignIn(password: "guess").Until("无法连接到服务器，请检查网络");
        app.SignIn().Until("开始训练");

        Play.Tap("开始训练").Tap("斜视训练");
        Assert.Equal(30, TestApp.MinutesLeft(Strabismus));
        Play.Tap("小球走四方").Wait(0.5f).Tap("开始训练");
        app.WaitMinutes(2);
        Play.World.LeaveGame();
        Play.Wait(1);
        Assert.Equal(28, TestApp.MinutesLeft(Strabismus));

        app.Network.IsDown = false;
        TrOfflineManager.Instance!.StartSmartSync();
        Play.Wait(20);
        Assert.Empty(TrOfflineManager.Instance!.GetPendingSyncs());
    }

    [Theory]
    [InlineData("""{"success":false,"message":"账号已停用，请联系客服"}""", "账号已停用，请联系客服")]
    [InlineData("""{"success":false,"message":"账号已停用，请联系客服","data":[]}""", "账号已停用，请联系客服")]
    [InlineData("<html>", "开始训练")]
    public void A_known_child_gets_in_if_the_server_fails_but_not_if_it_refuses(string response, string shownText)
    {
        app.SignInAndOpenGames();
        app.CloseAndOpen();
        app.Network.Fake("login.php", response);
        app.SignIn().Until(shownText);
    }

    [Fact]
    public void A_child_who_closes_the_window_stays_signed_in_until_the_password_changes()
    {
        app.SignInAndOpenGames();
        OpenExercise("小球走四方");
        app.WaitMinutes(6);
        app.CloseAndOpen();
        app.Until("已完成6分钟");

        Play.Tap("开始训练").Tap("斜视训练").Tap("小球走四方").Wait(0.5f);
        // The saved password is now wrong, as if the family had changed it on another computer.
        TrUserPrefs.SaveLoginInfo("小明", "an old one");
        app.CloseAndOpen();
        app.Until("密码好像改过了，请再登录一次。练过的都还在！");
        app.SignIn().Until("已完成6分钟");

        // The child hasn't opened a game since, so the login page is back, without the explanation.
        app.CloseAndOpen();
        Assert.Contains("第一次来？取个名字，定个密码，就能开始。", Play.Texts);
    }

    [Fact]
    public void A_long_error_message_stays_in_the_window()
    {
        var longMessage = new string('错', 1000);
        app.Network.Fake($$"""{"success":false,"message":"{{longMessage}}"}""");
        app.SignIn();
        Play.Frames(2);
        var error = Login.errorText.Node.Get<Box>()!;
        AssertInWindow(error.Corner);
        AssertInWindow(error.Corner + error.Size);

        void AssertInWindow(Vector2 corner)
        {
            var distanceFromCenter = Vector2.Abs(error.LocalToScreen(corner) - Screen.Size / 2);
            Assert.True(distanceFromCenter.X < Play.World.WindowSize.X / 2);
            Assert.True(distanceFromCenter.Y < Play.World.WindowSize.Y / 2);
        }
    }

    [Fact]
    public void The_enter_key_closes_the_message_that_the_app_cant_start()
    {
        var messagePlay = Play.Open(new CantOpenScene("已经打开了", ""));
        messagePlay.Wait(1.1f).Tap(Key.Enter); // The key works only after a second.
        Assert.True(messagePlay.World.IsExiting);
    }

    // ---- The guide for new children ----

    [Fact]
    public void The_guide_waits_until_a_new_child_has_closed_the_records()
    {
        app.SignInAsNewChild().Until("个人记录");
        Play.Tap("个人记录").Wait(3);
        Assert.DoesNotContain("知道了", Play.Texts);
        Play.Tap(Key.Escape);
        app.Until("知道了");
    }

    [Fact]
    public void A_new_child_can_save_the_guide_as_a_picture()
    {
        app.SignInAsNewChild().Until("保存图片");
        Play.Tap("保存图片");
        Assert.Contains("已存到 Pictures", Play.Texts);
        Assert.Single(Directory.GetFiles(Path.Combine(Play.World.Folder, "Pictures"), "新用户引导图_*.png"));
        Play.Tap(Key.Escape).Tap("远视性");
        Assert.DoesNotContain("保存图片", Play.Texts);
        Assert.DoesNotContain("远视性", Play.Texts);
    }

    // ---- The list of games ----

    [Fact]
    public void Every_game_is_visible_in_its_category()
    {
        app.SignInAndOpenGames();
        // In a window of this shape, the games have the least space.
        Play.World.SetWindowSize(new(Screen.MaxWidth, Screen.Height));
        var visibleGames = 0;
        foreach (var category in TrainingCategory.All)
        {
            Play.Tap(category.Label).Frames(2);
            visibleGames += Play.World.FindAll<TrGameButton>().Count;
            // All games are visible without scrolling.
            Assert.All(Play.World.FindAll<ScrollList>(), list => Assert.Equal(0, list.MaxPosition.Y, 1f));
        }
        var listedGames = Scenes.All.Count(scene => scene.IsOnMainScreen);
        Assert.Equal(listedGames, visibleGames);
    }

    [Fact]
    public void A_category_whose_time_is_used_up_is_closed_until_the_next_day()
    {
        app.SignInAndOpenGames();
        OpenExercise("小球绕方块");
        Assert.Contains("00:00", Play.Texts);
        app.WaitMinutes(29.9);
        Assert.DoesNotContain(TrReturnButton.TimeUpText, Play.Texts);
        app.WaitMinutes(0.12);
        // At first, the text is on the clock and on a large notice.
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
    public void Watching_an_exercise_counts_as_training_but_an_idle_game_doesnt()
    {
        app.SignInAndOpenGames();
        // After a minute without input, a page that waits for the child's choice stops the training time.
        Play.Tap("融合视").Tap("两张变一张").Wait(0.5f).Tap("开始");
        app.WaitMinutes(15);
        Assert.Contains("01:00", Play.Texts);
        // This choice begins an exercise that the child only watches.
        Play.Tap("没有卡");
        app.WaitMinutes(5);
        Assert.Contains("06:00", Play.Texts);

        LeaveGame();
        Play.Tap("协同训练").Tap("涂色本").Wait(0.5f).Tap("开始");
        app.WaitMinutes(15);
        Assert.Contains("01:00", Play.Texts);
        Play.Tap(Key.Right);
        app.WaitMinutes(0.5);
        Assert.Contains("01:30", Play.Texts);
    }

    [Fact]
    public void A_category_can_offer_a_few_games_that_change_weekly()
    {
        app.SignInAndOpenGames();
        var setting = new PanelSetting { PanelKey = Strabismus, DailyMinutes = 30, SceneMode = "weekly_random", SceneCount = 2 };
        TrPanelTrainingManager.Instance!.InitializePanelSettings([setting]);
        // On each new day, the app fetches the settings from the server, which would replace this one.
        app.Network.IsDown = true;

        // A week begins on Sunday. Day 0 is a Monday.
        const int saturday = 5;
        const int sunday = 6;
        const int nextSunday = 13;
        var firstWeek = OfferedGames();
        Assert.Equal(2, firstWeek.Count);
        app.Day = saturday;
        Assert.Equal(firstWeek, OfferedGames());

        // The app picks the second week's games when the child opens the category in that week.
        app.Day = sunday;
        OfferedGames();
        // In the third week, it avoids the games of the first week. Those of the second week may appear again.
        app.Day = nextSunday;
        var thirdWeek = OfferedGames();
        Assert.Equal(2, thirdWeek.Count);
        Assert.Empty(firstWeek.Intersect(thirdWeek));

        List<string> OfferedGames()
        {
            // Leaves the category first, because it chooses its games when it is opened.
            Play.Tap("协同训练").Tap("斜视训练");
            return Play.World.FindAll<TrGameButton>().ConvertAll(game => game.projectName);
        }
    }

    [Fact]
    public void Parents_can_set_the_daily_minutes_in_a_file()
    {
        var plan = Path.Combine(Play.World.Folder, "训练计划.txt");
        app.SignInAndOpenGames();
        Play.Tap(Key.Escape);
        Assert.Contains("今日目标30分钟", Play.Texts);
        Assert.Contains("斜视训练 | 30", File.ReadAllText(plan));

        File.WriteAllLines(plan,
        [
            "# 计划",
            "精细刺激训练 | 0",
            "斜视训练｜２０ 分钟 | 2", // full-width characters, a unit, and two games per week
            "协同训练 | 999999999999", // more minutes than a day has
            "每天目标 | 25", // the target's name in older files
            "没有这类 | x", // no such category, and no number
        ]);
        app.CloseAndOpen();
        app.SignIn().Until("今日目标25分钟");
        Play.Tap("开始训练");
        // The first category, 精细刺激, is open. It has 0 minutes.
        Assert.Contains("该训练项目暂未开放", Play.Texts);
        Play.Tap("斜视训练");
        Assert.Equal(20, TestApp.MinutesLeft(Strabismus));
        Assert.Equal(2, Play.World.FindAll<TrGameButton>().Count);
        Assert.Equal(24 * 60, TestApp.MinutesLeft(Coordination));

        File.WriteAllText(plan, "斜视训练 | 20 | 3");
        app.CloseAndOpen();
        app.SignIn().Until("开始训练");
        Play.Tap("开始训练").Tap("斜视训练");
        Assert.Equal(3, Play.World.FindAll<TrGameButton>().Count);
    }

    // ---- The records ----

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

        var nearRightEdge = Screen.Size.X - 10;
        play.MoveTo(new(nearRightEdge, 540));
        var tooltip = play.Get(games).Get<Box>()!;
        var rightEdge = tooltip.LocalToScreen(tooltip.Corner + tooltip.Size).X;
        Assert.True(rightEdge <= Screen.Size.X + 1);
        play.MoveTo(new(nearRightEdge, 900));
        Assert.DoesNotContain(games, play.Texts);
    }
}
