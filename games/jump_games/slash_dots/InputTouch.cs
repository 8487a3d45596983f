namespace Whale.Jumps.SlashDots;

/// <summary>Raises a signal when a finger or the space bar is pressed, and another one when it is released.</summary>
public sealed class InputTouch : Component
{
    /// <summary>Upper right corner of the area in which touches count. The clock and the buttons are outside this area.</summary>
    static Vector2 TouchAreaCorner => Screen.Size * 0.9f;

    public Signal onTouchDown { get; } = new();
    public Signal onTouchUp { get; } = new();

    protected override void OnUpdate()
    {
        var finger = Input.PointerPosition;
        var isInTouchArea = finger.X < TouchAreaCorner.X && finger.Y < TouchAreaCorner.Y;
        var wasTouched = World.Pointer.WasPressedInWorld && isInTouchArea;
        if (wasTouched || Input.WasPressed(Key.Space)) onTouchDown.Raise();
        if (Input.WasPointerReleased || Input.WasReleased(Key.Space)) onTouchUp.Raise();
    }
}
