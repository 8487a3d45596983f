namespace Whale.Media.ColouringBook;

/// <summary>
/// A magnifying glass beside the page, which shows what the finger hides while the child draws. It contains an enlarged copy of the page.
/// </summary>
public sealed class CursorZoomCamera : Component
{
    /// <summary>Speed of fading and moving, as a fraction of the remaining difference per second.</summary>
    const float speed = 10;

    const float Magnification = 2.2f;

    /// <summary>Seconds of drawing after which the magnifying glass appears, so that it doesn't flicker during short strokes.</summary>
    const float ShowDelay = 0.4f;

    public required GameManager game;

    public required Magnifier lens;

    /// <summary>Fades the whole magnifying glass in and out.</summary>
    readonly FadeGroup fade = new() { Alpha = 0 };

    /// <summary>Centre of the magnified area, in page units.</summary>
    Vector2 magnifiedPoint;

    float drawingSeconds;

    protected override void OnCreate() => Node.Add(fade);

    protected override void OnLateUpdate()
    {
        drawingSeconds = game.IsDrawing ? drawingSeconds + Time.Delta : 0;
        var fraction = MathF.Min(1, speed * Time.Delta);
        var wantedAlpha = drawingSeconds > ShowDelay ? 1 : 0;
        fade.Alpha += (wantedAlpha - fade.Alpha) * fraction;

        // The magnified area follows the pointer smoothly. While the glass is invisible, the area jumps, so that the glass doesn't appear
        // with the previous stroke.
        var isInvisible = fade.Alpha < 0.01f;
        magnifiedPoint = isInvisible ? game.Point : Vector2.Lerp(magnifiedPoint, game.Point, fraction);
        var page = lens.Target;
        var enlargedCopy = lens.Node;
        enlargedCopy.UniformScale = page.UniformScale * Magnification;
        enlargedCopy.LocalPosition2D = -magnifiedPoint * enlargedCopy.UniformScale;
    }
}
