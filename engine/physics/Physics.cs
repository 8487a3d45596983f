using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>The common part of 2D and 3D physics: the steps, the contacts, and the search for colliders.</summary>
public abstract class Physics
{
    readonly World world;
    readonly List<SolverBody> solverBodies = [];

    /// <summary>
    /// All enabled colliders. <see cref="FindOverlaps"/> sorts them from left to right, so that it only has to compare neighbours.
    /// </summary>
    readonly List<BroadPhaseEntry> entries = [];

    /// <summary>Value of <see cref="World.TreeVersion"/> when the bodies were last sorted.</summary>
    int sortedVersion = -1;

    int lastContactId;

    private protected Physics(World world) => this.world = world;

    /// <summary>Whether bodies move and contacts are reported.</summary>
    public bool IsEnabled { get; set; } = true;

    private protected ContactTracker Contacts { get; } = new();
    private protected abstract Vector3 CurrentGravity { get; }

    internal void Add(Collider collider)
    {
        lastContactId++;
        collider.ContactId = lastContactId;
        entries.Add(new BroadPhaseEntry(collider));
    }

    internal void Remove(Collider collider) => entries.RemoveAt(entries.FindIndex(entry => entry.Collider == collider));

    internal SolverBody AddSolverBody(Node node, Body? body = null)
    {
        var solverBody = MakeSolverBody(node, body);
        solverBodies.Add(solverBody);
        return solverBody;
    }

    private protected abstract SolverBody MakeSolverBody(Node node, Body? body);

    internal virtual void Remove(SolverBody solverBody) => solverBodies.Remove(solverBody);

    /// <summary>Resets everything that a scene may have changed.</summary>
    internal virtual void Reset()
    {
        IsEnabled = true;
        Contacts.Clear();
    }

    // ---- One frame ----

    /// <summary>Prepares the bodies for the fixed steps of a frame.</summary>
    internal void BeginFrame()
    {
        SortBodies();
        // The second loop moves nodes, which take their children along. To the first loop, this would look like a move by the game, so it
        // comes first.
        foreach (var solverBody in solverBodies) solverBody.SyncWithGame();
        foreach (var solverBody in solverBodies) solverBody.BeginFrame();
    }

    /// <summary>Sorts the bodies so that parents come before their children.</summary>
    void SortBodies()
    {
        if (sortedVersion == world.TreeVersion) return;
        sortedVersion = world.TreeVersion;
        foreach (var solverBody in solverBodies) solverBody.UpdateDepth();
        solverBodies.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
    }

    /// <param name="frameFraction">
    /// Fraction of the frame that has elapsed at the end of the step. A body whose node was moved by the game follows it gradually: at the
    /// end of the step, it has covered this fraction of the distance.
    /// </param>
    internal void Step(float seconds, float frameFraction)
    {
        if (!IsEnabled) return;
        UpdateColliders();
        foreach (var solverBody in solverBodies) solverBody.PrepareStep(seconds, frameFraction, CurrentGravity);
        Solve(seconds);
        foreach (var solverBody in solverBodies) solverBody.FinishStep();

        // The colliders have moved with their bodies.
        UpdateColliders();
        FindOverlaps();
        Contacts.Notify();
    }

    /// <summary>Moves the solver's bodies and records which of their colliders touch.</summary>
    private protected abstract void Solve(float seconds);

    /// <summary>
    /// Moves each node to a pose between its last two steps, so that it moves smoothly at any frame rate. Call this after the fixed steps
    /// of a frame.
    /// </summary>
    /// <param name="stepFraction">Time since the last step, as a fraction of the length of a step.</param>
    internal void Interpolate(float stepFraction)
    {
        // In two loops for the same reason as in BeginFrame.
        foreach (var solverBody in solverBodies) solverBody.SyncWithGame();
        foreach (var solverBody in solverBodies) solverBody.Interpolate(stepFraction);
    }

    // ---- Colliders ----

    void UpdateColliders()
    {
        foreach (ref var entry in CollectionsMarshal.AsSpan(entries)) entry.Update();
    }

    /// <summary>Records the contacts that the solver doesn't report: those with triggers, and those between two kinematic bodies.</summary>
    void FindOverlaps()
    {
        var entries = CollectionsMarshal.AsSpan(this.entries);
        foreach (ref var entry in entries) entry.AddPathSinceLastStep();
        entries.Sort(static (a, b) => a.Bounds.Min.X.CompareTo(b.Bounds.Min.X));
        for (var i = 0; i < entries.Length; i++)
        {
            ref var first = ref entries[i];
            for (var j = i + 1; j < entries.Length; j++)
            {
                ref var second = ref entries[j];
                // All further colliders start even farther to the right.
                var isBeyondFirst = second.Bounds.Min.X > first.Bounds.Max.X;
                if (isBeyondFirst) break;
                RecordIfOverlapping(first, second);
            }
        }
    }

    void RecordIfOverlapping(in BroadPhaseEntry first, in BroadPhaseEntry second)
    {
        // Colliders of the same body never touch, and neither do two without a body.
        if (first.Body == second.Body) return;
        if (!first.Bounds.Intersects(second.Bounds)) return;
        if (first.Collider.Ignores(second.Collider)) return;

        var areSolid = !first.Collider.IsTrigger && !second.Collider.IsTrigger;
        var isReportedBySolver = areSolid && (IsDynamic(first.Collider) || IsDynamic(second.Collider));
        if (isReportedBySolver) return;

        if (first.Overlaps(second, out var point, out var normal))
            Contacts.Add(first.Collider, second.Collider, point, normal, areSolid);
    }

    static bool IsDynamic(Collider collider) => collider.Body && collider.Body.Type == BodyType.Dynamic;

    /// <summary>Returns all active colliders that match. Updates their shapes first.</summary>
    private protected List<Collider> All(Func<Collider, bool> matches)
    {
        var found = new List<Collider>();
        foreach (var entry in entries)
        {
            if (!entry.Collider.IsActive) continue;
            entry.Collider.UpdateFromNode();
            if (matches(entry.Collider)) found.Add(entry.Collider);
        }
        return found;
    }
}
