using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>
/// Kills the app again and again, at random moments. The app runs without a UI, in a process of its own, where a <see cref="Trainee"/>
/// completes one training session after another.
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
        var finished = new List<int>();
        for (var kill = 0; kill < Kills; kill++) finished.AddRange(TrainUntilKilled(kill));
        Assert.True(finished.Count > Kills, $"Only {finished.Count} training sessions were completed before the app was killed.");

        var traineeAfterCrashes = new Trainee(folder);
        SendUploads(traineeAfterCrashes);
        var records = traineeAfterCrashes.Training.GetRecentRecords();
        // Each session has a game of its own. The number of the session determines the name of this game and the length of the session.
        var minutesByGame = records.ToDictionary(record => record.ProjectName, record => record.Duration);

        // No finished session is lost.
        foreach (var number in finished)
        {
            var game = Trainee.GameOf(number);
            Assert.Equal(Trainee.MinutesOf(number), minutesByGame[game]);
        }
        // An interrupted session counts for the time before the crash, and no session counts twice.
        foreach (var (game, minutes) in minutesByGame)
        {
            var number = Trainee.NumberOf(game);
            Assert.InRange(minutes, 1, Trainee.MinutesOf(number));
        }
        // Each crash has interrupted at most one session.
        Assert.InRange(minutesByGame.Count, finished.Count, finished.Count + Kills);
        Assert.Equal(minutesByGame, MinutesOnServer());
    }

    /// <summary>
    /// Starts the app, kills it at a random moment, and returns the training sessions that it had reported as complete. Every third time,
    /// the app is killed while it starts.
    /// </summary>
    IEnumerable<int> TrainUntilKilled(int kill)
    {
        // The tests are also a program. With this argument, it calls Trainee.Run, which needs at most a thousand session numbers.
        var firstSession = $"{kill * 1000}";
        var command = new ProcessStartInfo("dotnet", [typeof(Trainee).Assembly.Location, "--trainee", folder, firstSession])
        {
            RedirectStandardOutput = true,
        };
        using var app = Process.Start(command)!;
        // If the app hangs, it is killed early, because ReadLine would wait for it for ever.
        using var patience = new CancellationTokenSource(Play.Patience);
        using var killOnTimeout = patience.Token.Register(app.Kill);

        var output = "";
        var isKilledAtStart = kill % 3 == 2;
        if (!isKilledAtStart)
        {
            // Waits for the first two sessions.
            output += app.StandardOutput.ReadLine() + "\n";
            output += app.StandardOutput.ReadLine() + "\n";
        }
        Thread.Sleep(random.Next(5, 300));
        app.Kill();
        output += app.StandardOutput.ReadToEnd();
        Assert.False(patience.IsCancellationRequested, "The app didn't complete a training session in time.");
        // Drops the last line, because it may be incomplete.
        return output.Split('\n')[..^1].Select(int.Parse);
    }

    static void SendUploads(Trainee app)
    {
        const int maxAttempts = 1000;
        app.Uploads.StartSmartSync();
        for (var attempt = 0; attempt < maxAttempts; attempt++)
        {
            var isFinished = app.Uploads.GetPendingSyncs().Count == 0;
            if (isFinished) return;
            app.PassTime();
        }
        Assert.Fail("The uploads didn't reach the server in time.");
    }

    Dictionary<string, int> MinutesOnServer()
    {
        using var database = new TrainingDatabase(Path.Combine(folder, "server.db"), new Log());
        var child = database.FindUser("小明")!.Value.Id;
        return database.GetTrainings(child, from: "", to: "9999").ToDictionary(row => row.project_name, row => row.total_minutes);
    }
}
