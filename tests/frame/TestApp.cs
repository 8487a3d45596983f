using Whale.App;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Runs the whole app for a simulated child at home. A test can close the app and open it again.</summary>
sealed class TestApp : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-app-").FullName;
    readonly IReadOnlyList<ListedScene> scenes;

    /// <param name="testScenes">Scenes that only this test needs, such as a game without rules.</param>
    public TestApp(params ListedScene[] testScenes)
    {
        // Replaces the app's main screen by one that also lists the test's scenes.
        var appScenes = Scenes.All.Select(scene => scene.Name == "MainScene" ? scene with { Create = CreateMainScene } : scene);
        // The test's scenes come first, so that a test can tap them without scrolling.
        scenes = [.. testScenes, .. appScenes];
        Play = Start();
    }

    public Play Play { get; private set; }
    public Network Network { get; private set; } = null!;

    /// <summary>The simulated date, in days after Monday, 1 June 2026.</summary>
    public int Day { get; set; }

    MainScene CreateMainScene() => new(scenes);

    // ---- Opening and closing the app ----

    Play Start()
    {
        var log = new Log();
        var settings = GameSettings.Open(new SettingsFile(Path.Combine(folder, "settings"), log));
        var world = new World(scenes, settings) { Log = log, Folder = folder };
        world.Clock = new Calendar(this, world.Time);
        // Calls the app's own server without a background thread, so that it responds within the same frame.
        Network = new Network(new TrainingServer(Path.Combine(folder, "server.db"), world.Clock, videoSecret: "", log));
        // The app creates a network service only if there is none.
        world.Root.AddChild("Network").Add(new TrNetworkManager(Network));
        GameShell.AddToGames(world, scenes);
        world.SetWindowSize(new(Screen.MinWidth, Screen.Height));
        world.Load("MainScene");
        return new Play(world);
    }

    void Close()
    {
        Play.World.ShutDown();
        // Closes the server's database. Otherwise, only the end of the process would close it.
        Play.Get<TrNetworkManager>().Destroy();
    }

    public void CloseAndOpen()
    {
        Close();
        Play = Start();
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(folder, recursive: true);
    }

    // ---- What a child does ----

    /// <summary>Accepts the policy, types a name and a password, and signs in.</summary>
    public void SignIn(string name = "小明", string password = "secret")
    {
        if (Play.Texts.Contains("同意")) Play.Tap("同意");
        var login = Play.Get<TrLoginUIController>();
        Type(login.accountInput, name);
        Type(login.passwordInput, password);
        Play.Tap("登录");
    }

    void Type(TextInput field, string text)
    {
        Play.Tap(field); // selects the old text, so that the new one replaces it
        Play.World.Input.Type(text);
        Play.Frames(1);
    }

    /// <summary>Signs in as a new child, and waits for the main screen.</summary>
    public void SignInAsNewChild()
    {
        SignIn();
        Until("第一次来");
        Play.Tap("第一次来");
        Until("开始训练");
    }

    /// <summary>Signs in as a new child and opens the list of games. Returns this object.</summary>
    public TestApp SignInAndOpenGames()
    {
        SignInAsNewChild();
        CloseGuide();
        Play.Tap("开始训练");
        return this;
    }

    /// <summary>Signs in as a new child and opens a scene. Returns this object.</summary>
    public TestApp OpenScene(string scene)
    {
        SignInAndOpenGames();
        Play.World.Load(scene);
        Play.Wait(1);
        return this;
    }

    /// <summary>Waits for the guide for new children, closes it, and chooses the type of amblyopia.</summary>
    public void CloseGuide()
    {
        Until("知道了");
        Play.Tap("知道了");
        Play.Tap("远视性");
    }

    /// <summary>Opens a game from the open list of games.</summary>
    /// <param name="category">Text on the category's button.</param>
    /// <param name="title">Text on the game's button.</param>
    public void OpenGame(string category, string title)
    {
        Play.Tap(category);
        Play.Tap(title);
        Play.Wait(0.5f);
    }

    /// <summary>Returns to the list of games without a question.</summary>
    public void LeaveGame()
    {
        Play.World.LeaveGame();
        Play.Wait(0.5f);
    }

    /// <summary>Waits until a text is visible, at most ten seconds.</summary>
    public void Until(string text)
    {
        const int maxFrames = 10 * World.UpdateRate;
        for (var frame = 0; frame < maxFrames; frame++)
        {
            if (Play.Texts.Contains(text)) return;
            Play.Frames(1);
        }
        Play.Get(text); // Fails with a list of the visible texts.
    }

    /// <summary>Lets this many minutes pass in long frames, which are faster.</summary>
    public void WaitMinutes(double minutes)
    {
        const int framesPerSecond = 4;
        var frames = minutes * 60 * framesPerSecond;
        for (var frame = 0; frame < frames; frame++) Play.Frame(1.0 / framesPerSecond);
    }

    // ---- What a test checks ----

    /// <summary>Returns the minutes that are left in a category today, rounded up.</summary>
    /// <param name="panelKey">Key of the category, such as "tiaojie". The app calls a category a panel.</param>
    public static int MinutesLeft(string panelKey)
    {
        var seconds = TrPanelTrainingManager.Instance!.GetRemainingSeconds(panelKey);
        return (int)Math.Ceiling(seconds / 60.0);
    }

    /// <summary>Waits for the uploads and returns the minutes that the server has recorded for a category.</summary>
    public int UsedOnServer(string panelKey)
    {
        Play.Wait(10);
        var child = TrUserManager.Instance!.CurrentUser!.id;
        return Network.Database.GetPanelUsage(child, panelKey, TrTimeUtil.GetBeijingDateText());
    }

    sealed class Calendar(TestApp app, GameTime time) : TimeProvider
    {
        static readonly DateTimeOffset FirstDay = new(2026, 6, 1, hour: 9, minute: 0, second: 0, TimeSpan.Zero);

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow()
        {
            var startOfDay = FirstDay.AddDays(app.Day);
            return startOfDay.AddSeconds(time.RealNow);
        }
    }
}
