/*
 * Joins the game's nodes with a solver for flat rigid bodies, and finds colliders by area or ray.
 * Begin sorts the solids and takes over what the game did to their nodes, Move carries out a step,
 * and Show places the nodes between steps. They all walk one list of solids, in the order that
 * Begin gave it. Touches come from the solver in two ways: by its callback when they start, and by
 * a walk over its contacts after the step.
 */
using System.Numerics;
using nkast.Aether.Physics2D.Collision;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Moves bodies in the plane, tells who touches whom, and answers what lies where. Angles are in degrees.</summary>
public sealed class Physics2D : Physics
{
    static readonly Vector2 DefaultGravity = new(0, -9.81f);

    /// <summary>
    /// Has no gravity of its own, since Prepare hands Gravity to each solid; a value here would
    /// come on top.
    /// </summary>
    readonly Solver.World solver = new(SolverVector.Zero);
    readonly List<Solid2D> solids = [];
    readonly World world;
    int orderVersion = -1;

    internal Physics2D(World world)
    {
        this.world = world;
        solver.ContactManager.BeginContact = Note;
        solver.ContactManager.PreSolve = Judge;
    }

    public Vector2 Gravity { get; set; } = DefaultGravity;

    // ---- What lies where, as the nodes stand at this moment ----

    /// <summary>All colliders at a point of the world, triggers included.</summary>
    public List<Collider> AllAt(Vector2 point) => AllIn(new Outline([point]));

    public List<Collider> AllInCircle(Vector2 centre, float radius) => AllIn(new Outline([centre], radius));

    public List<Collider> AllInBox(Vector2 centre, Vector2 size, float angle = 0)
    {
        // Half the sides, turned: at angle 0 a size of (4, 2) gives right (2, 0) and up (0, 1), so
        // the corners run counter-clockwise from the lower left.
        var (right, up) = (Angles.Direction(angle) * size.X / 2, Angles.Direction(angle + 90) * size.Y / 2);
        return AllIn(new Outline([centre - right - up, centre + right - up, centre + right + up, centre - right + up]));
    }

    /// <summary>The first collider that a ray meets.</summary>
    /// <param name="triggers">Whether triggers stop the ray too.</param>
    /// <param name="fromInside">Whether a collider that the ray starts in counts, at distance 0.</param>
    public Hit? FirstAlong(
        Vector2 from, Vector2 direction, float length = float.MaxValue, bool triggers = false, bool fromInside = false) =>
        First(new Vector3(from, 0), new Vector3(direction, 0), length, triggers, fromInside);

    /// <summary>All colliders that a ray meets, the nearest first.</summary>
    public List<Hit> AllAlong(
        Vector2 from, Vector2 direction, float length = float.MaxValue, bool triggers = false, bool fromInside = false) =>
        All(new Vector3(from, 0), new Vector3(direction, 0), length, triggers, fromInside);

    List<Collider> AllIn(Outline area) => All(collider => ((Collider2D)collider).Overlaps(area));

    // ---- One step ----

    internal Solid2D AddSolid(Node node, Body2D? body = null)
    {
        var solid = new Solid2D(node, body, solver);
        solids.Add(solid);
        return solid;
    }

    /// <summary>
    /// Taking Core out of the solver also clears its World, by which Hull.Remove knows that its
    /// fixtures are gone already.
    /// </summary>
    internal void Remove(Solid2D solid)
    {
        solids.Remove(solid);
        solver.Remove(solid.Core);
    }

    internal override void Begin()
    {
        Order();
        foreach (var solid in solids) solid.Look();
        foreach (var solid in solids) solid.Settle();
    }

    internal override void Show(float stepShare)
    {
        // Needs a pass of its own: a parent that moves takes its children along, and their Look
        // would then mistake this for a move by the game.
        foreach (var solid in solids) solid.Look();
        foreach (var solid in solids) solid.Show(stepShare);
    }

    internal override void Restore()
    {
        base.Restore();
        Gravity = DefaultGravity;
    }

    private protected override void Move(float seconds, float frameShare)
    {
        foreach (var solid in solids) solid.Prepare(seconds, frameShare, Gravity);
        solver.Step(seconds);
        foreach (var solid in solids) solid.Finish();
        var contacts = solver.ContactManager.ContactList;
        // The list is a ring that ends at its head. It also holds pairs that are merely near each
        // other, hence the check. BeginContact tells only of the start, so touches that last are
        // noted here.
        for (var contact = contacts.Next; contact != contacts; contact = contact.Next)
            if (contact.IsTouching) Note(contact);
    }

    /// <summary>Parents before children.</summary>
    void Order()
    {
        if (orderVersion == world.OrderVersion) return;
        orderVersion = world.OrderVersion;
        // Sorting compares the stored Depth, so all are measured first.
        foreach (var solid in solids) solid.Measure();
        solids.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
    }

    bool Note(SolverContact contact)
    {
        var (first, second) = (Collider(contact.FixtureA), Collider(contact.FixtureB));
        if (!MayPush(first, second)) return true;
        contact.GetWorldManifold(out var normal, out var points);
        // From metres back to canvas units: 2.5 / 0.01 is 250. Asking the first is enough, since
        // MayPush lets no mixed pair through. The solver's normal points from A to B, so it is
        // turned round to point at the first.
        var point = new Vector3(points[0].X, points[0].Y, 0) / (first.IsOnCanvas ? 0.01f : 1);
        Touches.Add(first, second, point, new Vector3(-normal.X, -normal.Y, 0), isSolid: true);
        // False would disable the contact; that decision is left to Judge.
        return true;
    }

    static void Judge(SolverContact contact, ref Manifold old)
    {
        // The solver enables each contact anew in every step, so a refusal holds for one step only
        // and is repeated here.
        if (MayPush(Collider(contact.FixtureA), Collider(contact.FixtureB))) Rebound.Correct(contact);
        else contact.Enabled = false;
    }

    static bool MayPush(Collider2D first, Collider2D second) => first.IsOnCanvas == second.IsOnCanvas && !first.Ignores(second);

    /// <summary>
    /// Hull sets the tag of each fixture it creates; one without a collider there would fail in the
    /// callbacks.
    /// </summary>
    static Collider2D Collider(Solver.Fixture fixture) => (Collider2D)fixture.Tag;
}
