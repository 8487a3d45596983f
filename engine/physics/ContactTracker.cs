namespace Whale.Engine;

/// <summary>
/// Tracks which colliders touch. After each step, the components on both sides are notified that a contact has started, continues or has
/// ended.
/// </summary>
sealed class ContactTracker
{
    /// <summary>The contacts of this step.</summary>
    List<Touch> touches = [];

    /// <summary>The contacts of the last step, sorted by their keys.</summary>
    List<Touch> previousTouches = [];

    /// <param name="Normal">Points from the second collider to the first.</param>
    /// <param name="IsKnown">Whether the components on both sides have been notified of the start of this contact.</param>
    readonly record struct Touch(
        Side First, Side Second, Vector3 Point, Vector3 Normal, bool IsSolid, float Impulse, bool IsKnown = false)
    {
        /// <summary>Identifies the two colliders.</summary>
        public long Key { get; } = (long)First.ActivationId << 32 | (uint)Second.ActivationId;

        public bool AreBothActive => First.Collider.IsActive && Second.Collider.IsActive;
    }

    /// <summary>
    /// One of the two colliders of a contact. The body and the ID are stored, because they may have changed by the time the contact ends.
    /// </summary>
    readonly record struct Side(Collider Collider, Body? Body, int ActivationId)
    {
        public static Side Of(Collider collider) => new(collider, collider.Body, collider.ActivationId);
    }

    /// <summary>Records a contact between two colliders.</summary>
    /// <param name="normal">Points from the second collider to the first.</param>
    public void Add(Collider first, Collider second, Vector3 point, Vector3 normal, bool isSolid, float impulse = 0)
    {
        // The same two colliders need the same key, whichever of them comes first.
        var isInOrder = first.ActivationId <= second.ActivationId;
        var touch = isInOrder
            ? new Touch(Side.Of(first), Side.Of(second), point, normal, isSolid, impulse)
            : new Touch(Side.Of(second), Side.Of(first), point, -normal, isSolid, impulse);
        touches.Add(touch);
    }

    /// <summary>Notifies components of the contacts in this step. They may create, move, disable and destroy anything.</summary>
    public void Notify()
    {
        touches.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        MergeDuplicates();
        NotifyEnds();
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            // A component that was notified before may have disabled one of the colliders.
            if (!touch.AreBothActive) continue;
            touches[i] = touch with { IsKnown = true };
            NotifyBothSides(touch, touch.IsKnown ? Hooks.Contact : Hooks.ContactStart);
        }
        (touches, previousTouches) = (previousTouches, touches);
        touches.Clear();
    }

    public void Clear() => previousTouches.Clear();

    /// <summary>Keeps one contact for each two colliders, with the sum of the impulses.</summary>
    void MergeDuplicates()
    {
        var keptCount = 0;
        for (var i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (keptCount > 0 && touches[keptCount - 1].Key == touch.Key)
            {
                var kept = touches[keptCount - 1];
                touches[keptCount - 1] = kept with { Impulse = kept.Impulse + touch.Impulse };
            }
            else
            {
                touches[keptCount] = touch;
                keptCount++;
            }
        }
        touches.RemoveRange(keptCount, touches.Count - keptCount);
    }

    /// <summary>Notifies components of ended contacts, and marks the contacts that continue.</summary>
    void NotifyEnds()
    {
        // Both lists are sorted by their keys, so the search for each contact continues where the last one ended.
        var i = 0;
        foreach (var previous in previousTouches)
        {
            while (i < touches.Count && touches[i].Key < previous.Key) i++;
            var continues = i < touches.Count && touches[i].Key == previous.Key;
            if (continues) touches[i] = touches[i] with { IsKnown = previous.IsKnown };
            else if (previous.IsKnown) NotifyBothSides(previous, Hooks.ContactEnd);
        }
    }

    static void NotifyBothSides(Touch touch, Hooks hook)
    {
        var first = touch.First.Collider;
        var second = touch.Second.Collider;
        Notify(touch.First, hook, new Contact(first, second, touch.Point, touch.Normal, touch.IsSolid, touch.Impulse));
        Notify(touch.Second, hook, new Contact(second, first, touch.Point, -touch.Normal, touch.IsSolid, touch.Impulse));
    }

    /// <summary>Notifies the components on the collider's node and on its body's node.</summary>
    static void Notify(Side side, Hooks hook, Contact contact)
    {
        var node = side.Collider.Node;
        node.Notify(hook, contact);
        if (side.Body && side.Body.Node != node) side.Body.Node.Notify(hook, contact);
    }
}
