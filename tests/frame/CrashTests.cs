using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Kills the app again and again, at random moments. The app runs without a UI, in a process of its own, where a <see cref="Trainee"/>
/// completes one training session after another. Each session has a number and a game of its own.
/// </summary>
public sealed class CrashTests : IDisposable
{
    const int Kills = 12;

    readonly Random random = new(77);
    readonly string folder = Directory.CreateTempSubdirectory("whale-kills-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Killing_the_app_neither_loses_nor_duplicates_a_training()
    {
        var finishedSessions = new List<int>();
        for (var kill = 0; kill < Kills; kill++)
        {
            var isKilledAtStart = kill % 3 == 2;
            var firstSession = kill * Trainee.MaxSessionsPerRun;
            finishedSessions.AddRange(TrainUntilKilled(firstSession, isKilledAtStart));
        }
        Assert.True(finishedSessions.Count > Kills, $"Only {finishedSessions.Count} sessions were completed before the app was killed.");

        var minutesByGame = MinutesAfterLastCrash();
        Assert.Equal(minutesByGame, MinutesOnServer());
        foreach (var session in finishedSessions)
        {
            var game = Trainee.GameOf(session);
            Assert.Equal(Trainee.MinutesOf(session), minutesByGame[game]);
        }
        // An interrupted session counts for the time before the crash.
        foreach (var (game, minutes) in minutesByGame)
        {
            var session = Trainee.SessionOf(game);
            Assert.InRange(minutes, 1, Trainee.MinutesOf(session));
        }
        var interruptedSessions = minutesByGame.Count - finishedSessions.Count;
        Assert.InRange(interruptedSessions, 0, Kills);
    }

    /// <summary>Starts the app, kills it at a random moment, and returns the sessions that it had reported as complete.</summary>
    IEnumerable<int> TrainUntilKilled(int firstSession, bool isKilledAtStart)
    {
        // The tests are also a program. With this argument, it calls Trainee.Run.
        string[] arguments = [typeof(Trainee).Assembly.Location, "--trainee", folder, $"{firstSession}"];
        using var app = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // If the app hangs, it is killed early, because ReadLine would wait for it for ever.
        using var timeout = new CancellationTokenSource(Play.Patience);
        using var killOnTimeout = timeout.Token.Register(app.Kill);

        var output = "";
        if (!isKilledAtStart)
        {
            // Waits until the app has completed two sessions.
            output += app.StandardOutput.ReadLine() + "\n";
            output += app.StandardOutput.ReadLine() + "\n";
        }
        Thread.Sleep(random.Next(5, 300));
        app.Kill();
        output += app.StandardOutput.ReadToEnd();
        Assert.False(timeout.IsCancellationRequested, "The app didn't complete a training session in time.");

        // Each complete line is the number of a session. After the last line break, a line may have been cut off.
        var completeLines = output.Split('\n').SkipLast(1);
        return completeLines.Select(int.Parse);
    }

    /// <summary>Starts the app once more, sends the remaining uploads, and returns the recorded minutes of each game.</summary>
    Dictionary<string, int> MinutesAfterLastCrash()
    {
        var trainee = new Trainee(folder);
        SendUploads(trainee);
        return trainee.Training.GetRecentRecords().ToDictionary(record => record.ProjectName, record => record.Duration);
    }

    static void SendUploads(Trainee trainee)
    {
        const int maxAttempts = 1000;
        trainee.Uploads.StartSmartSync();
        for (var attempt = 0; attempt < maxAttempts; attempt++)
        {
            if (trainee.Uploads.GetPendingSyncs().Count == 0) return;
            trainee.WaitForServer();
        }
        Assert.Fail("The uploads didn't reach the server in time.");
    }

    Dictionary<string, int> MinutesOnServer()
    {
        using var database = new TrainingDatabase(Path.Combine(folder, "server.db"), new Log());
        var child = database.FindUser("小明")!.Value.Id;
        return database.GetAllTrainings(child).ToDictionary(training => training.project_name, training => training.total_minutes);
    }
}
