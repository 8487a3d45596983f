namespace Whale.Media.Web;

/// <summary>A page of the web inside the app's own window. What it tells, it tells in <see cref="Advance"/>.</summary>
public interface IWebView : IDisposable
{
    /// <summary>What the page looks like now; nothing before it has been seen.</summary>
    LiveArt? Picture { get; }

    /// <summary>The page is there, with the status that its server gave it, such as 200.</summary>
    Signal<int> Finished { get; }

    /// <summary>The page leads, or has come, to another one that isn't allowed. The view is to be closed.</summary>
    Signal<Uri> Refused { get; }

    /// <summary>The page can't be had, and why.</summary>
    Signal<string> Failed { get; }

    /// <summary>The page can't be shown any longer, for example because its browser has crashed. The view is to be closed.</summary>
    Signal Ended { get; }

    void Run(string script);

    /// <summary>Moves the pointer to a share of the page's width and height, from its upper left corner.</summary>
    void MovePointer(Vector2 fraction);

    void Press();
    void Release();

    /// <summary>Turns the wheel, up for more than nothing.</summary>
    void Scroll(float notches);

    /// <summary>Once a frame.</summary>
    void Advance();
}
