using Whale.Media.Film;

namespace Whale.Media.Web;

/// <summary>Shows a web page in its box, and forwards touches and the mouse wheel to it.</summary>
public sealed class WebScreen : Drawable
{
    Node loadingRing = null!;
    bool isUnderPointer;

    public IWebView? View { get; set; }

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
        if (Input.Wheel == 0 || !isUnderPointer) return;
        MoveBrowserPointer();
        View?.Scroll(Input.Wheel);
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
