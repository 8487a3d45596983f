namespace Whale.Engine;

/// <summary>Calls the pointer hooks of components for one finger.</summary>
sealed class Gesture(Finger finger)
{
    /// <summary>A press becomes a drag when the finger has moved further than this, in screen points.</summary>
    const float MinDragDistance = 12;

    /// <summary>The fingers of small children slide by up to this many screen points while they tap.</summary>
    const float MaxTapSlide = 40;

    /// <summary>Like <see cref="MaxTapSlide"/>, but in millimetres. In a small window, this is the longer distance.</summary>
    const float MaxTapSlideMillimetres = 5;

    Node? hoveredNode;
    Node? pressedNode;

    /// <summary>The node that gets the drag hooks. They are called only once <see cref="isDragging"/> is true.</summary>
    Node? draggedNode;

    bool isDragging;
    Vector2 pressPoint;

    /// <summary>Whether the finger holds something that reacts to a press or a drag.</summary>
    public bool HoldsNode => pressedNode || draggedNode;

    /// <summary>
    /// The control on which the press began, or null. The finger may have left it. After a new press, this is still the previous control
    /// until <see cref="Advance"/> is called.
    /// </summary>
    public Control? PressedControl => pressedNode ? pressedNode.Get<Control>() : null;

    /// <summary>Distance between the finger and the point where it came down, in screen points.</summary>
    float DistanceFromPress => Vector2.Distance(finger.Point, pressPoint);

    /// <summary>
    /// Whether the finger holds a control that may act for as long as it is held, such as an arrow for steering. A button that acts when it
    /// is clicked doesn't count.
    /// </summary>
    public bool HoldsActiveControl
    {
        get
        {
            if (!PressedControl) return false;
            var waitsForClick = PressedControl is Button { Clicked.IsEmpty: false };
            return !waitsForClick;
        }
    }

    /// <summary>Returns whether the current press began on this node.</summary>
    public bool BeganOn(Node node) => pressedNode == node;

    /// <summary>Returns whether the current press began on this node, and the finger is over the node now.</summary>
    public bool IsStillOn(Node node) => pressedNode == node && hoveredNode == node;

    /// <summary>
    /// Returns the control that the finger still holds when it is at this screen point, or null. The finger may slide off the control as
    /// far as it does during a tap.
    /// </summary>
    public Node? FindHeldControl(Vector2 point)
    {
        var isControlOutdated = finger.WasPressed;
        if (isControlOutdated || !PressedControl || !PressedControl.IsHeld) return null;
        var node = PressedControl.Node;
        return node.Get<Box>()!.Contains(point, margin: MaxSlideIn(node.World)) ? node : null;
    }

    /// <param name="target">The node under the finger.</param>
    public void Hover(Node? target)
    {
        var enteredNode = FindHandler(target, Hooks.Hover);
        if (enteredNode == hoveredNode) return;
        var leftNode = hoveredNode;
        hoveredNode = enteredNode;
        Notify(leftNode, static component => component.OnPointerLeave());
        Notify(enteredNode, static component => component.OnPointerEnter());
    }

    /// <param name="target">The node under the finger.</param>
    /// <param name="canClick">Whether lifting the finger counts as a click.</param>
    public void Advance(Node? target, bool canClick)
    {
        // A frame can contain a press and a release, in either order. If the finger is down in the end, the release came first.
        var wasPressedAgain = finger.WasReleased && finger.IsDown;
        if (wasPressedAgain) ReleaseNode(target, canClick);
        if (finger.WasPressed) PressNode(target);
        DragNode();
        if (finger.WasReleased && !wasPressedAgain) ReleaseNode(target, canClick);
    }

    void PressNode(Node? target)
    {
        pressedNode = FindUsableHandler(target, Hooks.Press);
        draggedNode = FindDraggableNode(target);
        isDragging = false;
        pressPoint = finger.Point;
        if (pressedNode) pressedNode.World.HandRules.PressOnce(pressedNode, finger);
    }

    /// <summary>Returns the node that the finger can drag from here, or null.</summary>
    Node? FindDraggableNode(Node? target)
    {
        var node = FindUsableHandler(target, Hooks.Drag);
        if (!node) return null;
        // A further finger can press a button on a list, but not drag the list.
        var isPointer = finger == node.World.Input.FirstFinger;
        if (!isPointer && node != target) return null;
        // In a list that shows all its content, a press stays a press, however far the finger slides.
        return node.Get<ScrollList>() is { CanScroll: false } ? null : node;
    }

    void DragNode()
    {
        if (!draggedNode) return;
        if (!isDragging && HasMovedEnoughToDrag(draggedNode)) StartDrag();
        if (isDragging && finger.Delta != default) Notify(draggedNode, static component => component.OnPointerDrag());
    }

    bool HasMovedEnoughToDrag(Node node)
    {
        // For example, the player has pressed a button on a list. A drag of the list would take the press away from the button.
        var isOnButton = pressedNode && pressedNode != node;
        return isOnButton ? !IsTap(node.World) : DistanceFromPress > MinDragDistance;
    }

    /// <summary>Returns whether the finger has moved by no more than a child's finger does during a tap.</summary>
    bool IsTap(World world) => DistanceFromPress <= MaxSlideIn(world);

    /// <summary>Returns how far a child's finger may slide during a tap, in screen points.</summary>
    static float MaxSlideIn(World world) => MathF.Max(MaxTapSlide, world.Ruler.FromMillimetres(MaxTapSlideMillimetres));

    void StartDrag()
    {
        isDragging = true;
        // For example, the player has pressed a button on a list and now drags the list. This must not click the button.
        if (pressedNode != draggedNode)
        {
            var releasedNode = pressedNode;
            pressedNode = null;
            Notify(releasedNode, static component => component.OnPointerRelease());
        }
        Notify(draggedNode, static component => component.OnPointerDragStart());
    }

    void ReleaseNode(Node? target, bool canClick)
    {
        // The hooks below may start something new, so the gesture ends before they are called.
        var releasedNode = pressedNode;
        var droppedNode = isDragging ? draggedNode : null;
        pressedNode = null;
        draggedNode = null;
        isDragging = false;

        Notify(releasedNode, static component => component.OnPointerRelease());
        Notify(droppedNode, static component => component.OnPointerDragEnd());
        if (releasedNode && canClick) ClickNode(releasedNode, target, wasDragged: droppedNode);
    }

    /// <summary>Clicks the node on which the press began, if the press also ends there and wasn't a drag.</summary>
    void ClickNode(Node node, Node? target, bool wasDragged)
    {
        var isTap = IsTap(node.World);
        if (wasDragged && !isTap) return;
        // A tap near the edge of a small node may end beside it, and still counts for the node.
        var endNode = isTap ? node : target;
        if (node == FindUsableHandler(endNode, Hooks.Press)) node.World.HandRules.ClickOnce(node, finger);
    }

    /// <summary>Like <see cref="FindHandler"/>, but returns null if the node belongs to a disabled <see cref="FadeGroup"/>.</summary>
    static Node? FindUsableHandler(Node? target, Hooks hooks)
    {
        var handler = FindHandler(target, hooks);
        return handler && !FadeGroup.IsDisabled(handler) ? handler : null;
    }

    /// <summary>
    /// Returns the node that handles one of these hooks: the target, or else its nearest ancestor that does. Returns null if there is none.
    /// </summary>
    public static Node? FindHandler(Node? target, Hooks hooks)
    {
        var node = target;
        while (node && !node.HandlesAny(hooks)) node = node.Parent;
        return node;
    }

    static void Notify(Node? node, Action<Component> hook)
    {
        if (node) node.Notify(hook);
    }
}
