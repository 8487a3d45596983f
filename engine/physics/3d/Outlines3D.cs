using Jitter2.Collision.Shapes;

namespace Whale.Engine;

/// <summary>Creates the lines that show a 3D shape to authors. Their points are relative to the shape's centre.</summary>
static class Outlines3D
{
    public static IEnumerable<Vector3[]> Of(RigidBodyShape shape) => shape switch
    {
        BoxShape box => OfBox(box.Size),
        SphereShape sphere => OfSphere(sphere.Radius),
        _ => throw new NotSupportedException($"A {shape.GetType().Name} has no outline yet."),
    };

    /// <summary>Creates the front, the back, the left and the right side. Together, they contain all edges of the box.</summary>
    static IEnumerable<Vector3[]> OfBox(Vector3 size)
    {
        Vector2[] corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1), new(-1, -1)];
        var halfSize = size / 2;
        foreach (var side in new[] { -1, 1 })
        {
            yield return [.. corners.Select(corner => halfSize * new Vector3(corner.X, corner.Y, side))];
            yield return [.. corners.Select(corner => halfSize * new Vector3(side, corner.X, corner.Y))];
        }
    }

    /// <summary>Creates three circles, each around another axis.</summary>
    static IEnumerable<Vector3[]> OfSphere(float radius)
    {
        var circle = Angles.Circle(radius);
        yield return [.. circle.Select(point => new Vector3(point.X, point.Y, 0))];
        yield return [.. circle.Select(point => new Vector3(point.X, 0, point.Y))];
        yield return [.. circle.Select(point => new Vector3(0, point.X, point.Y))];
    }
}
