using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Whale.Engine;

/// <summary>Moves bodies in 3D, reports contacts, and finds colliders.</summary>
public sealed class Physics3D : Physics
{
    static readonly Vector3 DefaultGravity = new(0, -9.81f, 0);

    readonly Dictionary<ulong, Collider3D> colliders = [];
    readonly Lazy<Jitter2.World> solver;

    internal Physics3D(World world) : base(world) =>
        solver = new(() => new Jitter2.World
        {
            Gravity = default,
            BroadPhaseFilter = new IgnoreFilter(colliders),
            SolveMode = Jitter2.SolveMode.Deterministic,
        });

    public Vector3 Gravity { get; set; } = DefaultGravity;

    // ---- Queries. They use the current positions of the nodes. ----

    /// <summary>Returns all colliders at a point in the world, triggers included.</summary>
    public List<Collider> OverlapPoint(Vector3 point) => All(collider => collider.ContainsPoint(point));

    // ---- The solver ----

    internal override void Remove(SolverBody solverBody)
    {
        base.Remove(solverBody);
        solver.Value.Remove(((SolverBody3D)solverBody).Body);
    }

    internal override void Restore()
    {
        base.Restore();
        Gravity = DefaultGravity;
    }

    private protected override Vector3 CurrentGravity => Gravity;

    private protected override SolverBody MakeSolverBody(Node node, Body? body) => new SolverBody3D(node, body, solver.Value, colliders);

    private protected override void Solve(float seconds)
    {
        if (!solver.IsValueCreated) return;
        solver.Value.Step(seconds, multiThread: false);
        foreach (ref var contact in solver.Value.RawData.Contacts) Note(contact);
    }

    void Note(in ContactData contact)
    {
        if (WasUsed(contact, 0)) Note(contact, contact.Contact0);
        if (WasUsed(contact, 1)) Note(contact, contact.Contact1);
        if (WasUsed(contact, 2)) Note(contact, contact.Contact2);
        if (WasUsed(contact, 3)) Note(contact, contact.Contact3);
    }

    static bool WasUsed(in ContactData contact, int point) => (contact.UsageMask >> 4 & 1 << point) != 0;

    void Note(in ContactData contact, in ContactData.Contact point) => Contacts.Add(
        colliders[contact.Key.Key1], colliders[contact.Key.Key2],
        contact.Body1.Data.Position + point.RelativePosition1, -point.Normal, isSolid: true, point.Impulse);

    /// <summary>Prevents collisions between two colliders after a call to <see cref="Collider.Ignore"/>.</summary>
    sealed class IgnoreFilter(Dictionary<ulong, Collider3D> colliders) : IBroadPhaseFilter
    {
        public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second) =>
            !colliders[((RigidBodyShape)first).ShapeId].Ignores(colliders[((RigidBodyShape)second).ShapeId]);
    }
}
