namespace Whale.Media.ColouringBook;

/// <summary>A magnifying glass that shows what the finger hides while the child draws.</summary>
public sealed class CursorZoomCamera : Component
{
    const float speed = 10;
    const float Magnification = 2.2f;

    /// <summary>Seconds of drawing after which the magnifying glass appears, so that it doesn't flicker during short strokes.</summary>
    const float ShowDelay = 0.4f;

    public required GameManager game;

    public required Magnifier lens;

    readonly Group group = new() { Alpha = 0 };
    Vector2 position;
    float drawnFor;

    protected override void OnCreate() => Node.Add(group);

    protected override void OnLateUpdate()
    {
        drawnFor = game.IsDrawing ? drawnFor + Time.Delta : 0;
        var fraction = MathF.Min(1, speed * Time.Delta);
        group.Alpha += ((drawnFor > ShowDelay ? 1 : 0) - group.Alpha) * fraction;
        position = group.Alpha < 0.01f ? game.Point : Vector2.Lerp(position, game.Point, fraction);
        lens.Node.UniformScale = lens.Target.UniformScale * Magnification;
        lens.Node.LocalPosition2D = -position * lens.Node.UniformScale;
    }
}
