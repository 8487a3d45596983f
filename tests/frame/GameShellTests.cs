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

    /// <summary>The app with a game that has two scenes. The main screen lists only the first one.</summary>
    readonly TestApp app = new(
        new("Menu", Title: "画画", Emoji: "artist-palette", Category: "协同训练", Game: "Drawing", () => new DrawingGame()),
        new("Sketches", Title: "", Emoji: "", Category: ListedScene.NotOnMainScreen, Game: "Drawing", () => new DrawingGame()));

    /// <summary>Opens the game and touches it. The minutes before the first touch don't count, even with another window in front.</summary>
    public GameShellTests()
    {
        app.SignInAndOpenGames();
        Play.Tap("协同训练").Tap("画画").Wait(0.5f);
        app.WaitMinutes(5);
        Play.World.ReportFocus(false);
        app.WaitMinutes(5);
        Play.World.ReportFocus(true);
        Play.Tap(Screen.Size / 2);
    }

    Play Play => app.Play;

    public void Dispose() => app.Dispose();

    [Fact]
    public void The_training_time_continues_across_the_scenes_of_a_game()
    {
        app.WaitMinutes(2);
        Play.World.Load("Sketches");
        app.WaitMinutes(2);
        Play.World.Load("Menu");
        app.WaitMinutes(0.5);
        Play.Tap(Key.Escape);
        Assert.Contains("您已训练 4分30秒\n建议至少训练5分钟以获得更好效果\n\n确定要现在退出吗？", Play.Texts);
        Assert.Equal(0, Play.World.Time.Scale);

        Play.Tap("继续训练");
        app.WaitMinutes(1.5);
        Assert.Contains("06:00", Play.Texts);

        // After more than five minutes, the game closes without a question.
        Play.Tap(Key.Escape).Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);
        Assert.Equal(DailyMinutes - 6, TestApp.MinutesLeft(PanelKey));
        var record = Assert.Single(TrTrainingManager.Instance!.GetRecentRecords());
        Assert.Equal("画画", record.ProjectName);
        Assert.Equal(6, record.Duration);
        Assert.Equal(6, app.UsedOnServer(PanelKey));
    }

    [Fact]
    public void A_child_can_leave_a_game_early_by_keyboard_alone()
    {
        app.WaitMinutes(1);
        Play.Tap(Key.Escape).Wait(1.1f); // The enter key works only after a second.
        Play.Tap(Key.Enter).Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);
    }

    [Fact]
    public void A_games_time_scale_doesnt_change_the_training_time()
    {
        Play.World.Time.Scale = 2;
        app.WaitMinutes(3);
        Assert.Contains("03:00", Play.Texts);
        Play.Tap(Key.Escape);
        Assert.Contains(Play.Texts, text => text.StartsWith("您已训练 3分"));
    }

    [Fact]
    public void Time_in_the_exit_dialog_or_behind_another_window_doesnt_count()
    {
        app.WaitMinutes(2);
        Play.Tap(Key.Escape);
        // Another window comes to the front for a moment. This must not end the dialog's pause.
        Play.World.ReportFocus(false);
        Play.World.ReportFocus(true);
        app.WaitMinutes(10);
        Assert.Equal(0, Play.World.Time.Delta);

        Play.Tap("继续训练");
        Play.World.ReportFocus(false);
        app.WaitMinutes(10);
        Play.World.ReportFocus(true);
        app.WaitMinutes(1);
        Assert.Contains("03:00", Play.Texts);

        Play.World.LeaveGame();
        Play.Wait(1);
        Assert.Equal(3, TrTrainingManager.Instance!.GetTodayTrainingTime());
        Assert.Equal(DailyMinutes - 3, TestApp.MinutesLeft(PanelKey));
        Assert.Equal(3, app.UsedOnServer(PanelKey));
    }

    [Fact]
    public void A_game_closes_without_a_question_once_the_days_time_is_used_up()
    {
        TrPanelTrainingManager.Instance!.UpdateRemainingSeconds(PanelKey, 60);
        app.WaitMinutes(1.1);
        Play.Tap(Key.Escape).Wait(0.2f);
        Assert.Equal("MainScene", Play.World.SceneName);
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
    public void A_game_that_leaves_by_itself_returns_to_its_category()
    {
        Play.World.LeaveGame();
        Play.Wait(0.2f);
        // The category's name is on its button, and on the page of the open category.
        Assert.Equal(2, Play.Texts.Count(text => text == "协同训练"));
        Assert.False(Play.World.Find<TrReturnButton>(includeHidden: true));
    }

    [Fact]
    public void A_game_can_be_exempt_from_its_categorys_time_limit()
    {
        Play.World.LeaveGame();
        Play.Wait(0.2f);
        var gameButton = Play.World.FindAll<TrGameButton>().Find(button => button.sceneName == "Menu")!;
        gameButton.skipPanelTimeCheck = true;

        Play.Tap("画画").Wait(0.5f);
        // The training time starts with any key.
        Play.Tap(Key.Z);
        app.WaitMinutes(6);
        Assert.DoesNotContain("06:00", Play.Texts);
        Play.Tap(Key.Escape).Wait(0.2f);
        Assert.Equal(DailyMinutes, TestApp.MinutesLeft(PanelKey));
        Assert.Equal(6, TrTrainingManager.Instance!.GetTodayTrainingTime());
    }

    [Fact]
    public void The_back_key_reaches_the_game_first_and_clicks_on_the_shell_never_do()
    {
        var game = Play.Get<Easel>();
        game.HasOpenPage = true;
        Play.Tap(Key.Escape).Wait(0.5f);
        Assert.False(game.HasOpenPage);
        Assert.DoesNotContain("退出", Play.Texts);

        // The first key press opens the question whether to leave, and the second one closes it.
        app.WaitMinutes(0.5); // Before that, a child can leave without a question.
        Play.Tap(Key.Escape).Wait(0.6f);
        Play.Tap(Key.Escape).Wait(0.6f);
        Assert.DoesNotContain("退出", Play.Texts);

        var backButton = Play.Get<TrReturnButton>().returnButton;
        Play.Tap(backButton).Tap("继续训练");
        // The only stroke is the touch with which each test begins.
        Assert.Equal(1, game.Strokes);
        Play.Tap(Screen.Size / 2);
        Assert.Equal(2, game.Strokes);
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

    sealed class DrawingGame : GameScene
    {
        protected override void Build() => Add<Easel>();
    }

    sealed class Easel : Component
    {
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
