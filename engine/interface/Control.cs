namespace Whale.Engine;

/// <summary>A part of the interface that the player can use.</summary>
public abstract class Control : Component
{
    /// <summary>Its own switch. See <see cref="IsUsable"/> for what the player can do.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether it is shown and neither it nor a group above it is switched off.</summary>
    public bool IsUsable
    {
        get
        {
            if (!IsRunning || !IsInteractable) return false;
            for (var node = Node; node; node = node.Parent!)
                if (node.Has<Group>(static group => !group.IsInteractable)) return false;
            return true;
        }
    }

    /// <summary>Keys of which each does what a finger on it would.</summary>
    public Key[] Shortcuts
    {
        get;
        set
        {
            field = value;
            if (Node) World.MarkOrder();
        }
    } = [];

    /// <summary>Whether the pointer holds it down and is still on it, or one of its keys is held.</summary>
    public bool IsPressed { get; private set; }

    /// <summary>The frame in which it was pressed last.</summary>
    public int PressFrame { get; private set; } = -1;

    /// <summary>It was pressed; told at once.</summary>
    public Signal Pressed { get; } = new();

    /// <summary>It was let go, or the pointer left it, or it was hidden while it was pressed.</summary>
    public Signal Released { get; } = new();

    protected internal override void OnPointerPress()
    {
        if (!IsUsable) return;
        (IsPressed, PressFrame) = (true, World.Time.Frame);
        Pressed.Raise();
    }

    protected internal override void OnPointerRelease() => LetGoUnlessKeyIsHeld();
    protected internal override void OnPointerLeave() => LetGoUnlessKeyIsHeld();
    protected internal override void OnDisable() => LetGo();

    void LetGoUnlessKeyIsHeld()
    {
        if (!Array.Exists(Shortcuts, Input.IsHeld)) LetGo();
    }

    void LetGo()
    {
        if (!IsPressed) return;
        IsPressed = false;
        Released.Raise();
    }
}
