using System.Collections.Concurrent;

namespace Whale.Engine;

/// <summary>
/// A shape of triangles. It never changes: a thing that changes its shape gets a new mesh. Models that share one, and their
/// <see cref="Material"/>, are drawn in one go, so keep a mesh that is used again.
/// </summary>
public sealed class Mesh
{
    static int count;

    static readonly ConcurrentDictionary<(Vector3 Size, float Edge), Mesh> Blocks = new();
    static readonly ConcurrentDictionary<float, Mesh> Rings = new();

    readonly Vertex[] vertices;
    readonly ushort[] triangles;

    /// <param name="triangles">Three corners each, by their index and in any order.</param>
    public Mesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> triangles)
    {
        (this.vertices, this.triangles) = (vertices.ToArray(), triangles.ToArray());
        Bounds = vertices.IsEmpty ? default : Bounds.Empty;
        foreach (var vertex in vertices)
        {
            Bounds = Bounds.Union(new(vertex.Position, vertex.Position));
            IsSolid &= vertex.Color.A >= 1;
        }
        for (var i = 0; i < triangles.Length; i += 3) Face(this.triangles.AsSpan(i, 3));
    }

    Mesh(Mesh fine, Mesh coarse) : this(fine.vertices, fine.triangles) => Coarse = coarse;

    public ReadOnlySpan<Vertex> Vertices => vertices;
    public ReadOnlySpan<ushort> Triangles => triangles;
    public Bounds Bounds { get; }

    /// <summary>Tells meshes apart in an order that is the same in each run.</summary>
    internal int Number { get; } = Interlocked.Increment(ref count);

    /// <summary>What stands in for it where it is only some pixels wide.</summary>
    internal Mesh? Coarse { get; }

    /// <summary>Whether nothing can be seen through it.</summary>
    internal bool IsSolid { get; } = true;

    // ---- Ready ones, with a height and width of 1 around (0, 0, 0) ----

    /// <summary>A ball of few triangles, for small things and crowds.</summary>
    public static Mesh Bead { get; } = Lathe(8, Arc(Vector2.Zero, 0.5f, -90, 90, 5));

    public static Mesh Sphere { get; } = new(Lathe(18, Arc(Vector2.Zero, 0.5f, -90, 90, 10)), coarse: Bead);

    public static Mesh Cylinder { get; } =
        Lathe(20, new(0, -0.5f), new(0.5f, -0.5f), new(0.5f, -0.5f), new(0.5f, 0.5f), new(0.5f, 0.5f), new(0, 0.5f));

    public static Mesh Cone { get; } =
        Lathe(20, new(0, -0.5f), new(0.5f, -0.5f), new(0.5f, -0.5f), new(0, 0.5f), new(0, 0.5f));

    /// <summary>Lies flat and is seen from above.</summary>
    public static Mesh Disc { get; } = Lathe(24, new(0.5f, 0), new(0, 0));

    /// <summary>Lies flat and is seen from above.</summary>
    public static Mesh Plane { get; } = Road(1, new(0, 0, -0.5f), new(0, 0, 0.5f));

    /// <summary>Lies flat; as wide as the others, and so thick.</summary>
    public static Mesh Ring(float thickness) => Rings.GetOrAdd(thickness, static thickness =>
        Lathe(28, Arc(new(0.5f - thickness / 2, 0), thickness / 2, 0, 360, 10)));

    /// <param name="edge">How far its edges are rounded.</param>
    public static Mesh Block(float width, float height, float depth, float edge = 0.1f) =>
        Blocks.GetOrAdd((new(width, height, depth), edge), static key => RoundedBlock.Block(key.Size, key.Edge));

    /// <summary>A flat ribbon along a way, as wide as it is told, seen from above.</summary>
    public static Mesh Road(float width, params ReadOnlySpan<Vector3> path) =>
        Sweep([new(width / 2, 0), new(-width / 2, 0)], path);

    // ---- From an outline, whose solid side lies to the left of the way that it runs; a point given twice is a sharp edge ----

    /// <summary>Turns an outline, of distances from the middle and heights, about the upright axis.</summary>
    public static Mesh Lathe(int sides, params ReadOnlySpan<Vector2> outline) => Extrusion.Revolve(sides, outline);

    /// <summary>Leads an outline, of widths and heights, along a way.</summary>
    public static Mesh Sweep(ReadOnlySpan<Vector2> outline, params ReadOnlySpan<Vector3> path) => Extrusion.Sweep(outline, path);

    /// <summary>The points of a part of a circle, for an outline.</summary>
    public static Vector2[] Arc(Vector2 center, float radius, float from, float to, int steps) =>
        [.. Enumerable.Range(0, steps + 1).Select(i => center + Angles.Direction(from + (to - from) * i / steps) * radius)];

    // ---- Larger things from smaller ones ----

    public static Mesh Join(params ReadOnlySpan<Mesh> parts)
    {
        var (vertices, triangles) = (new List<Vertex>(), new List<ushort>());
        foreach (var part in parts)
        {
            foreach (var index in part.triangles) triangles.Add(checked((ushort)(index + vertices.Count)));
            vertices.AddRange(part.vertices);
        }
        return new(vertices.ToArray(), triangles.ToArray());
    }

    public Mesh At(float x, float y, float z) => Changed(Matrix4x4.CreateTranslation(x, y, z));
    public Mesh Scaled(float x, float y, float z) => Changed(Matrix4x4.CreateScale(x, y, z));
    public Mesh Scaled(float size) => Scaled(size, size, size);

    /// <summary>Turned about z, then x, then y.</summary>
    public Mesh Turned(float x, float y, float z) => Changed(Matrix4x4.CreateFromQuaternion(Angles.FromEuler(x, y, z)));

    public Mesh Painted(Color color) => Painted(_ => color);

    /// <summary>Gives each place its own colour; between the corners they run into each other.</summary>
    public Mesh Painted(Func<Vector3, Color> colorAt) => Changed(vertex => vertex with { Color = colorAt(vertex.Position) });

    Mesh Changed(Matrix4x4 change)
    {
        Matrix4x4.Invert(change, out var back);
        var rotation = Matrix4x4.Transpose(back);
        return Changed(vertex => vertex with
        {
            Position = Vector3.Transform(vertex.Position, change),
            Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, rotation)),
        });
    }

    Mesh Changed(Func<Vertex, Vertex> change) => new(Array.ConvertAll(vertices, vertex => change(vertex)), triangles);

    /// <summary>Puts a triangle's corners in the order in which they are seen from its front.</summary>
    void Face(Span<ushort> triangle)
    {
        var (a, b, c) = (vertices[triangle[0]], vertices[triangle[1]], vertices[triangle[2]]);
        var front = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
        if (Vector3.Dot(front, a.Normal + b.Normal + c.Normal) > 0) (triangle[1], triangle[2]) = (triangle[2], triangle[1]);
    }
}
