namespace Whale.Media.Web;

/// <summary>
/// The folder in which a browser keeps cookies, history and the like for as long as it shows a page. What a crash left behind goes
/// when the next one is made.
/// </summary>
sealed class BrowserProfile : IDisposable
{
    /// <summary>Lets only pages be opened, and no other program, such as the one for mail.</summary>
    const string Preferences =
        """{"policy":{"url_blocklist":["*"],"url_allowlist":["http://*","https://*","about:*","blob:*","data:*"]}}""";

    /// <param name="folder">Holds nothing but profiles.</param>
    public BrowserProfile(string folder)
    {
        if (Directory.Exists(folder))
            foreach (var old in Directory.GetDirectories(folder)) Delete(old);
        Folder = Path.Combine(folder, Guid.NewGuid().ToString("N"));
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "Default")).FullName, "Preferences"), Preferences);
    }

    public string Folder { get; }

    /// <summary>Parts of a browser that has ended may write for another moment.</summary>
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
            // A browser still writes into it. It goes the next time.
        }
    }
}
