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
    /// Polygons are shrunk by this many metres on each side. Otherwise, there would be a gap between two polygons that touch, because the
    /// solver gives each of them an invisible margin, the polygon radius. The two margins may overlap by the linear slop, so half of it is
    /// subtracted for each polygon.
    /// </summary>
    public const float Skin = Settings.PolygonRadius - Settings.LinearSlop / 2;

    readonly Collider2D collider;
    readonly SolverBody2D solverBody;

    /// <summary>Value of <see cref="LocalToBody"/> for which the shape was created.</summary>
    readonly Matrix3x2 createdLocalToBody;

    readonly List<Solver.Fixture> fixtures = [];

    /// <param name="parts">The convex parts of the collider, in world space.</param>
    public SolverShape2D(Collider2D collider, SolverBody2D solverBody, ConvexShape[] parts) : base(solverBody)
    {
        this.collider = collider;
        this.solverBody = solverBody;
        createdLocalToBody = LocalToBody;

        // Either all parts of a collider are lines or none.
        var areLines = parts is [{ IsLine: true }, ..];
        var shapes = areLines ? CreateEdges(parts) : parts.Where(IsLargeEnough).Select(CreateShape);
        foreach (var shape in shapes)
        {
            var fixture = solverBody.AetherBody.CreateFixture(shape);
            fixture.Tag = collider;
            fixture.Restitution = collider.Bounce;
            fixture.Friction = collider.Friction;
            fixtures.Add(fixture);
        }
        solverBody.ConfigureBeforeNextStep();
    }

    public override void Remove()
    {
        // If the body has left the solver, its fixtures have left with it.
        if (solverBody.AetherBody.World == null) return;
        foreach (var fixture in fixtures) solverBody.AetherBody.Remove(fixture);
        solverBody.ConfigureBeforeNextStep();
    }

    protected override bool IsInPlace
    {
        get
        {
            const float tolerance = 0.001f;
            var change = LocalToBody - createdLocalToBody;
            var axesChange = MathF.Abs(change.M11) + MathF.Abs(change.M12) + MathF.Abs(change.M21) + MathF.Abs(change.M22);
            return change.Translation.Length() < Settings.LinearSlop && axesChange < tolerance;
        }
    }

    /// <summary>Matrix from the collider's local space to the body's local space in metres.</summary>
    Matrix3x2 LocalToBody
    {
        get
        {
            var toWorld = collider.Node.LocalToWorld;
            var toWorld2D = new Matrix3x2(toWorld.M11, toWorld.M12, toWorld.M21, toWorld.M22, toWorld.M41, toWorld.M42);
            return toWorld2D * solverBody.WorldToBody;
        }
    }

    // ---- Circles and polygons ----

    /// <summary>Returns whether a shape is large enough for the solver. An object that grows from size 0 is too small at first.</summary>
    bool IsLargeEnough(ConvexShape part)
    {
        var bounds = part.Bounds(z: 0);
        var size = (bounds.Max - bounds.Min) * solverBody.MetresPerUnit;
        return MathF.Min(size.X, size.Y) > Settings.LinearSlop;
    }

    Shape CreateShape(ConvexShape part)
    {
        if (part.IsRound)
        {
            var radius = part.Radius * solverBody.MetresPerUnit;
            return new CircleShape(radius, density: 1) { Position = ToSolver(part.Corners[0]) };
        }
        var corners = new Vertices(part.Corners.Select(ToSolver));
        return new PolygonShape(Shrink(corners), density: 1);
    }

    /// <summary>Returns the polygon, shrunk by <see cref="Skin"/> on each side.</summary>
    static Vertices Shrink(Vertices corners)
    {
        corners.ForceCounterClockWise();
        var shrunk = new Vertices(corners.Count);
        for (var i = 0; i < corners.Count; i++)
        {
            var previousCorner = corners[(i + corners.Count - 1) % corners.Count];
            var nextCorner = corners[(i + 1) % corners.Count];
            var sideBefore = corners[i] - previousCorner;
            var sideAfter = nextCorner - corners[i];

            // A small polygon loses at most an eighth of a side at each corner.
            var shorterSide = MathF.Min(sideBefore.Length(), sideAfter.Length());
            var skin = MathF.Min(Skin, shorterSide / 8);

            // Moves the corner inwards until it is at this distance from both of its sides.
            sideBefore.Normalize();
            sideAfter.Normalize();
            var sumOfInwardNormals = new SolverVector(-sideBefore.Y - sideAfter.Y, sideBefore.X + sideAfter.X);
            // If the corner moved by the whole sum, it would be this far away from both sides: 1 plus the cosine of the angle between the
            // normals. Half of the squared length is the same number.
            var distanceToSides = sumOfInwardNormals.LengthSquared() / 2;
            shrunk.Add(corners[i] + sumOfInwardNormals * (skin / distanceToSides));
        }
        return shrunk;
    }

    // ---- Lines ----

    /// <summary>
    /// Creates edges with ghost vertices, which keep objects from getting stuck between edges. The solver's chain shape does the same, but
    /// it isn't thread-safe.
    /// </summary>
    IEnumerable<Shape> CreateEdges(ConvexShape[] lines)
    {
        var isLoop = lines[0].Corners[0] == lines[^1].Corners[1];
        for (var i = 0; i < lines.Length; i++)
        {
            var edge = new EdgeShape(ToSolver(lines[i].Corners[0]), ToSolver(lines[i].Corners[1]));

            // The ghost vertices are the start of the previous line and the end of the next one.
            edge.HasVertex0 = isLoop || i > 0;
            edge.HasVertex3 = isLoop || i < lines.Length - 1;
            if (edge.HasVertex0)
            {
                var previousLine = lines[(i + lines.Length - 1) % lines.Length];
                edge.Vertex0 = ToSolver(previousLine.Corners[0]);
            }
            if (edge.HasVertex3)
            {
                var nextLine = lines[(i + 1) % lines.Length];
                edge.Vertex3 = ToSolver(nextLine.Corners[1]);
            }
            yield return edge;
        }
    }

    /// <summary>Converts a point from world space to the body's local space in metres.</summary>
    SolverVector ToSolver(Vector2 point)
    {
        var position = Vector2.Transform(point, solverBody.WorldToBody);
        return new SolverVector(position.X, position.Y);
    }
}
