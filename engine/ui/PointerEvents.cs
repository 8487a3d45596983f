namespace Whale.Engine;

/// <summary>
/// Finds what is under each finger in each frame: the topmost UI element, or else the topmost object of the world. The finger's
/// <see cref="Gesture"/> then presses, drags or clicks it. Shortcut keys press and click controls in the same way.
/// </summary>
sealed class PointerEvents(World world)
{
    readonly PressRules pressRules = new(world);

    /// <summary>
    /// Whether the pointer was already down in the last frame. This includes a pointer that is released now, because it wasn't pressed in
    /// this frame.
    /// </summary>
    bool WasAlreadyDown => world.Input.FirstFinger is { WasPressed: false } finger && (finger.IsDown || finger.WasReleased);

    /// <summary>Calls the pointer hooks for what the player has done in this frame.</summary>
    public void Advance()
    {
        AdvanceFirstFinger();
        foreach (var finger in world.Input.FurtherFingers) AdvanceFurtherFinger(finger);
        foreach (var control in world.UI.ControlsWithShortcuts)
        {
            foreach (var key in control.Shortcuts)
            {
                // An earlier shortcut may have destroyed this control.
                if (control) AdvanceShortcut(control, key);
            }
        }
    }

    void AdvanceFirstFinger()
    {
        var nodeUnderPointer = FollowPointer();
        AdvanceGesture(world.Input.FirstFinger, target: nodeUnderPointer);
    }

    /// <summary>
    /// Calls the hover hooks for the movement of the pointer. While the pointer is down, this includes everything on its path, so that a
    /// quick finger skips nothing. Returns the node that is under the pointer now.
    /// </summary>
    Node? FollowPointer()
    {
        if (!WasAlreadyDown) return UpdateHover(world.Input.FirstFinger.Point);
        Node? nodeUnderPointer = null;
        foreach (var point in world.Input.PointerPath) nodeUnderPointer = UpdateHover(point);
        return nodeUnderPointer;
    }

    /// <summary>Calls the hover hooks of the node under the pointer, and returns this node.</summary>
    Node? UpdateHover(Vector2 point)
    {
        var nodeUnderPointer = UpdateNodeUnder(world.Input.FirstFinger, point);
        world.Input.FirstFinger.Gesture.Hover(nodeUnderPointer);
        return nodeUnderPointer;
    }

    /// <summary>
    /// Sets the finger's <see cref="Finger.Element"/> to the control that it still holds at this screen point, or else to the UI element
    /// there. Returns this element, or else the object of the world there.
    /// </summary>
    Node? UpdateNodeUnder(Finger finger, Vector2 point)
    {
        var heldControl = finger.Gesture.FindHeldControl(point);
        finger.Element = heldControl ? heldControl : world.UI.FindElement(point);
        return finger.Element ? finger.Element : world.Viewport.FindObject(point);
    }

    /// <summary>Calls the hooks for a finger's presses, drags and clicks.</summary>
    /// <param name="target">The node that a press there would reach, or null.</param>
    void AdvanceGesture(Finger finger, Node? target)
    {
        pressRules.Apply(finger);
        var isIgnored = finger.Receiver is PressReceiver.Window or PressReceiver.Nobody;
        finger.Gesture.Advance(isIgnored ? null : target, canClick: !world.Input.IsInterrupted);
    }

    /// <summary>Handles an additional finger. It can press controls such as buttons, and tap objects, but not drag them.</summary>
    void AdvanceFurtherFinger(Finger finger)
    {
        var nodeUnderFinger = UpdateNodeUnder(finger, finger.Point);
        var controlNode = finger.Element ? finger.Element.GetInParents<Control>()?.Node : null;
        var target = controlNode ? controlNode : FindTappable(nodeUnderFinger);

        finger.Gesture.Hover(controlNode);
        world.Input.CurrentFinger = finger;
        AdvanceGesture(finger, target);
        world.Input.CurrentFinger = world.Input.FirstFinger;
        if (!finger.IsDown) finger.Gesture.Hover(null);
    }

    /// <summary>
    /// Returns the node that handles a tap on this node, or null. A component that follows the finger reads the position of the first one,
    /// so other fingers can't press its node.
    /// </summary>
    static Node? FindTappable(Node? nodeUnderFinger)
    {
        var node = Gesture.FindHandler(nodeUnderFinger, Hooks.Press | Hooks.Drag);
        if (!node) return null;
        // A component with drag hooks follows the finger. So does one with a release hook, which reads the finger's position in each update
        // until it is called.
        var followsFinger = node.HandlesAny(Hooks.Release | Hooks.Drag);
        return followsFinger ? null : node;
    }

    /// <summary>Presses, releases and clicks a control as its shortcut key is pressed and released.</summary>
    void AdvanceShortcut(Control control, Key key)
    {
        var node = control.Node;
        if (world.Input.Keys.WasPressed(key) && IsReachable(node)) node.Notify(static component => component.OnPointerPress());
        if (!world.Input.Keys.WasReleased(key) || !control.IsHeld) return;
        node.Notify(static component => component.OnPointerRelease());
        if (!world.Input.IsInterrupted) node.Notify(static component => component.OnPointerClick());
    }

    /// <summary>Returns whether a tap on the centre of a UI element would reach this element, and not something in front of it.</summary>
    bool IsReachable(Node element) => world.UI.FindElement(world.Viewport.ScreenPositionOf(element)) == element;
}
