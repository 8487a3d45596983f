using Whale.App;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Runs the whole app for a simulated child at home. A test can close the app and open it again.</summary>
sealed class TestApp : IDisposable
{
    /// <summary>Number of frames after which <see cref="Until"/> fails.</summary>
    const int Patience = 60 * 10;

    readonly string folder = Directory.CreateTempSubdirectory("whale-app-").FullName;
    readonly IReadOnlyList<ListedScene> scenes;

    /// <param name="testScenes">Scenes that only this test needs, such as a game without rules.</param>
    public TestApp(params ListedScene[] testScenes)
    {
        // The main scene is created later, when `scenes` is complete.
        var appScenes = Scenes.All.Select(scene => scene.Name == "MainScene" ? scene with { Create = CreateMainScene } : scene);
        // Lists the test's own scenes first, so that a test can tap them without scrolling.
        scenes = [.. testScenes, .. appScenes];
        Play = Start();
    }

    public Play Play { get; private set; }
    public Network Network { get; private set; } = null!;

    /// <summary>The simulated date, in days after Monday, 1 June 2026.</summary>
    public int Day { get; set; }

    /// <summary>Creates a main screen that lists the test's scenes, too.</summary>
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

    // ---- What a child does. Most methods return this object, so that calls can be chained ----

    /// <summary>Accepts the policy, types a name and a password, and signs in.</summary>
    public TestApp SignIn(string name = "小明", string password = "secret")
    {
        if (Play.Texts.Contains("同意")) Play.Tap("同意");
        var login = Play.Get<TrLoginUIController>();
        Type(login.accountInput, name);
        Type(login.passwordInput, password);
        Play.Tap("登录");
        return this;
    }

    void Type(TextInput field, string text)
    {
        field.Text = "";
        Play.Tap(field);
        Play.World.Input.Type(text);
        Play.Frames(1);
    }

    /// <summary>Signs in as a new child.</summary>
    public TestApp SignInAsNewChild()
    {
        SignIn().Until("第一次来");
        Play.Tap("第一次来");
        return this;
    }

    /// <summary>Signs in as a new child and opens the list of games.</summary>
    public TestApp SignInAndOpenGames()
    {
        SignInAsNewChild().CloseGuide();
        return this;
    }

    /// <summary>Closes the guide for new children, chooses the type of amblyopia, and opens the list of games.</summary>
    public void CloseGuide()
    {
        Until("知道了");
        Play.Tap("知道了").Tap("远视性").Tap("开始训练");
    }

    /// <summary>Plays until a text is visible.</summary>
    public TestApp Until(string text)
    {
        for (var frame = 0; frame < Patience && !Play.Texts.Contains(text); frame++) Play.Frames(1);
        // Fails if the text isn't visible.
        Play.Get(text);
        return this;
    }

    /// <summary>Lets this many minutes pass in frames of 0.25 s.</summary>
    public TestApp WaitMinutes(double minutes)
    {
        for (var secondsLeft = minutes * 60; secondsLeft > 0; secondsLeft -= 0.25) Play.Frame(0.25);
        return this;
    }

    // ---- What a test checks ----

    /// <summary>Returns the minutes that are left in a category today, rounded up.</summary>
    /// <param name="panelKey">Key of the category, such as "tiaojie". The app calls a category a panel.</param>
    public static int MinutesLeft(string panelKey) => (TrPanelTrainingManager.Instance!.GetRemainingSeconds(panelKey) + 59) / 60;

    /// <summary>Waits for the uploads and returns the minutes that the server has recorded for a category.</summary>
    public int UsedOnServer(string panelKey)
    {
        Play.Wait(10);
        var child = TrUserManager.Instance!.CurrentUser!.id;
        return Network.Database.GetPanelUsage(child, panelKey, TrTimeUtil.GetBeijingDateText());
    }

    sealed class Calendar(TestApp app, GameTime time) : TimeProvider
    {
        static readonly DateTimeOffset FirstDay = new(2026, 6, 1, 9, 0, 0, TimeSpan.Zero);

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
        public override DateTimeOffset GetUtcNow() => FirstDay.AddDays(app.Day).AddSeconds(time.RealNow);
    }
}
