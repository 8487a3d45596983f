namespace Whale.Media.Web;

/// <summary>
/// A temporary folder for the browser's cookies, history and other data. Creating a profile also deletes those that a crash has left
/// behind.
/// </summary>
sealed class BrowserProfile : IDisposable
{
    /// <summary>
    /// Browser preferences that allow only web pages, and none with an invalid certificate. Links to other programs, such as the mail
    /// client, are blocked.
    /// </summary>
    const string Preferences = """
        {
            "policy": { "url_blocklist": ["*"], "url_allowlist": ["http://*", "https://*", "about:*", "blob:*", "data:*"] },
            "ssl": { "error_override_allowed": false }
        }
        """;

    /// <param name="folder">Folder for all profiles. Its existing subfolders are deleted.</param>
    public BrowserProfile(string folder)
    {
        if (Directory.Exists(folder))
            foreach (var old in Directory.GetDirectories(folder)) Delete(old);
        Folder = Path.Combine(folder, Guid.NewGuid().ToString("N"));
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "Default")).FullName, "Preferences"), Preferences);
    }

    public string Folder { get; }

    /// <summary>
    /// Keeps deleting the profile for ten seconds, because the last process of a crashed browser may recreate the folder.
    /// </summary>
    public void Dispose()
    {
        for (var patience = 50; patience > 0; patience--)
        {
            if (Directory.Exists(Folder)) Delete(Folder);
            Thread.Sleep(200);
        }
    }

    static void Delete(string profile)
    {
        try
        {
            Directory.Delete(profile, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Ignore the error, because the folder is deleted when the next browser profile is created.
        }
    }
}
