namespace Whale.Jumps.SlashDots;

/// <summary>Tells when the child presses and lets go, with the finger or the space bar.</summary>
public sealed class InputTouch : Component
{
    /// <summary>The rest of the screen, above and at the right, belongs to the time and to buttons.</summary>
    static Vector2 Field => Screen.Size * 0.9f;

    public Signal onTouchDown { get; } = new();
    public Signal onTouchUp { get; } = new();

    protected override void OnUpdate()
    {
        var isPressed = World.Pointer.HasTouched && Input.Pointer.X < Field.X && Input.Pointer.Y < Field.Y;
        if (isPressed || Input.WasPressed(Key.Space)) onTouchDown.Raise();
        if (Input.WasPointerReleased || Input.WasReleased(Key.Space)) onTouchUp.Raise();
    }
}
