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
        else if (home is { } place) Node.MoveTo(place, 0.25f).Then(() => home = null);
    }

    protected override void OnDisable()
    {
        Lower();
        if (home is { } place) Node.LocalPosition2D = place;
        home = null;
    }

    /// <summary>What a thing of the interface touches; of several, what lies nearest to its middle.</summary>
    public static T? Reached<T>(Node thing, IEnumerable<T> goals) where T : Entity
    {
        var own = OnScreen(thing);
        return goals.Where(goal => own.Overlaps(OnScreen(goal.ToNode())))
            .MinBy(goal => Vector2.Distance(own.Middle, OnScreen(goal.ToNode()).Middle));
    }

    static Rect OnScreen(Node thing)
    {
        var box = thing.Get<Box>()!;
        return new(box.ToScreen(box.Corner), box.ToScreen(box.Corner + box.Size));
    }

    void Lower()
    {
        if (raised) raised.Destroy();
    }
}
