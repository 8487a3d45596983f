using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Whale.Engine;

/// <summary>Moves bodies in 3D, reports contacts, and finds colliders.</summary>
public sealed class Physics3D : Physics
{
    static readonly Vector3 DefaultGravity = new(0, -9.81f, 0);

    /// <summary>All colliders that have a shape in the solver, by the ID of the shape.</summary>
    readonly Dictionary<ulong, Collider3D> colliders = [];

    /// <summary>Created with the first body, because most games have none in 3D.</summary>
    readonly Lazy<Jitter2.World> solver;

    internal Physics3D(World world) : base(world) => solver = new(CreateSolver);

    public Vector3 Gravity { get; set; } = DefaultGravity;

    private protected override Vector3 CurrentGravity => Gravity;

    // ---- Queries. They use the current positions of the nodes. ----

    /// <summary>Returns all colliders at a point in the world, triggers included.</summary>
    public List<Collider> OverlapPoint(Vector3 point) => All(collider => collider.IsInShape(point));

    // ---- The solver ----

    Jitter2.World CreateSolver() => new()
    {
        // SolverBody applies the gravity, because it differs from body to body.
        Gravity = default,
        BroadPhaseFilter = new IgnoreFilter(colliders),
        SolveMode = Jitter2.SolveMode.Deterministic,
    };

    private protected override SolverBody MakeSolverBody(Node node, Body? body) => new SolverBody3D(node, body, solver.Value, colliders);

    internal override void Remove(SolverBody solverBody)
    {
        base.Remove(solverBody);
        solver.Value.Remove(((SolverBody3D)solverBody).JitterBody);
    }

    internal override void Reset()
    {
        base.Reset();
        Gravity = DefaultGravity;
    }

    private protected override void Solve(float seconds)
    {
        if (!solver.IsValueCreated) return;
        solver.Value.Step(seconds, multiThread: false);
        foreach (ref var contact in solver.Value.RawData.Contacts) RecordContact(contact);
    }

    /// <summary>Records each of the up to four points at which two colliders touch.</summary>
    void RecordContact(in ContactData contact)
    {
        if (WasUsed(contact, 0)) RecordPoint(contact, contact.Contact0);
        if (WasUsed(contact, 1)) RecordPoint(contact, contact.Contact1);
        if (WasUsed(contact, 2)) RecordPoint(contact, contact.Contact2);
        if (WasUsed(contact, 3)) RecordPoint(contact, contact.Contact3);
    }

    /// <summary>Returns whether the colliders have pushed each other at a point, even if they are apart again after the step.</summary>
    static bool WasUsed(in ContactData contact, int point)
    {
        // The upper four bits of the mask show at which points the colliders have pushed each other during the step. The lower four show
        // where they still touch after it.
        var usedPoints = contact.UsageMask >> 4;
        var bitOfPoint = 1 << point;
        return (usedPoints & bitOfPoint) != 0;
    }

    void RecordPoint(in ContactData contact, in ContactData.Contact contactPoint)
    {
        var first = colliders[contact.Key.Key1];
        var second = colliders[contact.Key.Key2];
        var point = contact.Body1.Data.Position + contactPoint.RelativePosition1;
        // The solver's normal points from the first collider to the second, ours the other way.
        var normalToFirst = -contactPoint.Normal;
        Contacts.Add(first, second, point, normalToFirst, isSolid: true, contactPoint.Impulse);
    }

    /// <summary>Prevents collisions between two colliders after a call to <see cref="Collider.Ignore"/>.</summary>
    sealed class IgnoreFilter(Dictionary<ulong, Collider3D> colliders) : IBroadPhaseFilter
    {
        /// <summary>Returns whether two shapes can collide.</summary>
        public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
        {
            var firstCollider = colliders[((RigidBodyShape)first).ShapeId];
            var secondCollider = colliders[((RigidBodyShape)second).ShapeId];
            return !firstCollider.Ignores(secondCollider);
        }
    }
}
