namespace Whale.Media.ColouringBook;

/// <summary>
/// Pans the zoomed page with the hand tool, or with the right mouse button. After the release, the page glides on for a moment.
/// </summary>
public sealed class CameraDrag : Component
{
    /// <summary>Rate at which the gliding page slows down, per second.</summary>
    const float Friction = 6;

    public required CameraZoom zoom;

    /// <summary>Whether the hand tool is selected, not whether the page moves. Only dragging pans the page.</summary>
    public bool isRunning;

    /// <summary>Velocity of the page in screen points per second, averaged over the last frames.</summary>
    Vector2 velocity;

    /// <summary>Whether the hand tool is pressed on the page.</summary>
    bool isPressed;

    protected override void OnPointerPress() => isPressed = isRunning;
    protected override void OnPointerRelease() => isPressed = false;

    protected override void OnUpdate()
    {
        if (Time.Delta == 0) return;
        var isDraggedByHand = isPressed && Input.FurtherFingers.Count == 0;
        var isDraggedByMouse = zoom.IsPointerOver && Input.IsHeld(Key.RightMouseButton);
        if (isDraggedByHand || isDraggedByMouse)
        {
            zoom.Move(Input.PointerDelta);
            var currentVelocity = Input.PointerDelta / Time.Delta;
            var coveredFraction = Smoothing.Fraction(ScrollList.VelocitySmoothing, Time.Delta);
            velocity = Vector2.Lerp(velocity, currentVelocity, coveredFraction);
            return;
        }
        velocity *= MathF.Exp(-Friction * Time.Delta);
        zoom.Move(velocity * Time.Delta);
    }
}
