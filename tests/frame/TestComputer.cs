using Whale.App;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Simulates a computer that runs the app, without the app's pages and games. A test can restart the app, disconnect it from its server or
/// change the date.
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

    /// <summary>The main screen without its pages, and a game with two scenes in which the child only watches.</summary>
    public static IEnumerable<SceneEntry> Scenes =>
    [
        new("MainScene", Game: "", () => new MainScene()),
        new("Game", Game: "Game", () => new WatchedScene()),
        new("Level2", Game: "Game", () => new WatchedScene()),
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

    /// <summary>The child's training records on this computer: the name of each game and its minutes, sorted by name.</summary>
    public IEnumerable<(string Game, int Minutes)> RecordsOnDevice =>
        Training.GetRecentRecords().Select(record => (record.ProjectName, record.Duration)).Order();

    /// <summary>The child's training records on the server, in the same form.</summary>
    public List<(string Game, int Minutes)> RecordsOnServer
    {
        get
        {
            var records = Network.Database.GetAllTrainings(ChildIdOnServer);
            return [.. records.Select(record => (record.project_name, record.total_minutes)).Order()];
        }
    }

    // ---- The app and its server ----

    void Start()
    {
        var log = new Log();
        var settings = GameSettings.Open(new SettingsFile(Path.Combine(folder, "settings"), log));
        var world = new World(Scenes, settings) { Log = log, Folder = folder, Clock = calendar };
        // The app creates a network service only if there is none.
        world.Root.AddChild("Network").Add(new TrNetworkManager(Network));
        world.Load("MainScene");
        play = new Play(world);
        Wait(1);
    }

    /// <summary>
    /// Starts the app again after a crash. To simulate a normal restart, call <c>World.ShutDown</c> first.
    /// </summary>
    public void Restart() => Start();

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

    /// <summary>Replaces a text everywhere in the file with the settings while the app is closed, as a clinic's technician does.</summary>
    public void ReplaceInSettings(string oldText, string newText)
    {
        World.ShutDown();
        var file = Path.Combine(folder, "settings");
        var settings = File.ReadAllText(file).Replace(oldText, newText);
        File.WriteAllText(file, settings);
        Start();
    }

    /// <summary>Writes the parents' training plan.</summary>
    public void WritePlan(params string[] lines) => File.WriteAllLines(Path.Combine(folder, "训练计划.txt"), lines);

    Network Connect(string database)
    {
        var server = new TrainingServer(Path.Combine(folder, database), calendar, videoSecret: "", new Log());
        return new Network(server);
    }

    // ---- Time ----

    /// <summary>Lets this many seconds pass, rounded to tenths.</summary>
    public void Wait(double seconds)
    {
        var frames = Math.Round(seconds * 10);
        for (var frame = 0; frame < frames; frame++) PlayFrame(0.1);
    }

    void PlayFrame(double seconds)
    {
        calendar.Now = calendar.Now.AddSeconds(seconds);
        play.Frame(seconds);
    }

    /// <summary>Waits until the app has sent its uploads, or has given up after several failures.</summary>
    public void WaitForUploads() => Wait(20);

    /// <summary>Waits until the app has given all rewards that are due, which it does within two seconds.</summary>
    public void WaitForRewards() => Wait(3);

    /// <summary>Sets the computer's clock, by default to the evening. Each test begins in the afternoon of 1 June.</summary>
    /// <param name="hour">Full hour in Beijing, where the app's days begin and end.</param>
    public void SetClock(int year, int month, int day, int hour = 20) => calendar.Now = Calendar.InBeijing(year, month, day, hour);

    // ---- What a child does ----

    /// <summary>
    /// Signs in as the login page does, and returns the message that it would show. Creates an account if the name is new.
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

    /// <summary>Signs in, and saves the name and the password for the next start, as the login page does.</summary>
    public void SignInAndSavePassword(string name = "小明", string password = "secret")
    {
        SignIn(name, password);
        TrUserPrefs.SaveLoginInfo(name, password);
    }

    /// <summary>Ends the child's session on this computer, by signing them in elsewhere.</summary>
    public void ExpireSession() => Network.Database.OpenSession(ChildIdOnServer);

    public void Open(string scene)
    {
        World.Load(scene);
        Wait(0.2);
    }

    /// <summary>Opens a game as if its button had been tapped, then touches the screen so that the training time starts.</summary>
    public void BeginGame(string game = DefaultGame, string category = "精细刺激训练")
    {
        Training.PrepareTraining(category, game, "Game");
        Open("Game");
        Touch();
    }

    public void Touch()
    {
        World.Input.PressMouse();
        World.Input.ReleaseMouse();
        PlayFrame(0.01);
    }

    /// <summary>Opens a game of a category with a time limit.</summary>
    /// <param name="panelKey">Key of the category, such as "litishi". The code calls a category a panel.</param>
    public void BeginGameInCategory(string panelKey)
    {
        BeginGame();
        CategoryTime.StartPanelTraining(panelKey);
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

    /// <summary>The clock of the computer and of its server.</summary>
    sealed class Calendar : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = InBeijing(2026, 6, 1, hour: 16);

        public static DateTimeOffset InBeijing(int year, int month, int day, int hour)
        {
            var offsetFromUtc = TimeSpan.FromHours(8);
            return new DateTimeOffset(year, month, day, hour, minute: 0, second: 0, offsetFromUtc);
        }

        public override DateTimeOffset GetUtcNow() => Now.ToUniversalTime();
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

    sealed class WatchedScene : Scene
    {
        protected override void Build() => Add<MovingObject>();
    }
}
