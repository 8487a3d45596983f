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

    /// <summary>Format of the <see cref="Guid"/> that is the name of each profile's folder: 32 hexadecimal digits.</summary>
    const string NameFormat = "N";

    static readonly TimeSpan DeletionDuration = TimeSpan.FromSeconds(10);
    static readonly TimeSpan DeletionInterval = TimeSpan.FromSeconds(0.2);

    /// <param name="parentFolder">Folder for all profiles. The existing ones are deleted.</param>
    public BrowserProfile(string parentFolder)
    {
        Directory.CreateDirectory(parentFolder);
        // If the folder is a link, it may also contain the family's own files.
        var oldProfiles = Directory.GetDirectories(parentFolder).Where(IsProfile);
        foreach (var oldProfile in oldProfiles) Delete(oldProfile);

        Folder = Path.Combine(parentFolder, Guid.NewGuid().ToString(NameFormat));
        var preferencesFolder = Path.Combine(Folder, "Default");
        Directory.CreateDirectory(preferencesFolder);
        File.WriteAllText(Path.Combine(preferencesFolder, "Preferences"), Preferences);
    }

    public string Folder { get; }

    static bool IsProfile(string folder) => Guid.TryParseExact(Path.GetFileName(folder), NameFormat, out _);

    /// <summary>
    /// Keeps deleting the profile for ten seconds, because the last process of a crashed browser may recreate the folder. Call this on a
    /// background thread.
    /// </summary>
    public void Dispose()
    {
        var attempts = DeletionDuration / DeletionInterval;
        for (var attempt = 1; attempt <= attempts; attempt++)
        {
            if (Directory.Exists(Folder)) Delete(Folder);
            Thread.Sleep(DeletionInterval);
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
