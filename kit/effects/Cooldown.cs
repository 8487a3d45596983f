namespace Whale.Kit;

/// <summary>Disables elements for a few seconds after a wrong answer.</summary>
sealed class Cooldown : Component
{
    const float DisabledAlpha = 0.45f;
    const float FadeSeconds = 0.2f;

    // Diameter of the ring that shows the remaining time, in screen points.
    const float MinRingWidth = 170;
    const float MaxRingWidth = 360;

    readonly Ring ring = new() { EndFraction = 1 };

    /// <summary>One group for each disabled element. The group fades the element and blocks taps on it.</summary>
    FadeGroup[] groups = [];

    float secondsLeft;

    /// <summary>Whether the countdown ring surrounds its target. If not, the ring appears where the player tapped.</summary>
    bool followsTarget;

    public required float Seconds { get; init; }
    public required Node[] Targets { get; init; }

    public static Cooldown Begin(World world, float seconds, params ReadOnlySpan<Entity> entities)
    {
        var targets = new Node[entities.Length];
        for (var i = 0; i < targets.Length; i++) targets[i] = entities[i].ToNode();
        foreach (var other in world.FindAll<Cooldown>())
        {
            var sharesTargets = other.Targets.Intersect(targets).Any();
            if (sharesTargets) other.End();
        }

        var node = Widgets.Overlay(world).AddChild("Cooldown ring");
        node.SiblingIndex = 0; // The ring is drawn beneath the cross that marks the wrong answer.
        return node.Add(new Cooldown { Seconds = seconds, Targets = targets });
    }

    protected override void OnCreate()
    {
        secondsLeft = Seconds;
        ring.Size = new(MinRingWidth);
        if (Targets is [var onlyTarget]) TrySurround(onlyTarget);
        Node.Add(ring);

        var fingerPosition = Canvas.ScreenToCanvas(Input.PointerPosition);
        Node.LocalPosition2D = fingerPosition;
        // If several elements are disabled, the player may have tapped another one, such as a card that they have just turned over. The
        // ring stays hidden, so that it doesn't cover this card.
        var mayCoverOther = Targets.Length > 1 && !IsTargetAt(fingerPosition);
        if (mayCoverOther) ring.EndFraction = 0; // Nothing is left to draw.
        FollowTarget();
        groups = [.. Targets.Select(Disable)];
    }

    /// <summary>Makes the ring surround the target, unless the target is too large.</summary>
    void TrySurround(Node target)
    {
        var size = VisibleArea.OnCanvas(target).Size * 1.15f;
        var ringWidth = MathF.Max(MathF.Max(size.X, size.Y), MinRingWidth);
        followsTarget = ringWidth < MaxRingWidth;
        if (followsTarget) ring.Size = new(ringWidth);
    }

    protected override void OnUpdate()
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft <= 0)
        {
            End();
            return;
        }

        ring.StartFraction = 1 - secondsLeft / Seconds;
        // The targets fade out at the start of the cooldown, and in again at its end.
        var secondsFromStartOrEnd = MathF.Min(secondsLeft, Seconds - secondsLeft);
        var alpha = float.Lerp(1, DisabledAlpha, MathF.Min(1, secondsFromStartOrEnd / FadeSeconds));
        foreach (var group in groups) group.Alpha = alpha;
        if (Input.WasPointerPressed) ShowRingAt(Canvas.ScreenToCanvas(Input.PointerPosition));
        FollowTarget();
    }

    /// <summary>Shows the remaining time where the player taps a disabled target.</summary>
    void ShowRingAt(Vector2 fingerPosition)
    {
        if (!IsTargetAt(fingerPosition)) return;
        Node.LocalPosition2D = fingerPosition;
        ring.EndFraction = 1;
        Node.PunchScale();
    }

    bool IsTargetAt(Vector2 position) => Array.Exists(Targets, node => node && VisibleArea.OnCanvas(node).Contains(position));

    void FollowTarget()
    {
        if (followsTarget && Targets[0]) Node.LocalPosition2D = Canvas.PositionOf(Targets[0]);
    }

    public void End() => Node.Destroy();

    protected override void OnDestroy()
    {
        foreach (var group in groups) group.Destroy();
    }

    static FadeGroup Disable(Node node)
    {
        // Makes sure that the node has a permanent group before the temporary one, because FadeTo changes the first group.
        node.GetOrAdd<FadeGroup>();
        return node.Add(new FadeGroup { IsInteractable = false });
    }
}
