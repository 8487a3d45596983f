using Whale.App;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Simulates a computer that runs the app. A test can restart the computer, disconnect it from the network or change its date.
/// </summary>
sealed class TestComputer : IDisposable
{
    /// <summary>Title of the game that the child plays if the test names none.</summary>
    public const string DefaultGame = "接苹果";

    const string Database = "server.db";

    readonly string folder = Directory.CreateTempSubdirectory("whale-home-").FullName;
    readonly Calendar calendar = new();

    Play play = null!;

    public TestComputer()
    {
        Network = Connect(Database);
        Start();
    }

    /// <summary>Simplified scenes for the tests: the main scene without its pages, and a game with two empty scenes.</summary>
    public static IEnumerable<SceneEntry> Scenes =>
    [
        new("MainScene", "", () => new MainScene()),
        new("Game", "Game", () => new EmptyScene()),
        new("Level2", "Game", () => new EmptyScene()), // another scene of the same game
    ];

    public World World => play.World;

    /// <summary>The network and the server behind it.</summary>
    public Network Network { get; private set; }

    /// <summary>Shows the login view or the main view.</summary>
    public TrGameManager Home => World.Find<TrGameManager>()!;

    /// <summary>The app's side of the connection to the server.</summary>
    public TrNetworkManager Client => World.Find<TrNetworkManager>()!;

    public TrUserManager Users => World.Find<TrUserManager>()!;
    public TrTrainingManager Training => World.Find<TrTrainingManager>()!;
    public TrPanelTrainingManager CategoryTime => World.Find<TrPanelTrainingManager>()!;
    public TrOfflineManager Uploads => World.Find<TrOfflineManager>()!;
    public TrGrowthManager PetWhale => World.Find<TrGrowthManager>()!;

    /// <summary>Id of the signed-in child on the server.</summary>
    public int ChildIdOnServer => Users.CurrentUser!.id;

    /// <summary>The child's training records on the server: the name of each game and its minutes, sorted by name.</summary>
    public List<(string Game, int Minutes)> RecordsOnServer
    {
        get
        {
            // Dates are compared as texts, so these limits include all of them.
            var rows = Network.Database.GetTrainings(ChildIdOnServer, from: "", to: "9999");
            return [.. rows.Select(row => (row.project_name, row.total_minutes)).Order()];
        }
    }

    // ---- The app and its server ----

    /// <summary>
    /// Starts the app again. This simulates a crash, because the old app doesn't shut down. To simulate a normal restart, call
    /// <c>World.ShutDown</c> first.
    /// </summary>
    public void Restart() => Start();

    void Start()
    {
        var log = new Log();
        // The date stays the same, but the new world counts its seconds from 0 again.
        var dateInOldWorld = calendar.GetUtcNow();
        calendar.WorldStart = dateInOldWorld;
        calendar.Time = null; // The clock stands still until the new world exists.
        var settings = GameSettings.Open(new SettingsFile(Path.Combine(folder, "settings"), log));
        var world = new World(Scenes, settings) { Log = log, Folder = folder, Clock = calendar };
        calendar.Time = world.Time;
        // The app creates a network service only if there is none.
        world.Root.AddChild("Network").Add(new TrNetworkManager(Network));
        world.Load("MainScene");
        play = new Play(world);
        Wait(1);
    }

    /// <summary>Damages the database of the app's own server and its backup copy, then restarts the app.</summary>
    public void DamageAccountsAndRestart() => ChangeAccountFiles(file => File.WriteAllText(file, "garbage"));

    /// <summary>
    /// Deletes the files that contain the accounts, then restarts the app. Parents can delete these files to replace a forgotten password.
    /// </summary>
    public void DeleteAccountsAndRestart() => ChangeAccountFiles(File.Delete);

    void ChangeAccountFiles(Action<string> change)
    {
        Network.Dispose();
        change(Path.Combine(folder, Database));
        change(Path.Combine(folder, Database + ".copy"));
        Network = Connect(Database);
        Start();
    }

