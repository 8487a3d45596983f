namespace Whale.Kit;

/// <summary>Calls an action once a button has been held for a few seconds, so that children can't start the action with a tap.</summary>
public sealed class LongPress : Component
{
    const float RequiredSeconds = 3;

    /// <summary>Grows around the finger while the button is held.</summary>
    readonly Ring ring = new() { Size = new(190) };

    /// <summary>Seconds for which the button has been held.</summary>
    float heldSeconds;

    /// <summary>Whether several fingers are down, as when a child's hand rests on the button. An adult presses with one finger.</summary>
    bool IsUnderHand
    {
        get
        {
            var fingersDown = Input.FurtherFingers.Count;
            if (Input.IsPointerHeld) fingersDown++;
            return fingersDown > 1;
        }
    }

    public required Action OnComplete { get; init; }

    /// <summary>Called when the button is pressed while it is disabled.</summary>
    public Action OnPressWhileDisabled { get; init; } = () => { };

    protected override void OnCreate() => Node.AddChild("Ring").Add(ring);

    protected override void OnPointerPress()
    {
        // Only here does the pointer position belong to the finger on this button. Another finger may rest elsewhere on the screen.
        var finger = Input.PointerPosition;
        var box = Node.Get<Box>()!;
        // If a key has pressed the button, the ring appears in its middle.
        ring.Node.LocalPosition2D = box.Contains(finger) ? box.ScreenToLocal(finger) : Vector2.Zero;
        if (!Node.Get<Button>()!.IsUsable) OnPressWhileDisabled();
    }

    protected override void OnUpdate()
    {
        var wasComplete = heldSeconds >= RequiredSeconds;
        if (!Node.Get<Button>()!.IsHeld) heldSeconds = 0;
        else if (!IsUnderHand) heldSeconds += Time.Delta;
        var isComplete = heldSeconds >= RequiredSeconds;
        ring.EndFraction = isComplete ? 0 : heldSeconds / RequiredSeconds;
        if (isComplete && !wasComplete) OnComplete();
    }
}
