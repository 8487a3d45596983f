using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>A folder for the files of a test, and for those of the browser that it opens.</summary>
sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("whale").FullName;

    /// <summary>Folder for the data of the browser. A browser from a snap package needs one outside of <see cref="Path"/>.</summary>
    public string BrowserPath => Browser.FolderFor(Path);

    /// <summary>Writes a shell script that runs this command, and returns its path.</summary>
    public string WriteScript(string name, string command)
    {
        var script = System.IO.Path.Combine(Path, name);
        File.WriteAllText(script, $"#!/bin/sh\n{command}\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(script, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        return script;
    }

    public void Dispose()
    {
        Delete(BrowserPath);
        Delete(Path);
    }

    /// <summary>Deletes a folder. Tries again if the browser is still writing there.</summary>
    static void Delete(string folder)
    {
        const int maxAttempts = 100;
        for (var attempt = 1; Directory.Exists(folder); attempt++)
        {
            try
            {
                Directory.Delete(folder, recursive: true);
            }
            catch (IOException) when (attempt <= maxAttempts)
            {
                Thread.Sleep(50);
            }
        }
    }
}
