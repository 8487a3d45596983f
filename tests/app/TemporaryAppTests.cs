using Whale.App;

namespace Whale.Tests.App;

public class TemporaryAppTests
{
    /// <summary>Tests that the database file is closed, because Windows can't delete an open file.</summary>
    [Fact]
    public void The_server_database_is_closed_when_a_temporary_app_ends()
    {
        var app = new TemporaryApp(Scenes.All, "MainScene");
        var database = Path.Combine(app.World.Folder, "server.db");
        // The server first opens its database, and then saves a copy.
        new Play(app.World).Await(() => File.Exists(database + ".copy"));
        Assert.Contains(database, OpenFiles());

        app.Dispose();

        // The database consists of several files, whose names all begin with its own.
        Assert.DoesNotContain(OpenFiles(), file => file?.StartsWith(database) == true);
    }

    /// <summary>The paths of the files that this process has open.</summary>
    static IEnumerable<string?> OpenFiles()
    {
        var links = Directory.GetFiles("/proc/self/fd");
        return links.Select(link => new FileInfo(link).LinkTarget);
    }
}
