namespace Whale.App;

/// <summary>The file with the id of the app's window. A second start reads it, to bring this window to the front.</summary>
sealed class WindowFile(string folder)
{
    readonly string path = Path.Combine(folder, "window");

    /// <param name="id">The id, or an empty string until the window has opened.</param>
    public void Write(string id)
    {
        try
        {
            File.WriteAllText(path, id);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // On a full disk, for example. A second start then only says that the app is open.
        }
    }

    /// <summary>Asks the desktop to bring the window to the front. Returns whether it is there already.</summary>
    public bool TryFocus()
    {
        try
        {
            return nint.TryParse(File.ReadAllText(path), out var id) && OtherWindow.TryFocus(id);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false; // The window hasn't opened yet.
        }
    }
}
