using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Simulates a child who trains without a break, in an app without a UI. Hours of training take only an instant.</summary>
sealed class Trainee
{
    readonly World world;

    public Trainee(string folder)
    {
        var log = new Log();
        world = new World(TestComputer.Scenes, new Settings(new SettingsFile(Path.Combine(folder, "settings"), log))) { Log = log, Folder = folder };
        world.Load("MainScene");
        world.Step();
        world.Step();
        if (Users.CurrentUser == null) SignIn();
        while (Users.CurrentUser == null) PassTime();
    }

    void SignIn() => world.Find<TrNetworkManager>()!.Login("小明", "secret", (hasWorked, _) =>
    {
        if (!hasWorked) SignIn();
    }, opensAccount: true);

    public TrTrainingManager Training => world.Find<TrTrainingManager>()!;
    public TrOfflineManager Uploads => world.Find<TrOfflineManager>()!;
    TrUserManager Users => world.Find<TrUserManager>()!;

    public static string Project(int number) => $"第{number}次";
    public static int Number(string project) => int.Parse(project[1..^1]);
    public static int Minutes(int number) => 1 + number % 3;

    /// <summary>Runs a thousand numbered training sessions. Prints each session's number when that session is complete.</summary>
    public static int Run(string folder, int first)
    {
        var trainee = new Trainee(folder);
        for (var number = first; number < first + 1000; number++)
        {
            trainee.Train(number);
            Console.WriteLine(number);
        }
        return 0;
    }

    void Train(int number)
    {
        Training.PrepareTraining("精细刺激训练", Project(number), "Game");
        world.Load("Game");
        world.Step();
        world.Input.Press();
        world.Input.Release();
        world.Step();
        for (var second = 0; second < Minutes(number) * 60; second++) world.Step(1);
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
