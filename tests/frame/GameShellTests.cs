using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Tests the parts that the app adds to every game: the back button, the training time, and the confirmation when leaving early.
/// </summary>
public sealed class GameShellTests : IDisposable
{
    /// <summary>Key of the category 协同训练, to which the test's game belongs.</summary>
    const string PanelKey = "naoshijue";

    /// <summary>Minutes per day for each category.</summary>
    const int DailyMinutes = 30;

    /// <summary>Answer to the question whether to leave the game.</summary>
    const string LeaveAnswer = "退出";

    /// <summary>
    /// The app with a scene outside the catalogue, a drawing game, and a game with its own settings for the back button. The drawing game has
    /// two scenes, and the main screen lists only the first one.
    /// </summary>
    readonly TestApp app = new(
        new("Menu", Title: "画画", Emoji: "artist-palette", Category: "协同训练", Game: "Drawing", () => new DrawingGame()),
        new("Sketches", Title: "", Emoji: "", Category: ListedScene.NotOnMainScreen, Game: "Drawing", () => new DrawingGame()),
        new("Extra", Title: "", Emoji: "", Category: ListedScene.NotOnMainScreen, Game: "Extra", () => new ExtraScene()),
        new("Folding", Title: "折纸", Emoji: "scroll", Category: "协同训练", Game: "Folding", () => new DrawingGame())
        {
            SetUpReturnButton = button =>
            {
                button.minGameTimeMinutes = 2;
                button.enableCountdown = false;
                button.enableEscapeKey = false;
            },
        });

    /// <summary>Opens the game and touches it, so that the training time begins.</summary>
    public GameShellTests()
    {
        app.SignInAndOpenGames();
        app.OpenGame("协同训练", "画画");
        TouchGame();
    }

    Play Play => app.Play;

    public void Dispose() => app.Dispose();

    void TouchGame() => Play.Tap(Screen.Size / 2);

    void PressBackKey()
    {
        Play.Tap(Key.Escape);
        Play.Wait(0.6f);
    }

    // ---- The training time ----

    [Fact]
    public void The_training_time_continues_across_the_scenes_of_a_game()
    {
        app.WaitMinutes(2);
        Play.World.Load("Sketches");
        app.WaitMinutes(2);
        Play.World.Load("Menu");
        app.WaitMinutes(2);
        Assert.Contains("06:00", Play.Texts);

        app.LeaveGame();
        Assert.Equal(DailyMinutes - 6, TestApp.MinutesLeft(PanelKey));
        Assert.Equal(6, app.UsedOnServer(PanelKey));
        var record = Assert.Single(TrTrainingManager.Instance!.GetRecentRecords());
        Assert.Equal("画画", record.ProjectName);
        Assert.Equal(6, record.Duration);
    }

    [Fact]
    public void The_time_before_the_first_touch_doesnt_count()
    {
        // Opens the game again, because the constructor has already touched it.
        app.LeaveGame();
        app.OpenGame("协同训练", "画画");
        app.WaitMinutes(5);
        Play.World.ReportFocus(false); // Another window in front doesn't start the time either.
        app.WaitMinutes(5);
        Play.World.ReportFocus(true);
        TouchGame();
        app.WaitMinutes(1);
        Assert.Contains("01:00", Play.Texts);
    }

    [Fact]
    public void A_games_time_scale_doesnt_change_the_training_time()
    {
        Play.World.Time.Scale = 2;
        app.WaitMinutes(3);
        Assert.Contains("03:00", Play.Texts);
        PressBackKey();
        Assert.Contains(Play.Texts, text => text.StartsWith("您已训练 3分"));
    }

    [Fact]
    public void Time_behind_another_window_doesnt_count()
    {
        app.WaitMinutes(2);
        Play.World.ReportFocus(false);
        app.WaitMinutes(10);
        Play.World.ReportFocus(true);
        app.WaitMinutes(1);
        Assert.Contains("03:00", Play.Texts);
        app.LeaveGame();
        Assert.Equal(3, TrTrainingManager.Instance!.GetTodayTrainingTime());
    }

