namespace Whale.Engine;

/// <summary>An interactive UI element, such as a button or a slider.</summary>
public abstract class Control : Component
{
    /// <summary>Whether the control itself is enabled. <see cref="IsUsable"/> also considers the groups around it.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>
    /// Whether the control is shown and enabled. A disabled <see cref="FadeGroup"/> also disables the controls inside it.
    /// </summary>
    public bool IsUsable => IsRunning && IsInteractable && !FadeGroup.IsDisabled(Node);

    /// <summary>Keys that press the control, as a finger does.</summary>
    public Key[] Shortcuts
    {
        get;
        set
        {
            field = value;
            // The tree stays the same. But `UIElements` updates its list of shortcuts only if the tree seems to have changed.
            if (Node) World.MarkTreeChanged();
        }
    } = [];

    /// <summary>Whether the control is held down with a finger, the mouse or one of its <see cref="Shortcuts"/>.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Time at which the control appeared, as <see cref="GameTime.RealNow"/>.</summary>
    internal double AppearTime { get; private set; }

    /// <summary>Frame in which the control was last pressed.</summary>
    public int PressFrame { get; private set; } = -1;

    /// <summary>
    /// Raised when a finger or key presses the control, even if another one still holds it. So a resting hand doesn't block the control, and
    /// two thumbs can take turns. Fingers that come down just after the first one don't raise this again.
    /// </summary>
    public Signal Pressed { get; } = new();

    /// <summary>Raised when the press ends: the last finger or key is lifted, the finger slides off, or the control is hidden.</summary>
    public Signal Released { get; } = new();

    /// <summary>Screen point of the finger that presses the control. The finger may have left the control by now.</summary>
    public Vector2? FingerPoint => World.Pointer.FingerOn(Node)?.Point;

    protected internal override void OnPointerPress()
    {
        if (!IsUsable) return;
        IsHeld = true;
        PressFrame = World.Time.Frame;
        Pressed.Raise();
    }

    protected internal override void OnPointerRelease() => EndPressUnlessHeld();
    protected internal override void OnPointerLeave() => EndPressUnlessHeld();
    protected internal override void OnEnable() => AppearTime = World.Time.RealNow;
    protected internal override void OnDisable() => EndPress();

    /// <summary>Ends the press, unless another finger or key still holds the control down.</summary>
    void EndPressUnlessHeld()
    {
        var isHeldByKey = Array.Exists(Shortcuts, Input.Keys.IsHeld);
        if (!isHeldByKey && !World.Pointer.IsHeld(Node)) EndPress();
    }

    void EndPress()
    {
        if (!IsHeld) return;
        IsHeld = false;
        Released.Raise();
    }
}
