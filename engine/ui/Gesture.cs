namespace Whale.Engine;

/// <summary>Calls the pointer hooks of components for one finger.</summary>
/// <param name="isPointer">True for the mouse and for the first finger. False for all other fingers.</param>
sealed class Gesture(bool isPointer)
{
    /// <summary>A press becomes a drag when the finger has moved further than this, in screen points.</summary>
    const float DragStart = 12;

    Node? hovered;
    Node? pressed;
    Node? dragged;
    Vector2 pressPoint;
    bool isDragging;

    /// <summary>Returns whether the current press began on this node.</summary>
    public bool Presses(Node node) => pressed == node;

    /// <summary>Returns whether the current press began on this node, and the finger is over the node now.</summary>
    public bool Holds(Node node) => pressed == node && hovered == node;

    /// <param name="target">The node under the finger.</param>
    /// <param name="canClick">Whether lifting the finger counts as a click.</param>
    public void Advance(Finger finger, Node? target, bool canClick)
    {
        var isPressedAgain = finger.WasReleased && finger.IsDown;
        if (isPressedAgain) Release(canClick ? target : null);
        if (finger.WasPressed) Press(target, finger.Point);
        Drag(finger);
        if (finger.WasReleased && !isPressedAgain) Release(canClick ? target : null);
    }

    /// <param name="node">The node under the finger.</param>
    public void Hover(Node? node)
    {
        var target = Listener(node, Hooks.Hover);
        if (target == hovered) return;
        var left = hovered;
        hovered = target;
        Notify(left, static component => component.OnPointerLeave());
        Notify(target, static component => component.OnPointerEnter());
    }

    void Press(Node? target, Vector2 point)
    {
        (pressed, dragged) = (Listener(target, Hooks.Press), Listener(target, Hooks.Drag));
        (pressPoint, isDragging) = (point, false);
        Notify(pressed, static component => component.OnPointerPress());
    }

    void Drag(Finger finger)
    {
        if (!dragged) return;
        if (!isDragging && Vector2.Distance(finger.Point, pressPoint) > DragStart)
        {
            isDragging = true;
            if (pressed != dragged)
            {
                var left = pressed;
                pressed = null;
                Notify(left, static component => component.OnPointerRelease());
            }
            Notify(dragged, static component => component.OnPointerDragStart());
        }
        if (isDragging && finger.Delta != default) Notify(dragged, static component => component.OnPointerDrag());
    }

    void Release(Node? target)
    {
        var (wasPressed, wasDragged) = (pressed, isDragging ? dragged : null);
        (pressed, dragged, isDragging) = (null, null, false);
        Notify(wasPressed, static component => component.OnPointerRelease());
        if (wasPressed && wasPressed == Listener(target, Hooks.Press))
            Notify(wasPressed, static component => component.OnPointerClick());
        Notify(wasDragged, static component => component.OnPointerDragEnd());
    }

    Node? Listener(Node? node, Hooks hooks)
    {
        while (node && !node.Handles(hooks)) node = isPointer ? node.Parent : null;
        return node;
    }

    static void Notify(Node? node, Action<Component> hook)
    {
        if (node) node.Notify(hook);
    }
}
