namespace Whale.Kit;

/// <summary>
/// Lets the player drag a UI element onto a drop target. The element returns to its old position unless a drop target accepts it.
/// </summary>
/// <param name="drop">Called when the element is dropped. Returns whether a drop target has accepted it.</param>
sealed class Drag(Func<bool> drop) : Component
{
    /// <summary>Drawing order of the dragged element, above the rest of the UI.</summary>
    const int Order = 800;

    Vector2? home;
    Canvas? raised;

    protected override void OnPointerDragStart()
    {
        Node.StopTweens();
        home ??= Node.LocalPosition2D;
        raised = Node.Add(new Canvas { Order = Order });
    }

    protected override void OnPointerDrag()
    {
        if (raised) Node.Position2D += Input.PointerDelta;
    }

    protected override void OnPointerDragEnd()
    {
        Lower();
        if (!Input.IsInterrupted && drop()) home = null;
        else if (home is { } position) Node.MoveToLocal(position, 0.25f).Then(() => home = null);
    }

    protected override void OnDisable()
    {
        Lower();
        if (home is { } position) Node.LocalPosition2D = position;
        home = null;
    }

    /// <summary>
    /// Returns the drop target that overlaps a UI element. If there are several, returns the one nearest to the element's centre.
    /// </summary>
    public static T? Reached<T>(Node node, IEnumerable<T> targets) where T : Entity
    {
        var own = OnScreen(node);
        return targets.Where(target => own.Overlaps(OnScreen(target.ToNode())))
            .MinBy(target => Vector2.Distance(own.Center, OnScreen(target.ToNode()).Center));
    }

    static Rect OnScreen(Node node)
    {
        var box = node.Get<Box>()!;
        return new(box.LocalToScreen(box.Corner), box.LocalToScreen(box.Corner + box.Size));
    }

    void Lower()
    {
        if (raised) raised.Destroy();
    }
}
