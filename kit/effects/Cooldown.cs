namespace Whale.Kit;

/// <summary>Disables elements for a few seconds after a wrong answer.</summary>
sealed class Cooldown : Component
{
    const float Paleness = 0.45f, FadeSeconds = 0.2f;

    /// <summary>Smallest and largest diameter of the ring that shows the remaining time, in screen points.</summary>
    const float Smallest = 170, Largest = 360;

    readonly Ring ring = new() { EndFraction = 1 };

    /// <summary>One group for each disabled element. The group fades the element and blocks taps on it.</summary>
    Group[] groups = [];

    float left;

    /// <summary>Whether the countdown ring surrounds its target. If not, the ring appears where the player tapped.</summary>
    bool followsTarget;

    public required float Seconds { get; init; }
    public required Node[] Targets { get; init; }

    public static Cooldown Begin(World world, float seconds, params ReadOnlySpan<Entity> entities)
    {
        var nodes = new Node[entities.Length];
        for (var i = 0; i < nodes.Length; i++) nodes[i] = entities[i].ToNode();
        foreach (var other in world.FindAll<Cooldown>())
            if (other.Targets.Intersect(nodes).Any()) other.End();
        var node = Widgets.Overlay(world).AddChild("Rest");
        node.SiblingIndex = 0; // The ring is drawn beneath the cross that marks the wrong answer.
        return node.Add(new Cooldown { Seconds = seconds, Targets = nodes });
    }

    protected override void OnCreate()
    {
        left = Seconds;
        var size = Targets is [var node] ? VisibleArea.OfUI(node).Size * 1.15f : new(Largest);
        var width = MathF.Max(size.X, size.Y);
        followsTarget = width < Largest;
        ring.Size = new(followsTarget ? MathF.Max(width, Smallest) : Smallest);
        Node.Add(ring);
        var finger = Canvas.ScreenToCanvas(Input.PointerPosition);
        Node.LocalPosition2D = finger;
        if (Targets.Length > 1 && !IsTargetAt(finger)) ring.EndFraction = 0;
        Follow();
        groups = [.. Targets.Select(Disable)];
    }

    protected override void OnUpdate()
    {
        left -= Time.Delta;
        if (left <= 0)
        {
            End();
            return;
        }
        ring.StartFraction = 1 - left / Seconds;
        foreach (var group in groups) group.Alpha = float.Lerp(1, Paleness, MathF.Min(1, MathF.Min(left, Seconds - left) / FadeSeconds));
        if (Input.WasPointerPressed) Answer(Canvas.ScreenToCanvas(Input.PointerPosition));
        Follow();
    }

    void Answer(Vector2 finger)
    {
        if (!IsTargetAt(finger)) return;
        Node.LocalPosition2D = finger;
        ring.EndFraction = 1;
        Node.PunchScale();
    }

    bool IsTargetAt(Vector2 position) => Array.Exists(Targets, node => node && VisibleArea.OfUI(node).Contains(position));

    void Follow()
    {
        if (followsTarget && Targets[0]) Node.LocalPosition2D = Canvas.PositionOf(Targets[0]);
    }

    public void End() => Node.Destroy();

    protected override void OnDestroy()
    {
        foreach (var group in groups) group.Destroy();
    }

    static Group Disable(Node node)
    {
        node.GetOrAdd<Group>();
        return node.Add(new Group { IsInteractable = false });
    }
}
