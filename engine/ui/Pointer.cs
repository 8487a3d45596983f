namespace Whale.Engine;

/// <summary>
/// Lets each finger press, drag and click what is under it: the topmost UI element, or else the topmost object of the world. The pointer is
/// the first finger or the mouse.
/// </summary>
public sealed class Pointer
{
    /// <summary>
    /// Maximum time in seconds between the two presses of a double click. Small children take almost this long. With a higher value, an older
    /// child would miss the first tap on a new page.
    /// </summary>
    public const float DoubleClickSeconds = 0.5f;

    readonly World world;
    readonly PressRules pressRules;

    internal Pointer(World world)
    {
        this.world = world;
        pressRules = new PressRules(world);
    }

    /// <summary>Whether a UI element is under the pointer.</summary>
    public bool IsOverUI => world.Input.FirstFinger.IsOverUI;

    /// <summary>The point of a 2D world that lies under the pointer. For its position on the screen, use <see cref="Input"/>.</summary>
    public Vector2 PositionInWorld => world.Viewport.ScreenToWorld(world.Input.PointerPosition);

    /// <summary>Whether the pointer is held down outside the UI. Even a very short tap counts for one frame.</summary>
    public bool IsHeldInWorld => IsInWorld(world.Input.FirstFinger);

    /// <summary>Whether the pointer was pressed outside the UI in this frame.</summary>
    public bool WasPressedInWorld => world.Input.WasPointerPressed && !IsOverUI;

    /// <summary>
    /// Like <see cref="WasPressedInWorld"/>, but also true for further fingers, because two thumbs may take turns, and the first finger may
    /// be a hand that rests on a button. If a child taps with several fingers of a hand, only the first one counts.
    /// </summary>
    public bool WasTapped => FingersInWorld.Any(static finger => finger is { WasPressed: true, FollowsAnother: false });

    /// <summary>Like <see cref="WasTapped"/>, but also true for the space bar. For games with a single action and no button.</summary>
    public bool WasTapOrSpacePressed => WasTapped || world.Input.WasPressed(Key.Space);

    /// <summary>Whether a finger outside the UI or the space bar is down. Even a very short tap counts for one frame.</summary>
    public bool IsTapOrSpaceHeld => WasTapOrSpacePressed || FingersInWorld.Any() || world.Input.IsHeld(Key.Space);

    /// <summary>
    /// All fingers that are down outside the UI, for games that use several. A pressed mouse button counts as a finger.
    /// </summary>
    public IEnumerable<Finger> FingersInWorld => world.Input.Fingers.Where(IsInWorld);

    /// <summary>UI element under the pointer, or null.</summary>
    internal Node? Element { get; private set; }

    /// <summary>
    /// Whether the pointer was already down in the last frame. This includes a pointer that is released now, because it wasn't pressed in
    /// this frame.
    /// </summary>
    bool WasAlreadyDown => world.Input.FirstFinger is { WasPressed: false } finger && (finger.IsDown || finger.WasReleased);

    /// <summary>
    /// Returns whether the game sees a finger outside the UI. Even a very short tap counts for one frame. A thumb that slides off a button
    /// or pulls a joystick far doesn't touch the world.
    /// </summary>
    static bool IsInWorld(Finger finger)
    {
        var isTouching = finger.IsDown || finger.WasPressed;
        return isTouching && finger.IsForGame && !finger.IsOverUI && !finger.Gesture.PressedControl;
    }

    /// <summary>
    /// Returns the finger whose press began on this node, or null if there is none. If there are several, returns the one that came down
    /// first, so that another finger of the same hand doesn't move a joystick.
    /// </summary>
    internal Finger? FingerOn(Node node) =>
        world.Input.Fingers.Where(finger => finger.Gesture.BeganOn(node)).MinBy(static finger => finger.PressTime);

    /// <summary>Returns whether any finger is holding this node down.</summary>
    internal bool IsHeld(Node node) => world.Input.Fingers.Any(finger => finger.Gesture.IsStillOn(node));

    // ---- Calling the hooks in each frame ----

    internal void Advance()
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
        AdvanceGesture(world.Input.FirstFinger, Element, target: nodeUnderPointer);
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
        Element = FindElement(world.Input.FirstFinger, point);
        world.Input.FirstFinger.IsOverUI = Element;
        var nodeUnderPointer = Element ? Element : world.Viewport.FindObject(point);
        world.Input.FirstFinger.Gesture.Hover(nodeUnderPointer);
        return nodeUnderPointer;
    }

    /// <summary>Returns the control that the finger still holds at this screen point, or else the UI element there.</summary>
    Node? FindElement(Finger finger, Vector2 point)
    {
        var heldControl = finger.Gesture.FindHeldControl(point);
        return heldControl ? heldControl : world.UI.FindElement(point);
    }

    /// <summary>Calls the hooks for a finger's presses, drags and clicks.</summary>
    /// <param name="element">The UI element under the finger, or null.</param>
    /// <param name="target">The node that a press there would reach, or null.</param>
    void AdvanceGesture(Finger finger, Node? element, Node? target)
    {
        pressRules.Apply(finger, element);
        var isIgnored = finger.Receiver is PressReceiver.Window or PressReceiver.Nobody;
        finger.Gesture.Advance(isIgnored ? null : target, canClick: !world.Input.IsInterrupted);
    }

    /// <summary>Handles an additional finger. It can press controls such as buttons, and tap objects, but not drag them.</summary>
    void AdvanceFurtherFinger(Finger finger)
    {
        var element = FindElement(finger, finger.Point);
        finger.IsOverUI = element;
        var controlNode = element ? element.GetInParents<Control>()?.Node : null;
        var nodeUnderFinger = element ? element : world.Viewport.FindObject(finger.Point);
        var target = controlNode ? controlNode : FindTappable(nodeUnderFinger);

        finger.Gesture.Hover(controlNode);
        world.Input.CurrentFinger = finger;
        AdvanceGesture(finger, element, target);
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
