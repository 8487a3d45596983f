using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using SolverVector = nkast.Aether.Physics2D.Common.Vector2;
using Vector2 = System.Numerics.Vector2;

namespace Whale.Engine;

/// <summary>A polygon, which may be concave. Its sides must not cross.</summary>
public sealed class PolygonCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => SetShapeProperty(ref field, value);
    } = [];

    private protected override ConvexShape[] CreateParts()
    {
        if (Points.Length < 3) return [];
        var polygon = new Vertices(Points.Select(point => new SolverVector(point.X, point.Y)));
        polygon.ForceCounterClockWise();
        var convexPolygons = Triangulate.ConvexPartition(polygon, TriangulationAlgorithm.Bayazit);
        return [.. convexPolygons.Select(ToShape)];
    }

    ConvexShape ToShape(Vertices polygon) => new([.. polygon.Select(corner => OffsetFromNode + new Vector2(corner.X, corner.Y))]);
}
