namespace Whale.Kit;

/// <summary>
/// Lets the player drag a UI element onto a drop target. The element returns to its old position unless a drop target accepts it.
/// </summary>
/// <param name="drop">Called when the element is dropped. Returns whether a drop target has accepted it.</param>
sealed class Drag(Func<bool> drop) : Component
{
    /// <summary>Drawing order of the dragged element, above the rest of the UI.</summary>
    const int DraggedOrder = 800;

    /// <summary>Local position to which the element returns. Null unless the element is dragged or still on its way back.</summary>
    Vector2? startPosition;

    /// <summary>Draws the dragged element above the others.</summary>
    Canvas? topCanvas;

    protected override void OnPointerDragStart()
    {
        Node.StopTweens();
        startPosition ??= Node.LocalPosition2D;
        topCanvas = Node.Add(new Canvas { Order = DraggedOrder });
    }

    protected override void OnPointerDrag()
    {
        // If the element was hidden in the meantime, the canvas is gone, and the drag has ended.
        if (topCanvas) Node.Position2D += Input.PointerDelta;
    }

    protected override void OnPointerDragEnd()
    {
        RemoveTopCanvas();
        var wasAccepted = !Input.IsInterrupted && drop();
        if (wasAccepted) startPosition = null;
        else if (startPosition is { } position) Node.MoveToLocal(position, 0.25f).Then(() => startPosition = null);
    }

    protected override void OnDisable()
    {
        RemoveTopCanvas();
        if (startPosition is { } position) Node.LocalPosition2D = position;
        startPosition = null;
    }

    /// <summary>
    /// Returns the drop target that overlaps a UI element. If there are several, returns the one nearest to the element's centre.
    /// </summary>
    public static T? FindTarget<T>(Node node, IEnumerable<T> targets) where T : Entity
    {
        var area = ScreenAreaOf(node);
        var overlappingTargets = targets.Where(target => area.Overlaps(ScreenAreaOf(target.ToNode())));
        return overlappingTargets.MinBy(target => Vector2.Distance(area.Center, ScreenAreaOf(target.ToNode()).Center));
    }

    static Rect ScreenAreaOf(Node node)
    {
        var box = node.Get<Box>()!;
        return new(box.LocalToScreen(box.Corner), box.LocalToScreen(box.Corner + box.Size));
    }

    void RemoveTopCanvas()
    {
        if (topCanvas) topCanvas.Destroy();
    }
}
