using System.Text;
using Whale.App;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests the list of games with its seven categories, and how the day's minutes open and close them.</summary>
public sealed class GameListTests : IDisposable
{
    /// <summary>Key of the category 精细刺激训练, which is open at first.</summary>
    const string FineDetail = "jingxiciji";

    /// <summary>Key of the category 脱抑制训练.</summary>
    const string AntiSuppression = "tuoyizhi";

    /// <summary>A line of the training plan that opens another category, because the main page warns if none is open.</summary>
    const string OtherCategory = "精细刺激训练 | 30";

    /// <summary>Key of the category 斜视训练.</summary>
    const string Strabismus = "tiaojie";

    /// <summary>Key of the category 协同训练.</summary>
    const string Coordination = "naoshijue";

    readonly TestApp app = new();

    Play Play => app.Play;

    // Screen positions of the window's edges. The screen is centred in the window, which can be taller.
    float UpperWindowEdge => Screen.Size.Y / 2 + Play.World.WindowSize.Y / 2;
    float LowerWindowEdge => Screen.Size.Y / 2 - Play.World.WindowSize.Y / 2;

    public void Dispose() => app.Dispose();

    // ---- The pages ----

    [Theory]
    [InlineData(1920, 1080, 160)]
    [InlineData(2400, 1080, 160)]
    [InlineData(1280, 960, 300)] // In such a tall window, there is more space around the page.
    public void The_exit_buttons_are_near_the_upper_edge_of_the_window(int windowWidth, int windowHeight, float maxDistance)
    {
        const float minDistance = Theme.ControlHeight / 2; // The upper half of the button has to be visible, too.
        app.SignInAsNewChild();
        SetWindowSize(windowWidth, windowHeight);
        var mainPage = Play.Get<TrMainUIController>();
        Assert.InRange(DistanceFromUpperEdge(mainPage.exitButton), minDistance, maxDistance);

        var listOfGames = mainPage.trainingSelectionController;
        listOfGames.ShowTrainingSelection();
        Play.Frames(2);
        Assert.InRange(DistanceFromUpperEdge(listOfGames.exitButton), minDistance, maxDistance);

        float DistanceFromUpperEdge(Button button)
        {
            var buttonPosition = Play.World.Viewport.ScreenPositionOf(button.Node);
            return UpperWindowEdge - buttonPosition.Y;
        }
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2400, 1080)]
    [InlineData(1280, 960)]
    public void The_games_reach_the_lower_edge_of_the_window(int windowWidth, int windowHeight)
    {
        const float maxDistance = 60;
        app.SignInAndOpenGames();
        SetWindowSize(windowWidth, windowHeight);
        var categoryPages = Play.Get<TrTrainingSelectionController>().trainingPanels;
        var openPage = categoryPages.Single(page => page.IsActiveInTree).Get<Box>()!;
        var lowerLeftCorner = openPage.LocalToScreen(openPage.Corner);
        Assert.InRange(lowerLeftCorner.Y, LowerWindowEdge, LowerWindowEdge + maxDistance);
    }

    void SetWindowSize(float width, float height)
    {
        Play.World.SetWindowSize(new(width, height));
        Play.Frames(2);
    }

    [Fact]
    public void Every_game_is_visible_in_its_category_without_scrolling()
    {
        app.SignInAndOpenGames();
        SetWindowSize(Screen.MaxWidth, Screen.Height); // In a window of this shape, the games have the least space.
        var visibleGames = 0;
        foreach (var category in TrainingCategory.All)
        {
            Play.Tap(category.Label);
            Play.Frames(2);
            visibleGames += Play.World.FindAll<TrGameButton>().Count;
            var lists = Play.World.FindAll<ScrollList>();
            Assert.All(lists, list => Assert.Equal(0, list.MaxPosition.Y, tolerance: 1f)); // There is nothing to scroll.
        }
        var listedGames = Scenes.All.Count(scene => scene.IsOnMainScreen);
        Assert.Equal(listedGames, visibleGames);
    }

    [Fact]
    public void The_arrow_leads_from_an_exercise_to_its_first_page_and_then_to_its_category()
    {
        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球绕方块");
        Play.Tap("开始训练");
        TapArrow();
        Assert.Contains("开始训练", Play.Texts);
        TapArrow();
        Play.Tap("退出").Wait(0.6f); // confirms leaving after only a few seconds
        // The category's name is on its button, and on the page of the open category.
        Assert.Equal(2, Play.Texts.Count(text => text == "斜视训练"));

        void TapArrow()
        {
            Play.Tap(Play.Get<TrReturnButton>().returnButton);
            Play.Wait(0.6f);
        }
    }

    // ---- The day's minutes ----

    [Fact]
    public void A_notice_appears_when_the_time_of_a_category_is_used_up()
    {
        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球绕方块");
        Play.Tap("开始训练");
        Assert.Contains("00:00", Play.Texts);
        app.WaitMinutes(29.9); // Each category has 30 minutes a day.
        Assert.DoesNotContain(TrReturnButton.TimeUpText, Play.Texts);
        app.WaitMinutes(0.12); // until a second after the end of the 30 minutes

        // At first, the text is on the clock and on a large notice.
        Assert.Equal(2, Play.Texts.Count(text => text == TrReturnButton.TimeUpText));
        Play.Wait(4);
        Assert.Single(Play.Texts, TrReturnButton.TimeUpText);
    }

    [Fact]
    public void A_category_whose_time_is_used_up_is_closed_until_the_next_day()
    {
        app.SignInAndOpenGames();
        app.OpenGame("斜视训练", "小球绕方块");
        Play.Tap("开始训练");
        app.WaitMinutes(30.1);
        app.LeaveGame();
        Assert.Contains("今日训练时间已用完\n请明天再来", Play.Texts);
        Play.Tap("小球走四方");
        Play.Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);

        app.Day++;
        Play.Wait(2);
        Play.Tap(Key.Escape); // from the list of games to the main page
        Assert.Contains("已完成0分钟", Play.Texts);
        Play.Tap("开始训练");
        app.OpenGame("斜视训练", "小球走四方");
        Assert.Equal("EyeMusclePath", Play.World.SceneName);
    }

    [Fact]
    public void A_category_whose_time_is_used_up_asks_for_the_right_date_if_the_clock_is_years_behind()
    {
        const string request = "电脑的日期不对：2025年6月1日\n请大人改一下，再来训练";
        app.Day = -365; // 1 June 2025, before the app existed
        app.SignInAndOpenGames();
        TrPanelTrainingManager.Instance!.UpdateRemainingSeconds(FineDetail, 0);
        Play.Frames(1);
        Assert.Contains(request, Play.Texts);

        app.Day = 0; // An adult has corrected the date while the app is open.
        Play.Wait(2);
        Assert.DoesNotContain(request, Play.Texts);
        Assert.Equal(30, TestApp.MinutesLeft(FineDetail));
    }

    [Fact]
    public void A_page_without_input_stops_the_training_time_after_a_minute()
    {
        app.SignInAndOpenGames();
        app.OpenGame("协同训练", "涂色本");
        Play.Tap("开始");
        app.WaitMinutes(15);
        Assert.Contains("01:00", Play.Texts);
        Play.Tap(Key.Right);
        app.WaitMinutes(0.5);
        Assert.Contains("01:30", Play.Texts);
    }

    [Fact]
    public void Watching_an_exercise_counts_as_training()
    {
        app.SignInAndOpenGames();
        app.OpenGame("融合视", "两张变一张");
        Play.Tap("开始");
        Play.Tap("没有卡"); // This choice begins an exercise that the child only watches.
        app.WaitMinutes(5);
        Assert.Contains("05:00", Play.Texts);
    }

    // ---- Settings of a clinic or of the parents ----

    [Fact]
    public void A_category_can_offer_a_few_games_that_change_weekly()
    {
        // Days after Monday, 1 June. A week begins on Sunday.
        const int saturday = 5;
        const int sunday = 6;
        const int nextSunday = 13;
        app.SignInAndOpenGames();
        var setting = new PanelSetting { PanelKey = Strabismus, DailyMinutes = 30, SceneMode = "weekly_random", SceneCount = 2 };
        TrPanelTrainingManager.Instance!.InitializePanelSettings([setting]);
        // On each new day, the app fetches the settings from the server, which would replace this one.
        app.Network.IsDown = true;

        var gamesOfFirstWeek = OfferedGames();
        Assert.Equal(2, gamesOfFirstWeek.Count);
        app.Day = saturday;
        Assert.Equal(gamesOfFirstWeek, OfferedGames());

        // Each week's choice avoids the games of the week before last. Last week's games may stay.
        app.Day = sunday;
        OfferedGames(); // chooses the games of the second week
        app.Day = nextSunday;
        var gamesOfThirdWeek = OfferedGames();
        Assert.Equal(2, gamesOfThirdWeek.Count);
        Assert.Empty(gamesOfFirstWeek.Intersect(gamesOfThirdWeek));

        List<string> OfferedGames()
        {
            Play.Tap("协同训练"); // Leaves the category first, because it chooses its games when it is opened.
            Play.Tap("斜视训练");
            return Play.World.FindAll<TrGameButton>().ConvertAll(game => game.projectName);
        }
    }

    [Fact]
    public void Parents_find_the_training_plan_in_a_file()
    {
        app.SignInAndOpenGames();
        Play.Tap(Key.Escape); // from the list of games to the main page
        Assert.Contains("今日目标30分钟", Play.Texts);
        Assert.Contains("斜视训练 | 30", File.ReadAllText(PlanFile));
    }

    [Fact]
    public void Parents_can_change_the_training_plan()
    {
        File.WriteAllLines(PlanFile,
        [
            "# 计划",
            "精细刺激训练 | 0",
            "斜视训练｜２０ 分钟 | 2", // full-width characters, a unit, and two games per week
            "协同训练 | 999999999999", // more minutes than a day has
            "每天目标 | 25", // the target's name in older files
        ]);
        app.SignInAndOpenGames();
        // The first category, 精细刺激, is open. It has 0 minutes.
        Assert.Contains("该训练项目暂未开放", Play.Texts);
        Play.Tap("斜视训练");
        Assert.Equal(20, TestApp.MinutesLeft(Strabismus));
        Assert.Equal(2, Play.World.FindAll<TrGameButton>().Count);
        Assert.Equal(24 * 60, TestApp.MinutesLeft(Coordination));
        Play.Tap(Key.Escape); // from the list of games to the main page
        Assert.Contains("今日目标25分钟", Play.Texts);
    }

    [Theory]
    [InlineData("脱抑制 | 0", 0)] // the name on the category's button
    [InlineData("脱抑制训练 10", 10)]
    [InlineData("脱抑制：10分钟", 10)]
    [InlineData("脱抑制训练 | 每天 10min | 2", 10)]
    [InlineData("", 0)] // a deleted line
    [InlineData("# 脱抑制 | 10", 0)]
    public void The_plan_understands(string line, int antiSuppressionMinutes)
    {
        File.WriteAllLines(PlanFile, [OtherCategory, line]);
        app.SignInAsNewChild();
        Assert.Equal(antiSuppressionMinutes, TestApp.MinutesLeft(AntiSuppression));
        app.Until("已完成0分钟"); // The statistics are visible, not the warning.
    }

    [Theory]
    [InlineData("脱抑制 | 3O")] // the letter O
    [InlineData("脱抑制 | -5")]
    [InlineData("脱抑制 | 1小时")] // an hour
    [InlineData("脱抑制 | 每日1次，每次20分钟")] // "once a day, 20 minutes each time"
    [InlineData("脱抑制 | 30（这周先停）")] // "paused this week"
    [InlineData("脱抑制 | 10 | 3O")]
    [InlineData("脱抑制 | 10 | 0")] // no games
    [InlineData("脱抑制不练")] // "no anti-suppression"
    [InlineData("脱仰制 | 10")] // a misspelled name
    [InlineData("融合视、脱抑制 | 10")] // two categories
    public void An_unclear_line_opens_no_category(string line)
    {
        var logEntries = new List<string>();
        Play.World.Log.Written += entry => logEntries.Add(entry.Text);
        File.WriteAllLines(PlanFile, [OtherCategory, line]);
        app.SignInAsNewChild();
        Assert.Equal(0, TestApp.MinutesLeft(AntiSuppression));

        var mistake = $"第 2 行看不懂：{line}";
        app.Until("请检查训练计划");
        Assert.Contains(Play.Texts, text => text.Contains(mistake));
        Assert.Contains(logEntries, text => text.Contains(mistake));
    }

    [Theory]
    [InlineData("脱抑制训练 | 10", 10)]
    [InlineData("脱抑制训练 | 30", 20)]
    [InlineData("脱抑制训练这周先停", 0)] // "paused this week"
    [InlineData("斜视 | 3O", 20)] // another category
    [InlineData("小明的计划", 20)] // a note without a #
    public void A_second_line_can_only_reduce_a_categorys_minutes(string secondLine, int antiSuppressionMinutes)
    {
        File.WriteAllLines(PlanFile, ["脱抑制训练 | 20", secondLine]);
        app.SignInAsNewChild();
        Assert.Equal(antiSuppressionMinutes, TestApp.MinutesLeft(AntiSuppression));
        app.Until("请检查训练计划");
    }

    [Fact]
    public void A_category_that_the_plan_doesnt_contain_says_why_it_is_closed()
    {
        File.WriteAllText(PlanFile, OtherCategory);
        app.SignInAndOpenGames();
        Play.Tap("脱抑制");
        Assert.Contains("该训练项目暂未开放", Play.Texts);
        Assert.Contains(Play.Texts, text => text.Contains("训练计划.txt"));
    }

    [Fact]
    public void The_main_page_says_if_the_plan_opens_no_category()
    {
        File.WriteAllLines(PlanFile, ["脱抑制训练 | 0", "每日目标 | 25"]);
        app.SignInAsNewChild();
        app.Until("请检查训练计划");
        Assert.Contains(Play.Texts, text => text.Contains("没有开放任何训练"));
    }

    [Fact]
    public void A_plan_created_by_an_older_version_opens_all_categories()
    {
        const string plan = """
            # 训练计划：每类训练每天几分钟。改好以后，重新打开小鲸鱼训练就生效。以 # 开头的行只是说明。
            #
            # 分钟写 0，这类训练就不开放。
            # 后面再写一个数，这类训练每周只出现这么多个游戏，下周换一批，例如：
            #   精细刺激训练 | 20 | 3

            精细刺激训练 | 30
            脱抑制训练 | 30
            同时视训练 | 30
            融合视训练 | 30
            立体视训练 | 30
            斜视训练 | 30
            协同训练 | 30

            # 一天一共练满多少分钟，小鲸鱼就长大：
            每天目标 | 30

            """;
        File.WriteAllText(PlanFile, plan);
        app.SignInAsNewChild();
        Assert.All(PanelKeyMapping.Keys, category => Assert.Equal(30, TestApp.MinutesLeft(category)));
        app.Until("今日目标30分钟");
    }

    [Fact]
    public void All_categories_stay_closed_while_another_program_locks_the_plan()
    {
        File.WriteAllText(PlanFile, "脱抑制 | 0");
        using var lockedFile = File.Open(PlanFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        app.SignInAsNewChild();
        Assert.Equal(0, TestApp.MinutesLeft(AntiSuppression));
        app.Until("请检查训练计划");
    }

    /// <summary>An older plan without mistakes could open what the doctor has closed since then.</summary>
    [Fact]
    public void A_deleted_plan_comes_back_even_if_it_has_a_mistake()
    {
        app.SignInAsNewChild(); // with the default plan, which opens all categories
        SignInAgain();
        string[] plan = [OtherCategory, "脱抑制 | 0", "王医生 13800001234"];
        File.WriteAllLines(PlanFile, plan);
        SignInAgain();
        File.Delete(PlanFile); // The parents can't find the mistake.
        SignInAgain();
        Assert.Equal(0, TestApp.MinutesLeft(AntiSuppression));
        app.Until("请检查训练计划");
        Assert.Equal(plan, File.ReadAllLines(PlanFile));
    }

    [Fact]
    public void A_deleted_plan_still_counts_if_it_cant_come_back()
    {
        File.WriteAllText(PlanFile, OtherCategory);
        app.SignInAsNewChild();
        File.Delete(PlanFile);
        // While a folder has the name of the temporary file, the plan can't be written, as on a full disk.
        Directory.CreateDirectory(PlanFile + ".new");
        SignInAgain();
        Assert.Equal(30, TestApp.MinutesLeft(FineDetail));
        Assert.Equal(0, TestApp.MinutesLeft(AntiSuppression));
        app.Until("已完成0分钟"); // The statistics are visible, not the warning.
    }

    void SignInAgain()
    {
        app.CloseAndOpen();
        app.SignIn();
        app.Until("开始训练");
    }

    [Theory]
    [InlineData("GBK")] // Notepad's "ANSI" on a Chinese Windows
    [InlineData("GB18030")]
    [InlineData("utf-8")] // with a byte order mark
    [InlineData("utf-16")]
    public void The_plan_can_have_the_encoding(string name)
    {
        var encoding = CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name);
        File.WriteAllText(PlanFile, "脱抑制训练 | 0\n斜视训练 | 30\n每日目标 | 25", encoding);
        app.SignInAsNewChild();
        Assert.Equal(0, TestApp.MinutesLeft(AntiSuppression));
        app.Until("今日目标25分钟");
    }

    [Fact]
    public void A_changed_number_of_weekly_games_applies_at_the_next_start()
    {
        File.WriteAllText(PlanFile, "斜视训练 | 20 | 2");
        app.SignInAndOpenGames();
        Play.Tap("斜视训练");
        Assert.Equal(2, Play.World.FindAll<TrGameButton>().Count);

        File.WriteAllText(PlanFile, "斜视训练 | 20 | 3");
        app.CloseAndOpen();
        app.SignIn();
        app.Until("开始训练");
        Play.Tap("开始训练");
        Play.Tap("斜视训练");
        Assert.Equal(3, Play.World.FindAll<TrGameButton>().Count);
    }

    string PlanFile => Path.Combine(Play.World.Folder, "训练计划.txt");
}
