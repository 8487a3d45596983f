namespace Whale.Kit;

/// <summary>Lets a thing of the interface be dragged. Where nobody takes it, it goes back.</summary>
/// <param name="drop">Hands it over to what lies there, and returns whether that took it.</param>
sealed class Drag(Func<bool> drop) : Component
{
    /// <summary>Over the rest of the interface.</summary>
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
        if (raised) Node.Position2D += Input.PointerMove;
    }

    protected override void OnPointerDragEnd()
    {
        Lower();
        if (drop()) home = null;
        else if (home is { } position) Node.MoveTo(position, 0.25f).Then(() => home = null);
    }

    protected override void OnDisable()
    {
        Lower();
        if (home is { } position) Node.LocalPosition2D = position;
        home = null;
    }

    /// <summary>What a thing of the interface touches; of several, what lies nearest to its middle.</summary>
    public static T? Reached<T>(Node node, IEnumerable<T> goals) where T : Entity
    {
        var own = OnScreen(node);
        return goals.Where(goal => own.Overlaps(OnScreen(goal.ToNode())))
            .MinBy(goal => Vector2.Distance(own.Center, OnScreen(goal.ToNode()).Center));
    }

    static Rect OnScreen(Node node)
    {
        var box = node.Get<Box>()!;
        return new(box.ToScreen(box.Corner), box.ToScreen(box.Corner + box.Size));
    }

    void Lower()
    {
        if (raised) raised.Destroy();
    }
}
