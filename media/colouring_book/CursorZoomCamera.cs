namespace Whale.Media.ColouringBook;

/// <summary>A magnifying glass that shows what the finger hides while the child draws.</summary>
public sealed class CursorZoomCamera : Component
{
    /// <summary>Speed of fading and moving, as a fraction of the remaining difference per second.</summary>
    const float speed = 10;

    const float Magnification = 2.2f;

    /// <summary>Seconds of drawing after which the magnifying glass appears, so that it doesn't flicker during short strokes.</summary>
    const float ShowDelay = 0.4f;

    public required GameManager game;

    public required Magnifier lens;

    readonly Group group = new() { Alpha = 0 };

    /// <summary>Centre of the magnified area, in page units.</summary>
    Vector2 pagePosition;

    float drawingSeconds;

    protected override void OnCreate() => Node.Add(group);

    protected override void OnLateUpdate()
    {
        drawingSeconds = game.IsDrawing ? drawingSeconds + Time.Delta : 0;
        var fraction = MathF.Min(1, speed * Time.Delta);
        var wantedAlpha = drawingSeconds > ShowDelay ? 1 : 0;
        group.Alpha += (wantedAlpha - group.Alpha) * fraction;

        // While invisible, the glass jumps to the pointer, so that it doesn't appear at the previous stroke.
        var isInvisible = group.Alpha < 0.01f;
        pagePosition = isInvisible ? game.Point : Vector2.Lerp(pagePosition, game.Point, fraction);
        lens.Node.UniformScale = lens.Target.UniformScale * Magnification;
        lens.Node.LocalPosition2D = -pagePosition * lens.Node.UniformScale;
    }
}
