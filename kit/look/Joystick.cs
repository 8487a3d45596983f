namespace Whale.Kit;

/// <summary>A knob that follows the finger on it, or else the arrow keys, and springs back.</summary>
public sealed class Joystick : Control
{
    public Joystick() => Shortcuts = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Position of the knob, at most 1 from the middle.</summary>
    public Vector2 Direction { get; private set; }

    protected override void OnDisable()
    {
        base.OnDisable();
        Direction = default;
    }

    protected override void OnUpdate()
    {
        var box = Node.Get<Box>()!;
        Direction = FingerPoint is { } finger
            ? Steering.Limit((box.FromScreen(finger) - box.Corner - box.Size / 2) / (box.Size.X * JoystickLook.Reach))
            : Steering.Limit(Steering.Arrows(Input));
    }
}
