namespace Whale.Engine;

/// <summary>Tells components what the pointer does to them, from the press to the release.</summary>
sealed class Gesture
{
    /// <summary>Screen points that a press may move and still be no drag.</summary>
    const float DragStart = 12;

    Node? hovered;
    Node? pressed;
    Node? dragged;
    Vector2 pressPoint;
    bool isDragging;

    /// <summary>Whether the pointer presses it and hasn't left it.</summary>
    public bool Holds(Node node) => pressed == node && hovered == node;

    /// <param name="target">What the pointer meets.</param>
    public void Advance(Input input, Node? target)
    {
        var press = input.PointerPress;
        var isPressedAgain = press.HasEnded && press.IsDown;
        if (isPressedAgain) Release(target);
        if (press.HasBegun) Press(target, input.Pointer);
        Drag(input);
        if (press.HasEnded && !isPressedAgain) Release(target);
    }

    /// <param name="met">What the pointer meets.</param>
    public void Hover(Node? met)
    {
        var target = Listener(met, Hooks.Hover);
        if (target == hovered) return;
        var left = hovered;
        hovered = target;
        Tell(left, static component => component.OnPointerLeave());
        Tell(target, static component => component.OnPointerEnter());
    }

    void Press(Node? target, Vector2 point)
    {
        (pressed, dragged) = (Listener(target, Hooks.Press), Listener(target, Hooks.Drag));
        (pressPoint, isDragging) = (point, false);
        Tell(pressed, static component => component.OnPointerPress());
    }

    void Drag(Input input)
    {
        if (!dragged) return;
        if (!isDragging && Vector2.Distance(input.Pointer, pressPoint) > DragStart)
        {
            isDragging = true;
            if (pressed != dragged)
            {
                Tell(pressed, static component => component.OnPointerRelease());
                pressed = null;
            }
            Tell(dragged, static component => component.OnPointerDragStart());
        }
        if (isDragging && input.PointerMove != default) Tell(dragged, static component => component.OnPointerDrag());
    }

    void Release(Node? target)
    {
        var (wasPressed, wasDragged) = (pressed, isDragging ? dragged : null);
        (pressed, dragged, isDragging) = (null, null, false);
        Tell(wasPressed, static component => component.OnPointerRelease());
        if (wasPressed && wasPressed == Listener(target, Hooks.Press))
            Tell(wasPressed, static component => component.OnPointerClick());
        Tell(wasDragged, static component => component.OnPointerDragEnd());
    }

    static Node? Listener(Node? node, Hooks hooks)
    {
        while (node && !node.Listens(hooks)) node = node.Parent;
        return node;
    }

    static void Tell(Node? node, Action<Component> hook)
    {
        if (node) node.Tell(hook);
    }
}
