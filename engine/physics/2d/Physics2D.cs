using nkast.Aether.Physics2D.Collision;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Moves bodies in 2D, reports contacts, and finds colliders. Angles are in degrees.</summary>
public sealed class Physics2D : Physics
{
    /// <summary>On a canvas, physics treats this many screen points as one metre.</summary>
    internal const float CanvasUnitsPerMetre = 100;

    /// <summary>Numbers of solver iterations per step, enough to keep a tower of twenty blocks standing.</summary>
    static readonly Solver.SolverIterations Iterations = new()
    {
        VelocityIterations = 30,
        PositionIterations = 10,
        TOIVelocityIterations = 8,
        TOIPositionIterations = 20,
        AutoClearForces = true,
    };

    static readonly Vector2 DefaultGravity = new(0, -9.81f);

    readonly Solver.World solver = new(SolverVector.Zero);

    internal Physics2D(World world) : base(world)
    {
        solver.ContactManager.PreSolve = PreSolve;
        // Two colliders touch at up to two points.
        solver.ContactManager.PostSolve = (contact, impulse) =>
            RecordContact(contact, impulse.points[0].normalImpulse + impulse.points[1].normalImpulse);
    }

    public Vector2 Gravity { get; set; } = DefaultGravity;

    private protected override Vector3 CurrentGravity => new(Gravity, 0);

    // ---- Queries. They use the current positions of the nodes. ----

    /// <summary>Returns all colliders at a point in the world, triggers included.</summary>
    public List<Collider> OverlapPoint(Vector2 point) => CollidersIn(new ConvexShape([point]));

    public List<Collider> OverlapCircle(Vector2 center, float radius) => CollidersIn(new ConvexShape([center], radius));

    List<Collider> CollidersIn(ConvexShape area) => All(collider => ((Collider2D)collider).Overlaps(area));

    /// <summary>
    /// Returns the first collider that a ray meets. The ray passes through triggers and through colliders that contain its start.
    /// </summary>
    /// <param name="direction">A vector of length 1.</param>
    public RaycastHit? Raycast(Vector2 from, Vector2 direction)
    {
        var start = new Vector3(from, 0);
        List<Collider> obstacles = All(collider => !collider.IsTrigger && !collider.IsInShape(start));
        RaycastHit? nearest = null;
        foreach (var obstacle in obstacles)
        {
            if (((Collider2D)obstacle).Raycast(from, direction) is not { } hit) continue;
            if (nearest == null || hit.Distance <= nearest.Value.Distance) nearest = hit;
        }
        return nearest;
    }

    // ---- The solver ----

    private protected override SolverBody MakeSolverBody(Node node, Body? body) => new SolverBody2D(node, body, solver);

    internal override void Remove(SolverBody solverBody)
    {
        base.Remove(solverBody);
        solver.Remove(((SolverBody2D)solverBody).AetherBody);
    }

    internal override void Reset()
    {
        base.Reset();
        Gravity = DefaultGravity;
    }

    private protected override void Solve(float seconds)
    {
        var iterations = Iterations;
        solver.Step(seconds, ref iterations);

        // The solver calls PreSolve and PostSolve only for bodies that are awake. So this loop records the contacts of sleeping bodies.
        // To contacts that are already recorded, it only adds an impulse of 0. The list is circular, and its first item isn't a contact.
        var contacts = solver.ContactManager.ContactList;
        for (var contact = contacts.Next; contact != contacts; contact = contact.Next)
            if (contact.IsTouching && contact.Enabled) RecordContact(contact, impulse: 0);
    }

    /// <summary>Called by the solver before two colliders push each other. Decides whether they do so.</summary>
    void PreSolve(SolverContact contact, ref Manifold oldManifold)
    {
        var first = ColliderOf(contact.FixtureA);
        var second = ColliderOf(contact.FixtureB);
        contact.Enabled = first.IsOnCanvas == second.IsOnCanvas && !first.Ignores(second);
        var isTouching = contact.Manifold.PointCount > 0;
        if (!contact.Enabled || !isTouching) return;

        // The solver doesn't let slow balls bounce, and makes rolling balls hop where two blocks meet. Correct() cures both.
        var impulseOnBall = Rebound.Correct(contact);
        // A ball that rolls from one block to the next touches both for a moment. Correct() then disables the contact with the first block.
        // That contact isn't reported, so that the ball hits only one block at a time.
        if (contact.Enabled) RecordContact(contact, impulseOnBall);
    }

    /// <summary>Records a contact in this step. If a contact is recorded several times, its impulses are added up.</summary>
    void RecordContact(SolverContact contact, float impulse)
    {
        var first = ColliderOf(contact.FixtureA);
        var second = ColliderOf(contact.FixtureB);
        contact.GetWorldManifold(out var normal, out var points);
        var point = new Vector3(points[0].X, points[0].Y, 0) * first.UnitsPerMetre;

        // The solver's normal points from the first collider to the second, ours the other way.
        var normalToFirst = new Vector3(-normal.X, -normal.Y, 0);
        Contacts.Add(first, second, point, normalToFirst, isSolid: true, impulse * first.UnitsPerMetre);
    }

    static Collider2D ColliderOf(Solver.Fixture fixture) => (Collider2D)fixture.Tag;
}
