namespace Whale.Media.Web;

/// <summary>A web page inside the app's own window. Its signals are raised in <see cref="Advance"/>.</summary>
public interface IWebView : IDisposable
{
    /// <summary>The page's current picture, or null if there is none yet.</summary>
    LiveArt? Picture { get; }

    /// <summary>Raised when the page has loaded, with the server's HTTP status, such as 200.</summary>
    Signal<int> Finished { get; }

    /// <summary>Raised when the page leads to another one that isn't allowed. The view must then be closed.</summary>
    Signal<Uri> Refused { get; }

    /// <summary>Raised with an error message if the page can't be loaded.</summary>
    Signal<string> Failed { get; }

    /// <summary>
    /// Raised when the page can't be shown any longer, for example because the browser has crashed. The view must then be closed.
    /// </summary>
    Signal Ended { get; }

    void Run(string script);

    /// <summary>Moves the pointer to a fraction of the page's width and height, from its upper left corner.</summary>
    void MovePointer(Vector2 fraction);

    void Press();
    void Release();

    /// <summary>Turns the mouse wheel. Positive values scroll up.</summary>
    void Scroll(float notches);

    /// <summary>Updates the picture and raises the signals. Call this once per frame.</summary>
    void Advance();
}
