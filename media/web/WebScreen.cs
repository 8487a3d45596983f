using System.Numerics;

namespace Whale.Media.Web;

/// <summary>Shows a page in its box, and hands it the player's touches.</summary>
public sealed class WebScreen : Drawable
{
    public IWebView? View { get; set; }

    protected override void Draw(Painter painter)
    {
        if (View?.Picture is { } picture) painter.Draw(picture, Area);
        else painter.Fill(Area, Color.Black);
    }

    protected override void OnPointerPress()
    {
        Follow();
        View?.Press();
    }

    protected override void OnPointerDrag() => Follow();
    protected override void OnPointerRelease() => View?.Release();

    void Follow()
    {
        var share = (Node.Get<Box>()!.FromScreen(Input.Pointer) - Area.Min) / Area.Size;
        View?.MovePointer(new Vector2(share.X, 1 - share.Y));
    }
}
