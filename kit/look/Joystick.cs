namespace Whale.Kit;

/// <summary>A joystick that the player drags or moves with the arrow keys. When released, it returns to its centre.</summary>
public sealed class Joystick : Control
{
    public Joystick() => Shortcuts = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Direction in which the joystick is pulled. Its length is at most 1.</summary>
    public Vector2 Direction { get; private set; }

    /// <summary>Largest distance of the knob from the joystick's centre, in points.</summary>
    public float Radius => Node.Get<Box>()!.Size.X * JoystickLook.MaxKnobDistance;

    protected override void OnDisable()
    {
        base.OnDisable();
        Direction = default;
    }

    protected override void OnUpdate()
    {
        var direction = FingerPoint is { } fingerPosition ? DirectionTo(fingerPosition) : Steering.ArrowKeys(Input);
        Direction = Steering.LimitLength(direction);
    }

    /// <summary>Returns the offset from the joystick's centre to a screen point. A length of 1 pulls the knob as far as it goes.</summary>
    Vector2 DirectionTo(Vector2 screenPoint)
    {
        var box = Node.Get<Box>()!;
        var center = box.Corner + box.Size / 2;
        var offset = box.ScreenToLocal(screenPoint) - center;
        return offset / Radius;
    }
}
