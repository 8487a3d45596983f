using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Simulates a child who trains without a break, in an app without a UI. Hours of training take only an instant.</summary>
sealed class Trainee
{
    const int SessionsPerRun = 1000;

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
        if (Users.CurrentUser == null) SignIn();
        while (Users.CurrentUser == null) PassTime();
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

    // Each training session has a number. Its game's name and its length follow from this number, so that a test can check the records.

    public static string GameOf(int number) => $"第{number}次";
    public static int NumberOf(string game) => int.Parse(game[1..^1]);
    public static int MinutesOf(int number) => 1 + number % 3;

    /// <summary>
    /// Runs a thousand numbered training sessions, in a process that <see cref="CrashTests"/> kills. Prints each session's number when that
    /// session is complete, so that the test knows which ones have to be recorded.
    /// </summary>
    /// <param name="first">Number of the first session.</param>
    public static int Run(string folder, int first)
    {
        var trainee = new Trainee(folder);
        for (var number = first; number < first + SessionsPerRun; number++)
        {
            trainee.Train(number);
            Console.WriteLine(number);
        }
        return 0;
    }

    void Train(int number)
    {
        Training.PrepareTraining("精细刺激训练", GameOf(number), "Game");
        world.Load("Game");
        world.Step();
        // The training time begins with the first touch.
        world.Input.Press();
        world.Input.Release();
        world.Step();

        var seconds = MinutesOf(number) * 60;
        for (var second = 0; second < seconds; second++) world.Step(1);
        world.Load("MainScene");
        world.Step();
        PassTime();
    }

    /// <summary>Runs ten frames with short pauses, so that the server's threads can answer.</summary>
    public void PassTime()
    {
        for (var frame = 0; frame < 10; frame++)
        {
            Thread.Sleep(1);
            world.Step();
        }
    }
}
