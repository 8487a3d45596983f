using System.Collections.Concurrent;

namespace Whale.Engine;

/// <summary>
/// An immutable 3D shape made of triangles. Models with the same mesh and the same <see cref="Material"/> are drawn in one batch, so reuse
/// meshes.
/// </summary>
public sealed class Mesh
{
    static int meshCount;

    static readonly ConcurrentDictionary<(Vector3 Size, float EdgeRadius), Mesh> Blocks = new();
    static readonly ConcurrentDictionary<float, Mesh> Rings = new();

    readonly Vertex[] vertices;
    readonly ushort[] triangles;

    /// <param name="triangles">Three vertex indices for each triangle. Their winding order doesn't matter.</param>
    public Mesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> triangles)
    {
        this.vertices = vertices.ToArray();
        this.triangles = triangles.ToArray();
        // The default value of Bounds contains the point (0, 0, 0), which may lie outside the mesh.
        if (!vertices.IsEmpty) Bounds = Bounds.Empty;
        foreach (var vertex in vertices)
        {
            Bounds = Bounds.Union(new(vertex.Position, vertex.Position));
            IsOpaque &= vertex.Color.A >= 1;
        }
        for (var i = 0; i < triangles.Length; i += 3) FixWindingOrder(this.triangles.AsSpan(i, 3));
    }

    Mesh(Mesh fine, Mesh lowPoly) : this(fine.vertices, fine.triangles) => LowPoly = lowPoly;

    public ReadOnlySpan<Vertex> Vertices => vertices;
    public ReadOnlySpan<ushort> Triangles => triangles;
    public Bounds Bounds { get; }

    /// <summary>ID of the mesh. Models are sorted by this ID, so that models with the same mesh can be drawn in one batch.</summary>
    internal int SortKey { get; } = Interlocked.Increment(ref meshCount);

    /// <summary>
    /// Low-poly version, which is drawn while the mesh is small on screen. Only <see cref="Sphere"/> itself has one. Its painted, scaled
    /// and other changed copies have none, and are always drawn with all their triangles.
    /// </summary>
    internal Mesh? LowPoly { get; }

    /// <summary>Whether all vertices are opaque.</summary>
    internal bool IsOpaque { get; } = true;

    // ---- Ready-made meshes, 1 unit wide and tall, centred on (0, 0, 0). A point that an outline lists twice makes a sharp edge. ----

    /// <summary>A low-poly sphere, for small objects and crowds.</summary>
    public static Mesh LowPolySphere { get; } = Lathe(sides: 8, Arc(Vector2.Zero, radius: 0.5f, from: -90, to: 90, steps: 5));

    public static Mesh Sphere { get; } =
        new(Lathe(sides: 18, Arc(Vector2.Zero, radius: 0.5f, from: -90, to: 90, steps: 10)), lowPoly: LowPolySphere);

    public static Mesh Cylinder { get; } =
        Lathe(sides: 20, new(0, -0.5f), new(0.5f, -0.5f), new(0.5f, -0.5f), new(0.5f, 0.5f), new(0.5f, 0.5f), new(0, 0.5f));

    public static Mesh Cone { get; } =
        Lathe(sides: 20, new(0, -0.5f), new(0.5f, -0.5f), new(0.5f, -0.5f), new(0, 0.5f), new(0, 0.5f));

    /// <summary>A horizontal surface that is only visible from above.</summary>
    public static Mesh Disc { get; } = Lathe(sides: 24, new(0.5f, 0), new(0, 0)); // From the rim to the centre, so that it faces up.

    /// <summary>A horizontal surface that is only visible from above.</summary>
    public static Mesh Plane { get; } = Ribbon(width: 1, new(0, 0, -0.5f), new(0, 0, 0.5f));

    /// <summary>Creates a horizontal ring with an outer diameter of 1 unit.</summary>
    /// <param name="thickness">Diameter of the tube that forms the ring.</param>
    public static Mesh Ring(float thickness) => Rings.GetOrAdd(thickness, static thickness =>
    {
        var tubeRadius = thickness / 2;
        var tubeCenter = new Vector2(0.5f - tubeRadius, 0);
        return Lathe(sides: 28, Arc(tubeCenter, tubeRadius, from: 0, to: 360, steps: 10));
    });

    /// <param name="edge">Radius of the rounded edges.</param>
    public static Mesh Block(float width, float height, float depth, float edge = 0.1f) =>
        Blocks.GetOrAdd((new(width, height, depth), edge), static key => RoundedBlock.Block(key.Size, key.EdgeRadius));

    /// <summary>Creates a flat ribbon along a path. It is only visible from above.</summary>
    public static Mesh Ribbon(float width, params ReadOnlySpan<Vector3> path) =>
        Sweep([new(width / 2, 0), new(-width / 2, 0)], path);

    // ---- Meshes from an outline. List a point twice to make a sharp edge there. ----

    /// <summary>
    /// Revolves an outline around the vertical axis. Each point of the outline is a distance from the axis and a height. List the points
    /// from bottom to top. In the opposite order, the surface is visible from inside instead of from outside.
    /// </summary>
    public static Mesh Lathe(int sides, params ReadOnlySpan<Vector2> outline) => Extrusion.Revolve(sides, outline);

    /// <summary>
    /// Creates a mesh by moving an outline along a path. In the outline, x is the distance to the right of the path, and y the distance
    /// above it. List the points counter-clockwise.
    /// </summary>
    public static Mesh Sweep(ReadOnlySpan<Vector2> outline, params ReadOnlySpan<Vector3> path) => Extrusion.Sweep(outline, path);

    /// <summary>Returns the points of an arc, for an outline. The angles are in degrees.</summary>
    public static Vector2[] Arc(Vector2 center, float radius, float from, float to, int steps)
    {
        var points = new Vector2[steps + 1];
        for (var step = 0; step <= steps; step++)
        {
            var angle = from + (to - from) * step / steps;
            points[step] = center + Angles.Direction(angle) * radius;
        }
        return points;
    }

    // ---- Changing and combining meshes ----

    public static Mesh Join(params ReadOnlySpan<Mesh> parts)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var part in parts)
        {
            var firstIndex = vertices.Count;
            foreach (var index in part.triangles) triangles.Add(checked((ushort)(firstIndex + index)));
            vertices.AddRange(part.vertices);
        }
        return new(vertices.ToArray(), triangles.ToArray());
    }

    public Mesh Moved(float x, float y, float z) => Changed(Matrix4x4.CreateTranslation(x, y, z));
    public Mesh Scaled(float x, float y, float z) => Changed(Matrix4x4.CreateScale(x, y, z));
    public Mesh Scaled(float size) => Scaled(size, size, size);

    /// <summary>Returns a copy that is rotated about z, then x, then y. The angles are in degrees.</summary>
    public Mesh Rotated(float x, float y, float z) => Changed(Matrix4x4.CreateFromQuaternion(Angles.FromEuler(x, y, z)));

    public Mesh Painted(Color color) => Painted(_ => color);

    /// <summary>
    /// Returns a copy with a colour for each vertex, depending on its position. Between vertices, colours are interpolated.
    /// </summary>
    public Mesh Painted(Func<Vector3, Color> colorAt) => Changed(vertex => vertex with { Color = colorAt(vertex.Position) });

    Mesh Changed(Matrix4x4 change)
    {
        // This matrix keeps the normals perpendicular to the surface, even if the mesh is stretched.
        Matrix4x4.Invert(change, out var inverse);
        var changeOfNormals = Matrix4x4.Transpose(inverse);
        return Changed(vertex => vertex with
        {
            Position = Vector3.Transform(vertex.Position, change),
            Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, changeOfNormals)),
        });
    }

    Mesh Changed(Func<Vertex, Vertex> change) => new(Array.ConvertAll(vertices, vertex => change(vertex)), triangles);

    /// <summary>Corrects the winding order of a triangle, so that the triangle faces the way its normals point.</summary>
    void FixWindingOrder(Span<ushort> triangle)
    {
        var a = vertices[triangle[0]];
        var b = vertices[triangle[1]];
        var c = vertices[triangle[2]];
        // A triangle is visible only from the side on which its vertices run counter-clockwise. The cross product points to the other side,
        // because the coordinates are left-handed.
        var hiddenSide = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
        var isInsideOut = Vector3.Dot(hiddenSide, a.Normal + b.Normal + c.Normal) > 0;
        if (isInsideOut) (triangle[1], triangle[2]) = (triangle[2], triangle[1]);
    }
}
