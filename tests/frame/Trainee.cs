using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Simulates a child who trains without a break, in an app without a UI. Hours of training take only an instant.</summary>
sealed class Trainee
{
    /// <summary>Far more sessions than a run completes before it is killed.</summary>
    public const int MaxSessionsPerRun = 1000;

    readonly World world;

    /// <summary>Starts the app and waits until the child has signed in.</summary>
    public Trainee(string folder)
    {
        var log = new Log();
        var settings = new Settings(new SettingsFile(Path.Combine(folder, "settings"), log));
        world = new World(TestComputer.Scenes, settings) { Log = log, Folder = folder };
        world.Load("MainScene");
        // The scene opens in the first frame, and its components start in the second one.
        world.Step();
        world.Step();
        // After a crash, the child may still be signed in.
        if (Users.CurrentUser == null) SignIn();
        while (Users.CurrentUser == null) WaitForServer();
    }

    public TrTrainingManager Training => world.Find<TrTrainingManager>()!;
    public TrOfflineManager Uploads => world.Find<TrOfflineManager>()!;
    TrUserManager Users => world.Find<TrUserManager>()!;

    /// <summary>Signs in, and tries again until it works.</summary>
    void SignIn()
    {
        world.Find<TrNetworkManager>()!.Login("小明", "secret", TryAgainAfterFailure, opensAccount: true);

        void TryAgainAfterFailure(bool hasWorked, string message)
        {
            if (!hasWorked) SignIn();
        }
    }

    /// <summary>Runs ten frames with short pauses, so that the server's threads can answer.</summary>
    public void WaitForServer()
    {
        for (var frame = 0; frame < 10; frame++)
        {
            Thread.Sleep(1);
            world.Step();
        }
    }

    /// <summary>
    /// Runs training sessions with consecutive numbers until the process is killed. Prints the number of each session that is complete, so
    /// that <see cref="CrashTests"/> knows which ones have to be recorded.
    /// </summary>
    public static int Run(string folder, int firstSession)
    {
        var trainee = new Trainee(folder);
        for (var session = firstSession; session < firstSession + MaxSessionsPerRun; session++)
        {
            trainee.Train(session);
            Console.WriteLine(session);
        }
        return 0;
    }

    void Train(int session)
    {
        Training.PrepareTraining("精细刺激训练", GameOf(session), "Game");
        world.Load("Game");
        world.Step();
        // The training time begins with the first touch.
        world.Input.PressMouse();
        world.Input.ReleaseMouse();
        world.Step();

        var seconds = MinutesOf(session) * 60;
        for (var second = 0; second < seconds; second++) world.Step(1);
        world.Load("MainScene");
        world.Step();
        WaitForServer();
    }

    // The number of a session determines its game and its length, so that a test can check the records.

    public static string GameOf(int session) => $"第{session}次";
    public static int SessionOf(string game) => int.Parse(game.Trim('第', '次'));
    public static int MinutesOf(int session) => 1 + session % 3;
}
