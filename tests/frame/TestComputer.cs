using Whale.App;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Simulates a computer that runs the app. A test can restart the computer, disconnect it from the network or change its date.
/// </summary>
sealed class TestComputer : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-home-").FullName;
    readonly Calendar calendar = new();

    public TestComputer()
    {
        Network = Connect("server.db");
        Start();
    }

    Network Connect(string database) => new(new TrainingServer(Path.Combine(folder, database), calendar, videoSecret: "", new Log()));

    /// <summary>Simplified scenes for the tests: the main scene without its pages, and a game with two empty scenes.</summary>
    public static IEnumerable<SceneEntry> Scenes =>
        [new("MainScene", "", () => new MainScene()), new("Game", "Game", () => new EmptyScene()), new("Level2", "Game", () => new EmptyScene())];

    Play play = null!;

    public World World => play.World;
    public Network Network { get; private set; }

    public TrGameManager Game => World.Find<TrGameManager>()!;
    public TrUserManager Users => World.Find<TrUserManager>()!;
    public TrTrainingManager Training => World.Find<TrTrainingManager>()!;
    public TrPanelTrainingManager Panels => World.Find<TrPanelTrainingManager>()!;
    public TrOfflineManager Uploads => World.Find<TrOfflineManager>()!;
    public TrGrowthManager Whale => World.Find<TrGrowthManager>()!;

    /// <summary>The child's training sessions on the server: the name of each game and its minutes.</summary>
    public List<(string Project, int Minutes)> OnServer =>
        [.. Network.Database.GetTrainings(Users.CurrentUser!.id, "", "9999").Select(row => (row.project_name, row.total_minutes)).Order()];

    /// <summary>Starts the app. If the app is already running, simulates a crash first.</summary>
    public void Start()
    {
        var log = new Log();
        calendar.Now = calendar.GetUtcNow();
        var world = new World(Scenes, GameSettings.Open(new SettingsFile(Path.Combine(folder, "settings"), log))) { Log = log, Folder = folder, Clock = calendar };
        calendar.Time = world.Time;
        world.Root.AddChild("Network").Add(new TrNetworkManager(Network));
        world.Load("MainScene");
        play = new Play(world);
        Wait(1);
    }

    /// <summary>Damages the database of the app's own server and its backup copy, then restarts the app.</summary>
    public void DamageAccounts() => ChangeAccountFiles(file => File.WriteAllText(file, "garbage"));

    /// <summary>
    /// Deletes the files that contain the accounts, then restarts the app. Parents can delete these files to replace a forgotten password.
    /// </summary>
    public void DeleteAccounts() => ChangeAccountFiles(File.Delete);

    void ChangeAccountFiles(Action<string> change)
    {
        Network.Dispose();
        foreach (var file in (string[])["server.db", "server.db.copy"]) change(Path.Combine(folder, file));
        Network = Connect("server.db");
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

    public void Wait(double seconds)
    {
        for (var end = World.Time.RealNow + seconds; World.Time.RealNow < end - 1e-6;) play.Frame(0.1);
    }

    public void Open(string scene)
    {
        World.Load(scene);
        Wait(0.2);
    }

    /// <summary>Signs in as the login screen does, and returns the message that it would show.</summary>
    public string SignIn(string name = "小明", string password = "secret")
    {
        var said = "";
        World.Find<TrNetworkManager>()!.Login(name, password, (hasWorked, message) =>
        {
            said = message;
            if (hasWorked) Game.OnLoginSuccess();
        }, opensAccount: true);
        Wait(1);
        return said;
    }

    /// <summary>Opens a game as if its button had been tapped, then touches the screen so that the training time starts.</summary>
    public void Enter(string project = "接苹果")
    {
        Training.PrepareTraining("精细刺激训练", project, "Game");
        Open("Game");
        Touch();
    }

    public void Touch()
    {
        World.Input.Press();
        World.Input.Release();
        play.Frame(0.01);
    }

    public void Train(double minutes, string project = "接苹果")
    {
        Enter(project);
        Wait(minutes * 60);
        Open("MainScene");
    }

    public void MoveTo(DateTimeOffset time) => calendar.Now = time.AddSeconds(-World.Time.RealNow);

    public void Dispose()
    {
        Network.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    sealed class Calendar : TimeProvider
    {
        public DateTimeOffset Now = new(2026, 6, 1, 8, 0, 0, TimeSpan.Zero);
        public GameTime? Time;

        public override DateTimeOffset GetUtcNow() => Now.AddSeconds(Time?.RealNow ?? 0);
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