    [Fact]
    public void The_game_and_its_time_stop_while_the_child_is_asked_whether_to_leave()
    {
        app.WaitMinutes(2);
        PressBackKey();
        // Another window in front for a moment doesn't end this pause.
        Play.World.ReportFocus(false);
        Play.World.ReportFocus(true);
        app.WaitMinutes(10);
        Assert.Equal(0, Play.World.Time.Delta);

        Play.Tap("继续训练");
        app.WaitMinutes(1);
        Assert.Contains("03:00", Play.Texts);
    }

    [Fact]
    public void The_clock_disappears_if_the_clinic_removes_the_time_limit_during_a_game()
    {
        app.WaitMinutes(1);
        TrPanelTrainingManager.Instance!.InitializePanelSettings([]);
        app.WaitMinutes(1);
        Assert.DoesNotContain(TrReturnButton.TimeUpText, Play.Texts);
        Assert.DoesNotContain("02:00", Play.Texts);
    }

    [Fact]
    public void A_game_can_be_exempt_from_its_categorys_time_limit()
    {
        app.LeaveGame();
        var gameButton = Play.World.FindAll<TrGameButton>().Find(button => button.sceneName == "Menu")!;
        gameButton.skipPanelTimeCheck = true;
        app.OpenGame("协同训练", "画画");
        Play.Tap(Key.Z); // The training time begins with any key, too.
        app.WaitMinutes(6);
        Assert.DoesNotContain("06:00", Play.Texts);

        app.LeaveGame();
        Assert.Equal(DailyMinutes, TestApp.MinutesLeft(PanelKey));
        Assert.Equal(6, TrTrainingManager.Instance!.GetTodayTrainingTime());
    }

    // ---- Leaving the game ----

    [Theory]
    [InlineData(0.25, "0分15秒")]
    [InlineData(4.5, "4分30秒")]
    public void A_child_who_has_played_briefly_is_asked_to_stay(double minutes, string playedTime)
    {
        app.WaitMinutes(minutes);
        PressBackKey();
        Assert.Contains($"您已训练 {playedTime}\n建议至少训练5分钟以获得更好效果\n\n确定要现在退出吗？", Play.Texts);
    }

    [Fact]
    public void A_scene_can_change_when_the_child_is_asked_to_stay_and_do_without_the_clock_and_the_back_key()
    {
        app.LeaveGame();
        app.OpenGame("协同训练", "折纸");
        TouchGame();
        app.WaitMinutes(1.5);
        Assert.DoesNotContain("01:30", Play.Texts);
        PressBackKey();
        Assert.DoesNotContain(LeaveAnswer, Play.Texts);

        Play.Tap(Play.Get<TrReturnButton>().returnButton).Wait(0.6f);
        Assert.Contains(Play.Texts, text => text.Contains("建议至少训练2分钟"));
        Play.Tap("继续训练");
        app.WaitMinutes(0.6);
        Play.Tap(Play.Get<TrReturnButton>().returnButton).Wait(0.6f);
        Assert.Equal("MainScene", Play.World.SceneName);
        Assert.Equal(DailyMinutes, TestApp.MinutesLeft(PanelKey));
    }

    /// <summary>In Europe, midnight in Beijing is in the afternoon.</summary>
    [Fact]
    public void A_child_who_has_played_enough_isnt_asked_to_stay_even_if_the_day_in_Beijing_has_changed()
    {
        app.WaitMinutes(4.5);
        app.Day++;
        Play.Tap(Key.Z);
        app.WaitMinutes(1.5);
        PressBackKey();
        Assert.Equal("MainScene", Play.World.SceneName);
    }

    [Fact]
    public void A_child_can_leave_without_a_question_after_five_minutes()
    {
        app.WaitMinutes(5.1);
        PressBackKey();
        Assert.Equal("MainScene", Play.World.SceneName);
    }

