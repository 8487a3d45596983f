namespace Whale.Engine;

/// <summary>
/// Tracks which colliders touch. After each step, the components on both sides are notified that a contact has started, continues or has
/// ended.
/// </summary>
sealed class ContactTracker
{
    List<Touch> now = [];
    List<Touch> before = [];

    /// <param name="IsKnown">Whether the components on both sides have been notified of the start of this contact.</param>
    readonly record struct Touch(
        Side First, Side Second, Vector3 Point, Vector3 Normal, bool IsSolid, float Impulse, bool IsKnown = false)
    {
        public long Key { get; } = (long)First.ActivationId << 32 | (uint)Second.ActivationId;
        public bool IsPossible => First.Collider.IsActive && Second.Collider.IsActive;
    }

    /// <summary>One of the two colliders of a contact.</summary>
    readonly record struct Side(Collider Collider, Body? Body, int ActivationId);

    /// <summary>Records a contact between two colliders.</summary>
    /// <param name="normal">Points from the second collider to the first.</param>
    public void Add(Collider first, Collider second, Vector3 point, Vector3 normal, bool isSolid, float impulse = 0)
    {
        if (first.ActivationId > second.ActivationId) (first, second, normal) = (second, first, -normal);
        now.Add(new Touch(
            new Side(first, first.Body, first.ActivationId), new Side(second, second.Body, second.ActivationId), point, normal, isSolid, impulse));
    }

    /// <summary>Notifies components of the contacts in this step. They may create, move, disable and destroy anything.</summary>
    public void Notify()
    {
        now.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        NotifyEnds();
        for (var i = 0; i < now.Count; i++)
        {
            var touch = now[i];
            if (!touch.IsPossible) continue;
            now[i] = touch with { IsKnown = true };
            Notify(touch, touch.IsKnown ? Hooks.Contact : Hooks.ContactStart);
        }
        (now, before) = (before, now);
        now.Clear();
    }

    public void Clear() => before.Clear();

    /// <summary>Notifies components of ended contacts, and marks the contacts that continue.</summary>
    void NotifyEnds()
    {
        var (kept, next) = (0, 0);
        foreach (var old in before)
        {
            while (next < now.Count && now[next].Key < old.Key) Keep(now[next++]);
            if (next < now.Count && now[next].Key == old.Key) Keep(now[next++] with { IsKnown = old.IsKnown });
            else if (old.IsKnown) Notify(old, Hooks.ContactEnd);
        }
        while (next < now.Count) Keep(now[next++]);
        now.RemoveRange(kept, now.Count - kept);

        void Keep(Touch touch)
        {
            if (kept == 0 || now[kept - 1].Key != touch.Key) now[kept++] = touch;
            else now[kept - 1] = now[kept - 1] with { Impulse = now[kept - 1].Impulse + touch.Impulse };
        }
    }

    static void Notify(Touch touch, Hooks hook)
    {
        var (first, second) = (touch.First, touch.Second);
        Notify(first, hook, new Contact(first.Collider, second.Collider, touch.Point, touch.Normal, touch.IsSolid, touch.Impulse));
        Notify(second, hook, new Contact(second.Collider, first.Collider, touch.Point, -touch.Normal, touch.IsSolid, touch.Impulse));
    }

    static void Notify(Side side, Hooks hook, Contact contact)
    {
        var node = side.Collider.Node;
        node.Notify(hook, contact);
        if (side.Body && side.Body.Node != node) side.Body.Node.Notify(hook, contact);
    }
}
