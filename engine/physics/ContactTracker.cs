namespace Whale.Engine;

/// <summary>
/// Tracks which colliders touch. After each step, the components on both sides are notified that a contact has started, continues or has
/// ended.
/// </summary>
sealed class ContactTracker
{
    /// <summary>The contacts of this step.</summary>
    List<TrackedContact> contacts = [];

    /// <summary>The contacts of the last step, sorted by their keys.</summary>
    List<TrackedContact> previousContacts = [];

    /// <param name="Normal">Points from the second collider to the first.</param>
    /// <param name="IsStartReported">Whether the components on both sides have been notified of the start of this contact.</param>
    readonly record struct TrackedContact(
        Side First, Side Second, Vector3 Point, Vector3 Normal, bool IsSolid, float Impulse, bool IsStartReported = false)
    {
        /// <summary>Identifies the two colliders: the ID of the first is in the upper 32 bits, and that of the second in the lower.</summary>
        public long Key { get; } = ((long)First.ContactId << 32) | (uint)Second.ContactId;

        public bool AreBothActive => First.Collider.IsActive && Second.Collider.IsActive;
    }

    /// <summary>
    /// One of the two colliders of a contact. The body and the ID are stored, because they may have changed by the time the contact ends.
    /// </summary>
    readonly record struct Side(Collider Collider, Body? Body, int ContactId)
    {
        public static Side Of(Collider collider) => new(collider, collider.Body, collider.ContactId);
    }

    /// <summary>Records a contact between two colliders.</summary>
    /// <param name="normal">Points from the second collider to the first.</param>
    public void Add(Collider first, Collider second, Vector3 point, Vector3 normal, bool isSolid, float impulse = 0)
    {
        // The same two colliders need the same key, whichever of them comes first.
        var isInOrder = first.ContactId <= second.ContactId;
        var contact = isInOrder
            ? new TrackedContact(Side.Of(first), Side.Of(second), point, normal, isSolid, impulse)
            : new TrackedContact(Side.Of(second), Side.Of(first), point, -normal, isSolid, impulse);
        contacts.Add(contact);
    }

    /// <summary>Notifies components of the contacts in this step. They may create, move, disable and destroy anything.</summary>
    public void Notify()
    {
        contacts.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        MergeDuplicates();
        CompareWithPreviousStep();
        for (var i = 0; i < contacts.Count; i++)
        {
            var contact = contacts[i];
            // A component that was notified before may have disabled one of the colliders.
            if (!contact.AreBothActive) continue;
            // `Hooks.Contact` is for contacts that continue.
            var hook = contact.IsStartReported ? Hooks.Contact : Hooks.ContactStart;
            contacts[i] = contact with { IsStartReported = true }; // for the next step
            NotifyBothSides(contact, hook);
        }
        (contacts, previousContacts) = (previousContacts, contacts);
        contacts.Clear();
    }

    /// <summary>Removes all contacts. Call this between two steps, when there are only those of the last step.</summary>
    public void Clear() => previousContacts.Clear();

    /// <summary>Keeps one contact for each two colliders, with the sum of the impulses.</summary>
    void MergeDuplicates()
    {
        var keptCount = 0;
        for (var i = 0; i < contacts.Count; i++)
        {
            var contact = contacts[i];
            if (keptCount > 0 && contacts[keptCount - 1].Key == contact.Key)
            {
                var kept = contacts[keptCount - 1];
                contacts[keptCount - 1] = kept with { Impulse = kept.Impulse + contact.Impulse };
            }
            else
            {
                contacts[keptCount] = contact;
                keptCount++;
            }
        }
        contacts.RemoveRange(keptCount, contacts.Count - keptCount);
    }

    /// <summary>Notifies components of ended contacts, and marks the contacts that continue.</summary>
    void CompareWithPreviousStep()
    {
        // Both lists are sorted by their keys, so the search for each contact continues where the last one ended.
        var i = 0;
        foreach (var previous in previousContacts)
        {
            while (i < contacts.Count && contacts[i].Key < previous.Key) i++;
            var continues = i < contacts.Count && contacts[i].Key == previous.Key;
            if (continues) contacts[i] = contacts[i] with { IsStartReported = previous.IsStartReported };
            else if (previous.IsStartReported) NotifyBothSides(previous, Hooks.ContactEnd);
        }
    }

    static void NotifyBothSides(TrackedContact contact, Hooks hook)
    {
        var first = contact.First.Collider;
        var second = contact.Second.Collider;
        Notify(contact.First, hook, new Contact(first, second, contact.Point, contact.Normal, contact.IsSolid, contact.Impulse));
        Notify(contact.Second, hook, new Contact(second, first, contact.Point, -contact.Normal, contact.IsSolid, contact.Impulse));
    }

    /// <summary>Notifies the components on the collider's node and on its body's node.</summary>
    static void Notify(Side side, Hooks hook, Contact contact)
    {
        var node = side.Collider.Node;
        node.NotifyContact(hook, contact);
        if (side.Body && side.Body.Node != node) side.Body.Node.NotifyContact(hook, contact);
    }
}
