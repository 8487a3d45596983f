namespace Whale.Engine;

/// <summary>Creates meshes by revolving an outline around an axis, or by moving it along a path.</summary>
static class Extrusion
{
    delegate Vertex CornerAt(int row, int column);

    public static Mesh Revolve(int sides, ReadOnlySpan<Vector2> outline)
    {
        var (points, normals, fractions) = (outline.ToArray(), Normals(outline, isRound: true), Fractions(outline));
        return Skin(sides + 1, points.Length, (side, i) =>
        {
            var direction = Angles.Direction(side * 360f / sides);
            return new Vertex(Around(direction, points[i]), Around(direction, normals[i]), new(side / (float)sides, 1 - fractions[i]), Color.White);
        });

        static Vector3 Around(Vector2 direction, Vector2 point) => new(direction.X * point.X, point.Y, direction.Y * point.X);
    }

    public static Mesh Sweep(ReadOnlySpan<Vector2> outline, ReadOnlySpan<Vector3> path)
    {
        var (points, normals, fractions) = (outline.ToArray(), Normals(outline, isRound: false), Fractions(outline));
        var (steps, last) = (path.ToArray(), path.Length - 1);
        var forwards = Array.ConvertAll(Enumerable.Range(0, path.Length).ToArray(),
            step => Vector3.Normalize(steps[Math.Min(step + 1, last)] - steps[Math.Max(step - 1, 0)]));
        var rights = Rights(forwards);
        return Skin(path.Length, points.Length, (step, i) =>
        {
            var (right, up) = (rights[step], Vector3.Cross(forwards[step], rights[step]));
            var picture = new Vector2(1 - fractions[i], 1 - step / (float)last);
            return new Vertex(steps[step] + Across(points[i]), Across(normals[i]), picture, Color.White);

            Vector3 Across(Vector2 point) => right * point.X + up * point.Y;
        });
    }

    /// <summary>Returns the horizontal direction to the right at each point of a path.</summary>
    static Vector3[] Rights(Vector3[] forwards)
    {
        var level = Array.ConvertAll(forwards, forward => Vector3.Cross(Vector3.UnitY, forward));
        var right = level.FirstOrDefault(IsClear, Vector3.UnitX);
        return Array.ConvertAll(level, direction => right = Vector3.Normalize(IsClear(direction) ? direction : right));

        static bool IsClear(Vector3 direction) => direction.Length() > 0.001f;
    }

    /// <summary>Builds the triangles between rows of vertices.</summary>
    static Mesh Skin(int rows, int columns, CornerAt cornerAt)
    {
        var (vertices, triangles) = (new Vertex[rows * columns], new List<ushort>());
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i] = cornerAt(i / columns, i % columns);
            if (i < columns || i % columns == 0) continue;
            Add(i, i - 1, i - columns);
            Add(i - 1, i - columns, i - columns - 1);
        }
        return new(vertices, triangles.ToArray());

        void Add(int a, int b, int c)
        {
            if (vertices[a].Position != vertices[b].Position && vertices[b].Position != vertices[c].Position && vertices[c].Position != vertices[a].Position)
                triangles.AddRange([checked((ushort)a), (ushort)b, (ushort)c]);
        }
    }

    /// <summary>Returns the normal at each point of an outline.</summary>
    /// <param name="isRound">Whether the outline is revolved around an axis.</param>
    static Vector2[] Normals(ReadOnlySpan<Vector2> outline, bool isRound)
    {
        var normals = new Vector2[outline.Length];
        var isClosed = Vector2.Distance(outline[0], outline[^1]) < 1e-4f;
        for (var i = 0; i < outline.Length; i++)
        {
            var before = i > 0 ? outline[i] - outline[i - 1] : isClosed ? outline[^1] - outline[^2] : Vector2.Zero;
            var after = i < outline.Length - 1 ? outline[i + 1] - outline[i] : isClosed ? outline[1] - outline[0] : Vector2.Zero;
            if (isRound && i == 0 && outline[i].X == 0) before = after with { Y = -after.Y };
            if (isRound && i == outline.Length - 1 && outline[i].X == 0) after = before with { Y = -before.Y };
            var along = Unit(before) + Unit(after);
            normals[i] = along == default ? Vector2.UnitY : Unit(new Vector2(along.Y, -along.X));
        }
        return normals;

        static Vector2 Unit(Vector2 direction) => direction.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(direction);
    }

    /// <summary>Returns the position of each point along the outline, as a fraction of the outline's length.</summary>
    static float[] Fractions(ReadOnlySpan<Vector2> outline)
    {
        var fractions = new float[outline.Length];
        for (var i = 1; i < fractions.Length; i++) fractions[i] = fractions[i - 1] + Vector2.Distance(outline[i - 1], outline[i]);
        return Array.ConvertAll(fractions, fraction => fraction / fractions[^1]);
    }
}
