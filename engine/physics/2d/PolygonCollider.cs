using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;

namespace Whale.Engine;

/// <summary>A polygon, which may be concave. Its sides must not cross.</summary>
public sealed class PolygonCollider : Collider2D
{
    public Vector2[] Points
    {
        get;
        set => SetShape(ref field, value);
    } = [];

    private protected override ConvexShape[] CreateShapes()
    {
        if (Points.Length < 3) return [];
        var corners = new Vertices(Points.Select(point => new nkast.Aether.Physics2D.Common.Vector2(point.X, point.Y)));
        corners.ForceCounterClockWise();
        return [.. Triangulate.ConvexPartition(corners, TriangulationAlgorithm.Bayazit)
            .Select(piece => new ConvexShape([.. piece.Select(corner => Center + new Vector2(corner.X, corner.Y))]))];
    }
}
