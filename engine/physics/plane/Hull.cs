using System.Numerics;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using Solver = nkast.Aether.Physics2D.Dynamics;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;
using Vector2 = System.Numerics.Vector2;

namespace Whale.Engine;

/// <summary>A solid collider as the solver has it: fixed to one of its bodies. A changed shape takes a new hull.</summary>
sealed class Hull
{
    /// <summary>Metres. What is smaller, or changes by less, is nothing to the solver.</summary>
    const float Fineness = 0.005f;

    readonly Solid2D solid;
    readonly Pose frame;
    readonly Matrix3x2 place;
    readonly List<Solver.Fixture> fixtures = [];

    public Hull(Collider2D collider, Solid2D solid, Outline[] outlines)
    {
        this.solid = solid;
        place = Place(collider, solid);
        frame = Pose.Of(solid.Node);
        foreach (var shape in outlines is [{ IsLine: true }, ..] ? [Chain(outlines)] : outlines.Where(IsSolid).Select(Piece))
        {
            var fixture = solid.Core.CreateFixture(shape);
            (fixture.Tag, fixture.Restitution, fixture.Friction) = (collider, collider.Bounce, collider.Friction);
            fixtures.Add(fixture);
        }
        solid.IsReshaped = true;
    }

    public bool Fits(Collider2D collider, Solid2D solid)
    {
        var change = Place(collider, solid) - place;
        return solid == this.solid && change.Translation.Length() < Fineness
            && MathF.Abs(change.M11) + MathF.Abs(change.M12) + MathF.Abs(change.M21) + MathF.Abs(change.M22) < 0.001f;
    }

    public void Remove()
    {
        if (solid.Core.World == null) return;
        foreach (var fixture in fixtures) solid.Core.Remove(fixture);
        solid.IsReshaped = true;
    }

    /// <summary>From the collider's units to the solid's own.</summary>
    static Matrix3x2 Place(Collider2D collider, Solid2D solid)
    {
        var (place, frame) = (collider.Node.ToWorld, Pose.Of(solid.Node));
        return new Matrix3x2(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42)
            * Matrix3x2.CreateTranslation(-frame.Place) * Matrix3x2.CreateRotation(-frame.Turn) * Matrix3x2.CreateScale(solid.Scale);
    }

    /// <summary>A thing that grows out of nothing is first too small to be felt.</summary>
    bool IsSolid(Outline outline)
    {
        var size = (outline.Bounds(0).Max - outline.Bounds(0).Min) * solid.Scale;
        return MathF.Min(size.X, size.Y) > Fineness;
    }

    Shape Piece(Outline outline) => outline.IsRound
        ? new CircleShape(outline.Radius * solid.Scale, density: 1) { Position = Inside(outline.Corners[0]) }
        : new PolygonShape(new Vertices(outline.Corners.Select(Inside)), density: 1);

    /// <summary>Lines that go on from one to the next, so that nothing catches on their ends.</summary>
    ChainShape Chain(Outline[] lines)
    {
        var isLoop = lines[0].Corners[0] == lines[^1].Corners[1];
        var corners = new Vertices(lines.Select(line => Inside(line.Corners[0])));
        if (!isLoop) corners.Add(Inside(lines[^1].Corners[1]));
        return new ChainShape(corners, isLoop);
    }

    SolverVector Inside(Vector2 corner) => solid.ToSolver(frame.ToLocal(corner));
}
