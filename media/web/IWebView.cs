namespace Whale.Media.Web;

/// <summary>A web page that is shown inside the app's window. Its signals are raised during <see cref="Advance"/>.</summary>
public interface IWebView : IDisposable
{
    /// <summary>The latest screenshot of the page, or null if there is none yet.</summary>
    LiveArt? Picture { get; }

    /// <summary>Raised with the HTTP status, such as 200, when the server has responded to the request for the page.</summary>
    Signal<int> Responded { get; }

    /// <summary>Raised if the view must be closed because of a page that isn't allowed, for example after a redirect.</summary>
    Signal<Uri> Refused { get; }

    /// <summary>Raised with an error message if the page can't be loaded.</summary>
    Signal<string> Failed { get; }

    /// <summary>
    /// Raised when the page can't be shown any longer, for example because the browser has crashed. Dispose of the view then.
    /// </summary>
    Signal Ended { get; }

    void Run(string script);

    /// <summary>
    /// Moves the pointer to a position on the page, from (0, 0) in the upper left corner to (1, 1) in the lower right one.
    /// </summary>
    void MovePointer(Vector2 fraction);

    void Press();
    void Release();

    /// <summary>Turns the mouse wheel over the page. Positive values scroll up.</summary>
    void Scroll(float notches);

    /// <summary>Updates the screenshot and raises the signals. Call this once per frame.</summary>
    void Advance();
}
