using Whale.App;

namespace Whale.Tests.App;

public class RehearsalTests
{
    /// <summary>Tests that the database file is closed, because Windows can't delete an open file.</summary>
    [Fact]
    public void The_server_database_is_closed_when_a_rehearsal_ends()
    {
        var rehearsal = new Rehearsal(Scenes.All, "MainScene");
        var database = Path.Combine(rehearsal.World.Folder, "server.db");
        new Play(rehearsal.World).Await(() => File.Exists(database + ".copy"));
        Assert.Contains(database, OpenFiles());
        rehearsal.Dispose();
        Assert.DoesNotContain(OpenFiles(), file => file?.StartsWith(database) == true);
    }

    static IEnumerable<string?> OpenFiles() => Directory.GetFiles("/proc/self/fd").Select(file => new FileInfo(file).LinkTarget);
}
