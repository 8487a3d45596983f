namespace Whale.Engine;

/// <summary>Calls the pointer hooks of components for one finger.</summary>
/// <param name="callsAncestors">Whether a hook that the touched node lacks is called on its nearest ancestor that has it.</param>
sealed class Gesture(bool callsAncestors)
{
    /// <summary>A press becomes a drag when the finger has moved further than this, in screen points.</summary>
    const float MinDragDistance = 12;

    Node? hoveredNode;
    Node? pressedNode;

    /// <summary>The node that gets the drag hooks. They are called only once <see cref="isDragging"/> is true.</summary>
    Node? draggedNode;

    bool isDragging;
    Vector2 pressPoint;

    /// <summary>Returns whether the current press began on this node.</summary>
    public bool Presses(Node node) => pressedNode == node;

    /// <summary>Returns whether the current press began on this node, and the finger is over the node now.</summary>
    public bool Holds(Node node) => pressedNode == node && hoveredNode == node;

    /// <param name="node">The node under the finger.</param>
    public void Hover(Node? node)
    {
        var enteredNode = FindHandler(node, Hooks.Hover);
        if (enteredNode == hoveredNode) return;
        var leftNode = hoveredNode;
        hoveredNode = enteredNode;
        Notify(leftNode, static component => component.OnPointerLeave());
        Notify(enteredNode, static component => component.OnPointerEnter());
    }

    /// <param name="target">The node under the finger.</param>
    /// <param name="canClick">Whether lifting the finger counts as a click.</param>
    public void Advance(Finger finger, Node? target, bool canClick)
    {
        var clickTarget = canClick ? target : null;
        // A frame can contain a press and a release, in either order. The later one decides whether the finger is down now.
        var wasReleasedFirst = finger.WasReleased && finger.IsDown;
        if (wasReleasedFirst) Release(clickTarget);
        if (finger.WasPressed) Press(target, finger.Point);
        Drag(finger);
        if (finger.WasReleased && !wasReleasedFirst) Release(clickTarget);
    }

    void Press(Node? target, Vector2 point)
    {
        pressedNode = FindHandler(target, Hooks.Press);
        draggedNode = FindHandler(target, Hooks.Drag);
        isDragging = false;
        pressPoint = point;
        Notify(pressedNode, static component => component.OnPointerPress());
    }

    void Drag(Finger finger)
    {
        if (!draggedNode) return;
        if (!isDragging && Vector2.Distance(finger.Point, pressPoint) > MinDragDistance) StartDrag();
        if (isDragging && finger.Delta != default) Notify(draggedNode, static component => component.OnPointerDrag());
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

    void Release(Node? clickTarget)
    {
        // The hooks below may start something new, so the gesture ends before they are called.
        var releasedNode = pressedNode;
        var droppedNode = isDragging ? draggedNode : null;
        pressedNode = null;
        draggedNode = null;
        isDragging = false;

        Notify(releasedNode, static component => component.OnPointerRelease());
        var isClick = releasedNode && releasedNode == FindHandler(clickTarget, Hooks.Press);
        if (isClick) Notify(releasedNode, static component => component.OnPointerClick());
        Notify(droppedNode, static component => component.OnPointerDragEnd());
    }

    /// <summary>Returns the node that gets the event of a touched node, or null if none handles it.</summary>
    Node? FindHandler(Node? touchedNode, Hooks hooks)
    {
        var node = touchedNode;
        while (node && !node.HandlesAny(hooks)) node = callsAncestors ? node.Parent : null;
        return node;
    }

    static void Notify(Node? node, Action<Component> hook)
    {
        if (node) node.Notify(hook);
    }
}
