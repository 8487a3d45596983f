using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using Settings = nkast.Aether.Physics2D.Settings;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;
using Vector2 = System.Numerics.Vector2;

namespace Whale.Engine;

sealed class SolverShape2D : SolverShape
{
    /// <summary>
    /// Polygons are shrunk by this many metres on each side, because the solver leaves a gap between polygons that touch.
    /// </summary>
    public const float Skin = Settings.PolygonRadius - Settings.LinearSlop / 2;

    readonly Collider2D collider;
    readonly SolverBody2D solverBody;
    readonly Matrix3x2 transform;
    readonly List<Solver.Fixture> fixtures = [];

    public SolverShape2D(Collider2D collider, SolverBody2D solverBody, ConvexShape[] outlines) : base(solverBody)
    {
        (this.collider, this.solverBody) = (collider, solverBody);
        transform = CurrentTransform;
        foreach (var shape in outlines is [{ IsLine: true }, ..] ? Lines(outlines) : outlines.Where(IsLargeEnough).Select(Piece))
        {
            var fixture = solverBody.Body.CreateFixture(shape);
            (fixture.Tag, fixture.Restitution, fixture.Friction) = (collider, collider.Bounce, collider.Friction);
            fixtures.Add(fixture);
        }
        solverBody.IsReshaped = true;
    }

    public override void Remove()
    {
        if (solverBody.Body.World == null) return;
        foreach (var fixture in fixtures) solverBody.Body.Remove(fixture);
        solverBody.IsReshaped = true;
    }

    protected override bool IsInPlace
    {
        get
        {
            var change = CurrentTransform - transform;
            return change.Translation.Length() < Settings.LinearSlop
                && MathF.Abs(change.M11) + MathF.Abs(change.M12) + MathF.Abs(change.M21) + MathF.Abs(change.M22) < 0.001f;
        }
    }

    /// <summary>Matrix from the collider's local space to the body's local space in metres.</summary>
    Matrix3x2 CurrentTransform
    {
        get
        {
            var transform = collider.Node.LocalToWorld;
            return new Matrix3x2(transform.M11, transform.M12, transform.M21, transform.M22, transform.M41, transform.M42) * solverBody.FromWorld;
        }
    }

    /// <summary>Returns whether a shape is large enough for the solver. An object that grows from size 0 is too small at first.</summary>
    bool IsLargeEnough(ConvexShape outline)
    {
        var size = (outline.Bounds(0).Max - outline.Bounds(0).Min) * solverBody.MetresPerUnit;
        return MathF.Min(size.X, size.Y) > Settings.LinearSlop;
    }

    Shape Piece(ConvexShape outline) => outline.IsRound
        ? new CircleShape(outline.Radius * solverBody.MetresPerUnit, density: 1) { Position = ToSolver(outline.Corners[0]) }
        : new PolygonShape(Inset(new Vertices(outline.Corners.Select(ToSolver))), density: 1);

    /// <summary>Returns the polygon, shrunk by <see cref="Skin"/> on each side.</summary>
    static Vertices Inset(Vertices corners)
    {
        corners.ForceCounterClockWise();
        var inset = new Vertices(corners.Count);
        for (var i = 0; i < corners.Count; i++)
        {
            var (before, after) = (corners[i] - corners[(i + corners.Count - 1) % corners.Count], corners[(i + 1) % corners.Count] - corners[i]);
            var skin = MathF.Min(Skin, MathF.Min(before.Length(), after.Length()) / 8);
            before.Normalize();
            after.Normalize();
            var inward = new SolverVector(-before.Y - after.Y, before.X + after.X);
            inset.Add(corners[i] + inward * (skin * 2 / inward.LengthSquared()));
        }
        return inset;
    }

    /// <summary>
    /// Creates edges with ghost vertices, which keep objects from getting stuck between edges. The solver's chain shape does the same, but
    /// it isn't thread-safe.
    /// </summary>
    IEnumerable<Shape> Lines(ConvexShape[] lines)
    {
        var isLoop = lines[0].Corners[0] == lines[^1].Corners[1];
        for (var i = 0; i < lines.Length; i++)
        {
            var line = new EdgeShape(ToSolver(lines[i].Corners[0]), ToSolver(lines[i].Corners[1]));
            (line.HasVertex0, line.HasVertex3) = (isLoop || i > 0, isLoop || i + 1 < lines.Length);
            if (line.HasVertex0) line.Vertex0 = ToSolver(lines[(i + lines.Length - 1) % lines.Length].Corners[0]);
            if (line.HasVertex3) line.Vertex3 = ToSolver(lines[(i + 1) % lines.Length].Corners[1]);
            yield return line;
        }
    }

    SolverVector ToSolver(Vector2 corner)
    {
        var position = Vector2.Transform(corner, solverBody.FromWorld);
        return new SolverVector(position.X, position.Y);
    }
}
