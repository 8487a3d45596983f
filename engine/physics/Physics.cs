using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>What 2D and 3D physics share: the steps, who touches whom, and which colliders match a question.</summary>
public abstract class Physics
{
    readonly World world;
    readonly List<Solid> solids = [];

    /// <summary>Kept from left to right, so that only neighbours need a closer look.</summary>
    readonly List<Whereabouts> places = [];

    int orderVersion = -1;
    int lastNumber;

    private protected Physics(World world) => this.world = world;

    /// <summary>Whether anything moves and touches by itself.</summary>
    public bool IsOn { get; set; } = true;

    private protected Touches Touches { get; } = new();
    private protected abstract Vector3 Pull { get; }

    internal void Add(Collider collider)
    {
        collider.Number = ++lastNumber;
        places.Add(new Whereabouts(collider));
    }

    internal void Remove(Collider collider) => places.RemoveAt(places.FindIndex(place => place.Collider == collider));

    internal Solid AddSolid(Node node, Body? body = null)
    {
        solids.Add(MakeSolid(node, body));
        return solids[^1];
    }

    private protected abstract Solid MakeSolid(Node node, Body? body);

    internal virtual void Remove(Solid solid) => solids.Remove(solid);

    internal virtual void Restore()
    {
        IsOn = true;
        Touches.Clear();
    }

    // ---- One step ----

    /// <summary>Before the fixed steps of a frame.</summary>
    internal void Begin()
    {
        Order();
        foreach (var solid in solids) solid.Look();
        foreach (var solid in solids) solid.Begin();
    }

    /// <param name="frameShare">How much of the frame is over at the end of this step.</param>
    internal void Step(float seconds, float frameShare)
    {
        if (!IsOn) return;
        Follow();
        foreach (var solid in solids) solid.Prepare(seconds, frameShare, Pull);
        Solve(seconds);
        foreach (var solid in solids) solid.Finish();
        Follow();
        FindOverlaps();
        Touches.Tell();
    }

    /// <summary>After the fixed steps of a frame: nodes are shown on their way, so that they move evenly at any frame rate.</summary>
    /// <param name="stepShare">How much of the next step is over.</param>
    internal void Show(float stepShare)
    {
        foreach (var solid in solids) solid.Look();
        foreach (var solid in solids) solid.Show(stepShare);
    }

    /// <summary>Moves what is solid and notes which of it touches.</summary>
    private protected abstract void Solve(float seconds);

    /// <summary>Parents before children.</summary>
    void Order()
    {
        if (orderVersion == world.OrderVersion) return;
        orderVersion = world.OrderVersion;
        foreach (var solid in solids) solid.Measure();
        solids.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
    }

    void Follow()
    {
        foreach (ref var place in CollectionsMarshal.AsSpan(places)) place.Follow();
    }

    void FindOverlaps()
    {
        var places = CollectionsMarshal.AsSpan(this.places);
        foreach (ref var place in places) place.Fly();
        places.Sort(static (a, b) => a.Bounds.Min.X.CompareTo(b.Bounds.Min.X));
        for (var i = 0; i < places.Length; i++)
        {
            ref var first = ref places[i];
            for (var j = i + 1; j < places.Length && places[j].Bounds.Min.X <= first.Bounds.Max.X; j++)
            {
                ref var second = ref places[j];
                if (first.Body == second.Body || !first.Bounds.Touches(second.Bounds)) continue;
                var (one, other) = (first.Collider, second.Collider);
                var areSolid = !one.IsTrigger && !other.IsTrigger;
                if (one.Ignores(other) || areSolid && (IsPushed(one) || IsPushed(other))) continue;
                if (first.Overlaps(second, out var point, out var normal)) Touches.Add(one, other, point, normal, areSolid);
            }
        }
    }

    /// <summary>Whether the solver moves it: then the solver also says which solids it touches.</summary>
    static bool IsPushed(Collider collider) => collider.Body && collider.Body.Moves == Moves.Freely;

    private protected List<Collider> All(Func<Collider, bool> matches)
    {
        var found = new List<Collider>();
        foreach (var place in places)
        {
            if (!place.Collider.IsFelt) continue;
            place.Collider.Follow();
            if (matches(place.Collider)) found.Add(place.Collider);
        }
        return found;
    }
}
