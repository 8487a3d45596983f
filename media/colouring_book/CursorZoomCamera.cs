namespace Whale.Media.ColouringBook;

/// <summary>
/// A magnifying glass beside the page, which shows what the finger hides while the child draws. It contains an enlarged copy of the page.
/// </summary>
public sealed class CursorZoomCamera : Component
{
    const float Magnification = 2.2f;

    /// <summary>Seconds of drawing after which the magnifying glass appears, so that it doesn't flicker during short strokes.</summary>
    const float ShowDelay = 0.4f;

    /// <summary>Smoothing rate of fading and moving, per second. With 10, the glass lags behind the pointer by about 0.1 s.</summary>
    public float speed = 10;

    public required GameManager game;

    /// <summary>Shows the copy of the page, of which only a part is visible through the glass.</summary>
    public required Magnifier enlargedPage;

    /// <summary>Fades the whole magnifying glass in and out.</summary>
    readonly FadeGroup fade = new() { Alpha = 0 };

    /// <summary>Centre of the magnified area, in page units.</summary>
    Vector2 magnifiedPoint;

    float drawingSeconds;

    protected override void OnCreate() => Node.Add(fade);

    protected override void OnLateUpdate()
    {
        drawingSeconds = game.IsDrawing ? drawingSeconds + Time.Delta : 0;
        var fraction = Smoothing.Fraction(speed, Time.Delta);
        var wantedAlpha = drawingSeconds > ShowDelay ? 1 : 0;
        fade.Alpha += (wantedAlpha - fade.Alpha) * fraction;

        // The magnified area follows the pointer smoothly. While the glass is invisible, the area jumps to the pointer. Otherwise, the
        // glass would first show where the previous stroke ended.
        var isInvisible = fade.Alpha < 0.01f;
        magnifiedPoint = isInvisible ? game.Point : Vector2.Lerp(magnifiedPoint, game.Point, fraction);
        var page = enlargedPage.Target;
        var copy = enlargedPage.Node;
        copy.UniformScale = page.UniformScale * Magnification;
        copy.LocalPosition2D = -magnifiedPoint * copy.UniformScale;
    }
}
