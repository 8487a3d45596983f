namespace Whale.Engine;

/// <summary>Calls the pointer hooks of components for one finger.</summary>
/// <param name="searchesAncestors">
/// Whether to search the ancestors of the node under the finger for one that handles the event, if the node itself doesn't. False for
/// further fingers, so that they can press a button on a list, but not drag the list.
/// </param>
sealed class Gesture(Finger finger, bool searchesAncestors)
{
    /// <summary>A press becomes a drag when the finger has moved further than this, in screen points.</summary>
    const float MinDragDistance = 12;

    /// <summary>
    /// Like <see cref="MinDragDistance"/>, for a press on a button in a list. Such a drag takes the press away from the button, and
    /// children's fingers slide while they tap.
    /// </summary>
    const float MinDragDistanceFromButton = 30;

    /// <summary>Like <see cref="MinDragDistanceFromButton"/>, but in millimetres. In a small window, this is the longer distance.</summary>
    const float MinDragMillimetresFromButton = 5;

    Node? hoveredNode;
    Node? pressedNode;

    /// <summary>The node that gets the drag hooks. They are called only once <see cref="isDragging"/> is true.</summary>
    Node? draggedNode;

    bool isDragging;
    Vector2 pressPoint;

    /// <summary>Whether the finger holds something that reacts to a press or a drag.</summary>
    public bool HoldsNode => pressedNode || draggedNode;

    /// <summary>
    /// Whether the finger holds a control that may act for as long as it is held, such as an arrow for steering. A button that acts when it
    /// is clicked doesn't count.
    /// </summary>
    public bool HoldsActiveControl
    {
        get
        {
            if (!pressedNode || !pressedNode.Get<Control>()) return false;
            var waitsForClick = pressedNode.Get<Button>() is { Clicked.IsEmpty: false };
            return !waitsForClick;
        }
    }

    /// <summary>Returns whether the current press began on this node.</summary>
    public bool BeganOn(Node node) => pressedNode == node;

    /// <summary>Returns whether the current press began on this node, and the finger is over the node now.</summary>
    public bool IsStillOn(Node node) => pressedNode == node && hoveredNode == node;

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
        var clickTarget = canClick ? target : null;
        // A frame can contain a press and a release, in either order. If the finger is down in the end, the release came first.
        var wasPressedAgain = finger.WasReleased && finger.IsDown;
        if (wasPressedAgain) ReleaseNode(clickTarget);
        if (finger.WasPressed) PressNode(target);
        DragNode();
        if (finger.WasReleased && !wasPressedAgain) ReleaseNode(clickTarget);
    }

    void PressNode(Node? target)
    {
        pressedNode = FindUsableHandler(target, Hooks.Press);
        draggedNode = FindUsableHandler(target, Hooks.Drag);
        // In a list that shows all its content, a press stays a press, however far the finger slides.
        if (draggedNode && draggedNode.Get<ScrollList>() is { CanScroll: false }) draggedNode = null;
        isDragging = false;
        pressPoint = finger.Point;
        if (pressedNode) pressedNode.World.Pointer.PressOncePerHand(pressedNode, finger);
    }

    void DragNode()
    {
        if (!draggedNode) return;
        if (!isDragging && Vector2.Distance(finger.Point, pressPoint) > DistanceUntilDrag(draggedNode)) StartDrag();
        if (isDragging && finger.Delta != default) Notify(draggedNode, static component => component.OnPointerDrag());
    }

    /// <summary>Returns how far the finger has to move until its press becomes a drag of this node, in screen points.</summary>
    float DistanceUntilDrag(Node node)
    {
        var isOnButton = pressedNode && pressedNode != node;
        if (!isOnButton) return MinDragDistance;
        var minDistance = node.World.Ruler.FromMillimetres(MinDragMillimetresFromButton);
        return MathF.Max(MinDragDistanceFromButton, minDistance);
    }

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

    void ReleaseNode(Node? clickTarget)
    {
        // The hooks below may start something new, so the gesture ends before they are called.
        var releasedNode = pressedNode;
        var droppedNode = isDragging ? draggedNode : null;
        pressedNode = null;
        draggedNode = null;
        isDragging = false;

        Notify(releasedNode, static component => component.OnPointerRelease());
        var isOnNode = releasedNode && releasedNode == FindUsableHandler(clickTarget, Hooks.Press);
        if (isOnNode) releasedNode!.World.Pointer.ClickOncePerHand(releasedNode, finger);
        Notify(droppedNode, static component => component.OnPointerDragEnd());
    }

    /// <summary>Like <see cref="FindHandler"/>, but returns null if the node belongs to a disabled <see cref="FadeGroup"/>.</summary>
    Node? FindUsableHandler(Node? target, Hooks hooks)
    {
        var handler = FindHandler(target, hooks);
        return handler && !FadeGroup.IsDisabled(handler) ? handler : null;
    }

    /// <summary>Returns the node that handles an event of the target, or null if none does.</summary>
    Node? FindHandler(Node? target, Hooks hooks)
    {
        var node = target;
        while (node && !node.HandlesAny(hooks)) node = searchesAncestors ? node.Parent : null;
        return node;
    }

    static void Notify(Node? node, Action<Component> hook)
    {
        if (node) node.Notify(hook);
    }
}
