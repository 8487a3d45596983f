using Whale.Media.Film;

namespace Whale.Media.Web;

/// <summary>Shows a web page in its box, and forwards touches and the mouse wheel to it.</summary>
public sealed class WebScreen : Drawable, IWatched
{
    /// <summary>While a film plays, the page changes several times in this many seconds.</summary>
    const float MaxStillSeconds = 1;

    Node loadingRing = null!;
    bool isUnderPointer;
    ReadOnlyMemory<uint> latestPixels;

    /// <summary>Time at which the page last changed.</summary>
    double lastChangeTime;

    public IWebView? View { get; set; }
    bool IWatched.IsMoving => View != null && Time.Now - lastChangeTime < MaxStillSeconds;

    protected override void OnCreate() => loadingRing = LoadingRing.On(this);

    protected override void Draw(Painter painter)
    {
        if (View?.Picture is { } picture) painter.Draw(picture, Area);
        else painter.Fill(Area, Color.Black);
    }

    protected override void OnPointerPress()
    {
        MoveBrowserPointer();
        View?.Press();
    }

    protected override void OnUpdate()
    {
        loadingRing.IsActive = View is { Picture: null };
        NoticeChange();
        if (Input.Wheel == 0 || !isUnderPointer) return;
        MoveBrowserPointer();
        View?.Scroll(Input.Wheel);
    }

    /// <summary>Finds out whether the browser has sent a new screenshot, which it does only if the page has changed.</summary>
    void NoticeChange()
    {
        var pixels = View?.Picture?.CurrentPixels ?? default;
        if (pixels.Equals(latestPixels)) return;
        latestPixels = pixels;
        lastChangeTime = Time.Now;
    }

    protected override void OnPointerEnter() => isUnderPointer = true;
    protected override void OnPointerLeave() => isUnderPointer = false;
    protected override void OnPointerDrag() => MoveBrowserPointer();
    protected override void OnPointerRelease() => View?.Release();

    void MoveBrowserPointer()
    {
        var position = Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);
        var fraction = (position - Area.Min) / Area.Size;
        // In the browser, y points down.
        View?.MovePointer(new Vector2(fraction.X, 1 - fraction.Y));
    }
}
