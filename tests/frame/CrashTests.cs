using System.Diagnostics;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Kills the real app again and again, at random moments.</summary>
public sealed class CrashTests : IDisposable
{
    const int Kills = 12;

    readonly Random chance = new(77);
    readonly string folder = Directory.CreateTempSubdirectory("whale-kills-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Killing_the_app_neither_loses_nor_duplicates_a_training()
    {
        var finished = new List<int>();
        for (var kill = 0; kill < Kills; kill++) finished.AddRange(TrainUntilKilled(kill));
        Assert.True(finished.Count > Kills, $"Only {finished.Count} training sessions were completed before the app was killed.");

        var trainee = new Trainee(folder);
        trainee.Uploads.StartSmartSync();
        for (var patience = 0; trainee.Uploads.GetPendingSyncs().Count > 0 && patience < 1000; patience++) trainee.PassTime();
        Assert.Empty(trainee.Uploads.GetPendingSyncs());

        var here = trainee.Training.GetRecentRecords().ToDictionary(record => record.ProjectName, record => record.Duration);
        foreach (var number in finished) Assert.Equal(Trainee.Minutes(number), here[Trainee.Project(number)]);
        foreach (var (project, minutes) in here) Assert.InRange(minutes, 1, Trainee.Minutes(Trainee.Number(project)));
        Assert.InRange(here.Count, finished.Count, finished.Count + Kills);
        using var server = new TrainingDatabase(Path.Combine(folder, "server.db"), new Log());
        Assert.Equal(here, server.GetTrainings(server.FindUser("小明")!.Value.Id, "", "9999").ToDictionary(row => row.project_name, row => row.total_minutes));
    }

    /// <summary>
    /// Starts the app, kills it at a random moment, and returns the training sessions that it had reported as complete. Every third time,
    /// the app is killed while it starts.
    /// </summary>
    IEnumerable<int> TrainUntilKilled(int kill)
    {
        using var app = Process.Start(new ProcessStartInfo("dotnet", [typeof(Trainee).Assembly.Location, "--trainee", folder, $"{kill * 1000}"])
        {
            RedirectStandardOutput = true,
        })!;
        using var patience = new CancellationTokenSource(Play.Patience);
        using var end = patience.Token.Register(app.Kill);
        var said = kill % 3 == 2 ? "" : $"{app.StandardOutput.ReadLine()}\n{app.StandardOutput.ReadLine()}\n";
        Thread.Sleep(chance.Next(5, 300));
        app.Kill();
        said += app.StandardOutput.ReadToEnd();
        Assert.False(patience.IsCancellationRequested, "The app didn't complete a training session in time.");
        return said.Split('\n')[..^1].Select(int.Parse); // Drops the last line, because it may be incomplete.
    }
}
