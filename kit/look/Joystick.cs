namespace Whale.Kit;

/// <summary>A joystick that the player drags or moves with the arrow keys. When released, it returns to its centre.</summary>
public sealed class Joystick : Control
{
    public Joystick() => Shortcuts = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Direction in which the joystick is pulled. Its length is at most 1.</summary>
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
            ? Steering.LimitLength((box.ScreenToLocal(finger) - box.Corner - box.Size / 2) / (box.Size.X * JoystickLook.Reach))
            : Steering.LimitLength(Steering.ArrowKeys(Input));
    }
}