    [Fact]
    public void A_child_can_leave_a_game_early_by_keyboard_alone()
    {
        app.WaitMinutes(1);
        Play.Tap(Key.Escape);
        Play.Wait(1.1f); // The enter key works only after a second.
        Play.Tap(Key.Enter);
        Play.Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);
    }

    /// <summary>The list of games has its own arrow at the same place of the window.</summary>
    [Fact]
    public void A_double_click_on_the_back_arrow_leads_only_to_the_list_of_games()
    {
        var arrowPixel = new Vector2(80, 80);
        app.WaitMinutes(5.1); // so that the first click asks no question
        ClickAt(arrowPixel);
        Play.Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);

        ClickAt(arrowPixel);
        Play.Wait(0.6f);
        Assert.Contains("协同训练", Play.Texts);

        void ClickAt(Vector2 pixel) => Play.Tap(Play.World.ScreenPointAt(pixel));
    }

    [Fact]
    public void A_game_closes_without_a_question_once_the_days_time_is_used_up()
    {
        TrPanelTrainingManager.Instance!.UpdateRemainingSeconds(PanelKey, 60);
        app.WaitMinutes(1.1);
        PressBackKey();
        Assert.Equal("MainScene", Play.World.SceneName);
    }

    [Fact]
    public void A_game_that_leaves_by_itself_returns_to_its_category()
    {
        app.LeaveGame();
        // The category's name is on its button, and on the page of the open category.
        Assert.Equal(2, Play.Texts.Count(text => text == "协同训练"));
        Assert.False(Play.World.Find<TrReturnButton>(includeHidden: true)); // The back button is gone with the game.
    }

    [Fact]
    public void The_back_key_closes_an_open_page_of_the_game_first()
    {
        app.WaitMinutes(1);
        var easel = Play.Get<Easel>();
        easel.HasOpenPage = true;
        PressBackKey();
        Assert.False(easel.HasOpenPage);
        Assert.DoesNotContain(LeaveAnswer, Play.Texts);
    }

    [Fact]
    public void The_back_key_opens_and_closes_the_question_whether_to_leave()
    {
        app.WaitMinutes(1);
        PressBackKey();
        Assert.Contains(LeaveAnswer, Play.Texts);
        PressBackKey();
        Assert.DoesNotContain(LeaveAnswer, Play.Texts);
    }

    [Fact]
    public void Clicks_on_the_back_button_and_its_question_never_reach_the_game()
    {
        app.WaitMinutes(1);
        var easel = Play.Get<Easel>();
        var strokesBefore = easel.Strokes;
        Play.Tap(Play.Get<TrReturnButton>().returnButton);
        Play.Tap("继续训练");
        Assert.Equal(strokesBefore, easel.Strokes);
        TouchGame();
        Assert.Equal(strokesBefore + 1, easel.Strokes);
    }

    [Fact]
    public void A_scene_can_show_its_own_training_time_and_back_button()
    {
        // A scene without the rest of the app.
        var ownPlay = Play.Scene(root =>
        {
            var button = Button("返回");
            var timer = Text("");
            root.AddChild("Frame").Add(new TrGameSceneBase { returnButton = button, timerText = timer });
        });
        ownPlay.Wait(75.5f);
        Assert.Contains("训练时间：01:15", ownPlay.Texts);
        ownPlay.Tap(Key.Escape);
        Assert.Equal("MainScene", ownPlay.World.SceneName);
    }

    [Fact]
    public void A_scene_outside_the_catalogue_warns_if_its_time_doesnt_count()
    {
        const string warning = "[TrGameSceneBase] 检测到可能的训练丢失，场景: Extra";
        var logEntries = new List<string>();
        Play.World.Log.Written += entry => logEntries.Add(entry.Text);
        OpenExtraScene(); // The time of the open game continues.
        Assert.DoesNotContain(warning, logEntries);

        app.LeaveGame();
        OpenExtraScene();
        Assert.Contains(warning, logEntries);

        void OpenExtraScene()
        {
            Play.World.Load("Extra");
            Play.Wait(0.1f);
        }
    }

    sealed class ExtraScene : GameScene
    {
        protected override void Build() => Add<TrGameSceneBase>();
    }

    sealed class DrawingGame : GameScene
    {
        protected override void Build() => Add<Easel>();
    }

    sealed class Easel : Component, IWatched
    {
        /// <summary>So that the training time runs without any input.</summary>
        public bool IsMoving => true;

        /// <summary>Whether the back key first closes a page of the game.</summary>
        public bool HasOpenPage { get; set; }

        /// <summary>Number of clicks that have reached the game.</summary>
        public int Strokes { get; private set; }

        protected override void OnUpdate()
        {
            if (Input.WasPointerPressed) Strokes++;
        }

        protected override bool OnBack()
        {
            var hadOpenPage = HasOpenPage;
            HasOpenPage = false;
            return hadOpenPage;
        }
    }
}
