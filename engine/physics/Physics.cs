using System.Numerics;
using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>What the physics of the plane and that of space share: who touches whom, and what lies along a ray.</summary>
public abstract class Physics
{
    readonly List<Place> places = [];
    int lastNumber;

    /// <summary>Where a collider lies. The list is kept from left to right, so that only neighbours need a closer look.</summary>
    record struct Place(Collider Collider, Body? Body, Bounds Bounds);

    /// <summary>Whether anything moves and touches by itself.</summary>
    public bool IsOn { get; set; } = true;

    private protected Touches Touches { get; } = new();

    internal void Add(Collider collider)
    {
        collider.Number = ++lastNumber;
        places.Add(new Place(collider, null, Bounds.Nothing));
    }

    internal void Remove(Collider collider) => places.RemoveAt(places.FindIndex(place => place.Collider == collider));

    internal virtual void Restore()
    {
        IsOn = true;
        Touches.Clear();
    }

    // ---- One step ----

    /// <summary>Before the fixed steps of a frame.</summary>
    internal abstract void Begin();

    /// <param name="frameShare">How much of the frame is over at the end of this step.</param>
    internal void Step(float seconds, float frameShare)
    {
        if (!IsOn) return;
        Follow();
        Move(seconds, frameShare);
        Follow();
        FindOverlaps();
        Touches.Tell();
    }

    /// <summary>After the fixed steps of a frame: nodes are shown on their way, so that they move evenly at any frame rate.</summary>
    /// <param name="stepShare">How much of the next step is over.</param>
    internal abstract void Show(float stepShare);

    private protected abstract void Move(float seconds, float frameShare);

    void Follow()
    {
        foreach (ref var place in CollectionsMarshal.AsSpan(places))
        {
            place.Body = place.Collider.Body;
            place.Bounds = place.Collider.IsFelt ? place.Collider.Follow() : Bounds.Nothing;
        }
    }

    void FindOverlaps()
    {
        var places = CollectionsMarshal.AsSpan(this.places);
        places.Sort(static (a, b) => a.Bounds.Min.X.CompareTo(b.Bounds.Min.X));
        for (var i = 0; i < places.Length; i++)
        {
            ref var first = ref places[i];
            for (var j = i + 1; j < places.Length && places[j].Bounds.Min.X <= first.Bounds.Max.X; j++)
            {
                ref var second = ref places[j];
                if (first.Body == second.Body || !first.Bounds.Touches(second.Bounds)) continue;
                var (one, other) = (first.Collider, second.Collider);
                if (IsPushed(one) || IsPushed(other))
                    if (!one.IsTrigger && !other.IsTrigger) continue;
                if (one.Ignores(other) || !one.Overlaps(other, out var point, out var normal)) continue;
                Touches.Add(one, other, point, normal, !one.IsTrigger && !other.IsTrigger);
            }
        }
    }

    /// <summary>Whether the solver moves it: then the solver also says which solids it touches.</summary>
    static bool IsPushed(Collider collider) => collider.Body && collider.Body.Moves == Moves.Freely;

    // ---- Rays ----

    private protected Hit? First(Vector3 from, Vector3 direction, float length, bool triggers, bool fromInside)
    {
        var first = default(Hit?);
        direction = Vector3.Normalize(direction);
        foreach (var place in places)
            if (Meet(place.Collider, from, direction, first?.Distance ?? length, triggers, fromInside) is { } hit)
                first = hit;
        return first;
    }

    private protected List<Hit> All(Vector3 from, Vector3 direction, float length, bool triggers, bool fromInside)
    {
        var hits = new List<Hit>();
        direction = Vector3.Normalize(direction);
        foreach (var place in places)
            if (Meet(place.Collider, from, direction, length, triggers, fromInside) is { } hit)
                hits.Add(hit);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }

    static Hit? Meet(Collider collider, Vector3 from, Vector3 direction, float length, bool triggers, bool fromInside)
    {
        if (!collider.IsFelt || collider.IsTrigger && !triggers) return null;
        collider.Follow();
        if (collider.Contains(from)) return fromInside ? new Hit(collider, from, -direction, 0) : null;
        return collider.Meet(from, direction, length);
    }

    private protected List<Collider> All(Func<Collider, bool> matches)
    {
        var found = new List<Collider>();
        foreach (var (collider, _, _) in places)
        {
            if (!collider.IsFelt) continue;
            collider.Follow();
            if (matches(collider)) found.Add(collider);
        }
        return found;
    }
}