    /// <summary>Restarts the app with another server.</summary>
    public void MoveToServer(string name)
    {
        World.AppSettings.Set(TrAPIConfig.AddressSetting, $"https://{name}/admin/api/");
        World.AppSettings.Save();
        Network.Dispose();
        Network = Connect(name + ".db");
        Start();
    }

    Network Connect(string database) => new(new TrainingServer(Path.Combine(folder, database), calendar, videoSecret: "", new Log()));

    // ---- Time ----

    public void Wait(double seconds)
    {
        const double roundingError = 1e-6;
        var end = World.Time.RealNow + seconds - roundingError;
        while (World.Time.RealNow < end) play.Frame(0.1);
    }

    /// <summary>Waits until the app has sent its uploads, or has given up after several failures.</summary>
    public void WaitForUploads() => Wait(20);

    /// <summary>Waits until the app has given all rewards that are due, which it does within two seconds.</summary>
    public void WaitForRewards() => Wait(3);

    /// <summary>Sets the computer's clock to a full hour in UTC. In Beijing, it is eight hours later.</summary>
    public void SetClock(int year, int month, int day, int utcHour)
    {
        var newDate = new DateTimeOffset(year, month, day, utcHour, 0, 0, TimeSpan.Zero);
        var secondsSinceWorldStart = World.Time.RealNow;
        calendar.WorldStart = newDate.AddSeconds(-secondsSinceWorldStart);
    }

    // ---- What a child does ----

    /// <summary>
    /// Signs in as the login screen does, and returns the message that it would show. Creates an account if the name is new.
    /// </summary>
    public string SignIn(string name = "小明", string password = "secret")
    {
        var shownMessage = "";
        Client.Login(name, password, HandleAnswer, opensAccount: true);
        Wait(1);
        return shownMessage;

        void HandleAnswer(bool hasWorked, string message)
        {
            shownMessage = message;
            if (hasWorked) Home.OnLoginSuccess();
        }
    }

    public void Open(string scene)
    {
        World.Load(scene);
        Wait(0.2);
    }

    /// <summary>Opens a game as if its button had been tapped, then touches the screen so that the training time starts.</summary>
    public void BeginGame(string game = DefaultGame)
    {
        Training.PrepareTraining("精细刺激训练", game, "Game");
        Open("Game");
        Touch();
    }

    /// <summary>Opens a game of a category with a time limit.</summary>
    /// <param name="panelKey">Key of the category, such as "litishi". The code calls a category a panel.</param>
    public void BeginGameInCategory(string panelKey)
    {
        BeginGame();
        CategoryTime.StartPanelTraining(panelKey);
    }

    public void Touch()
    {
        World.Input.Press();
        World.Input.Release();
        play.Frame(0.01);
    }

    /// <summary>Opens a game, plays it for this many minutes, and returns to the main screen.</summary>
    public void Train(double minutes, string game = DefaultGame)
    {
        BeginGame(game);
        Wait(minutes * 60);
        Open("MainScene");
    }

    /// <summary>Opens a game of a category with a time limit, plays it for this many seconds, and returns to the main screen.</summary>
    public void TrainInCategory(string panelKey, double seconds)
    {
        BeginGameInCategory(panelKey);
        Wait(seconds);
        Open("MainScene");
    }

    public void Dispose()
    {
        Network.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The computer's clock, which follows the time of the simulated world.</summary>
    sealed class Calendar : TimeProvider
    {
        /// <summary>Date at which the world's time was 0.</summary>
        public DateTimeOffset WorldStart = new(2026, 6, 1, 8, 0, 0, TimeSpan.Zero);

        public GameTime? Time;

        public override DateTimeOffset GetUtcNow() => WorldStart.AddSeconds(Time?.RealNow ?? 0);
    }

    sealed class MainScene : Scene
    {
        protected override void Build()
        {
            Add<TrGameManager>();
            Root.AddChild(TrGameManager.LoginView).Hide();
            Root.AddChild(TrGameManager.MainView);
        }
    }

    sealed class EmptyScene : Scene
    {
        protected override void Build() { }
    }
}
