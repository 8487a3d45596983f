namespace Whale.Tests.Media;

/// <summary>Replaces the mail program, and checks whether it was opened.</summary>
sealed class FakeMailProgram : IDisposable
{
    /// <summary>File that the script creates.</summary>
    readonly string sentMail;

    readonly string? originalPath = Environment.GetEnvironmentVariable("PATH");

    public FakeMailProgram(TemporaryFolder folder)
    {
        sentMail = Path.Combine(folder.Path, "mail");
        // Browsers open the mail program with one of these commands.
        folder.WriteScript("xdg-email", $"touch '{sentMail}'");
        folder.WriteScript("xdg-open", $"touch '{sentMail}'");
        // The first folder in PATH that contains a command takes precedence.
        Environment.SetEnvironmentVariable("PATH", folder.Path + Path.PathSeparator + originalPath);
    }

    public bool WasOpened => File.Exists(sentMail);

    public void Dispose() => Environment.SetEnvironmentVariable("PATH", originalPath);
}
