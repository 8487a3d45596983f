namespace Whale.Media.ColouringBook;

/// <summary>Moves the enlarged page with the hand, or at any time with the mouse's other button. It glides on a little.</summary>
public sealed class CameraDrag : Component
{
    const float Friction = 6;

    public required CameraZoom zoom;

    /// <summary>Whether the hand is the chosen tool.</summary>
    public bool isRunning;

    Vector2 velocity;
    bool isPressed;

    protected override void OnPointerPress() => isPressed = isRunning;
    protected override void OnPointerRelease() => isPressed = false;

    protected override void OnUpdate()
    {
        if (Time.Delta == 0) return;
        if (isPressed || zoom.IsPointerOver && Input.IsHeld(Key.RightButton))
        {
            zoom.Move(Input.PointerMove);
            velocity = Vector2.Lerp(velocity, Input.PointerMove / Time.Delta, 0.4f);
            return;
        }
        velocity *= MathF.Exp(-Friction * Time.Delta);
        zoom.Move(velocity * Time.Delta);
    }
}
