namespace Whale.Media.Web;

/// <summary>
/// A temporary folder for a browser's cookies, history and the like while it shows a page. A new profile deletes those that a crash has
/// left behind.
/// </summary>
sealed class BrowserProfile : IDisposable
{
    /// <summary>Browser settings that allow only web pages. Links that open other programs, such as the mail client, are blocked.</summary>
    const string Preferences =
        """{"policy":{"url_blocklist":["*"],"url_allowlist":["http://*","https://*","about:*","blob:*","data:*"]}}""";

    /// <param name="folder">Contains only profiles. All its subfolders are deleted.</param>
    public BrowserProfile(string folder)
    {
        if (Directory.Exists(folder))
            foreach (var old in Directory.GetDirectories(folder)) Delete(old);
        Folder = Path.Combine(folder, Guid.NewGuid().ToString("N"));
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "Default")).FullName, "Preferences"), Preferences);
    }

    public string Folder { get; }

    /// <summary>
    /// Deletes the profile. This may take several attempts, because parts of the browser still write for a moment after it has ended.
    /// </summary>
    public void Dispose()
    {
        for (var patience = 50; patience > 0 && Directory.Exists(Folder); patience--)
        {
            Delete(Folder);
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
            // A browser still writes into the folder. The next attempt deletes it.
        }
    }
}
