namespace Whale.Engine;

/// <summary>
/// Creates meshes by revolving an outline around an axis, or by moving it along a path. A point that the outline lists twice makes a sharp
/// edge.
/// </summary>
static class Extrusion
{
    delegate Vertex VertexAt(int row, int column);

    public static Mesh Revolve(int sides, ReadOnlySpan<Vector2> outline)
    {
        var points = outline.ToArray();
        var normals = Normals(outline, isRevolved: true);
        var fractions = Fractions(outline);

        // The last row lies on the first one, but has the other end of the texture.
        return CreateSurface(rows: sides + 1, columns: points.Length, (side, i) =>
        {
            var direction = Angles.Direction(side * 360f / sides);
            var texturePoint = new Vector2(side / (float)sides, 1 - fractions[i]);
            var position = Revolved(points[i], direction);
            var normal = Revolved(normals[i], direction);
            return new Vertex(position, normal, texturePoint, Color.White);
        });

        static Vector3 Revolved(Vector2 point, Vector2 direction) => new(direction.X * point.X, point.Y, direction.Y * point.X);
    }

    public static Mesh Sweep(ReadOnlySpan<Vector2> outline, ReadOnlySpan<Vector3> path)
    {
        var points = outline.ToArray();
        var normals = Normals(outline, isRevolved: false);
        var fractions = Fractions(outline);
        var positions = path.ToArray();
        var forwards = ForwardDirections(positions);
        var rights = RightDirections(forwards);
        return CreateSurface(rows: positions.Length, columns: points.Length, (step, i) =>
        {
            var right = rights[step];
            var up = Vector3.Cross(forwards[step], right);
            // The outline is listed counter-clockwise, so its upper side runs from right to left.
            var fractionFromLeft = 1 - fractions[i];
            // The top of the texture lies at the end of the path.
            var fractionFromEnd = 1 - step / (float)(positions.Length - 1);
            var texturePoint = new Vector2(fractionFromLeft, fractionFromEnd);
            return new Vertex(positions[step] + ToWorld(points[i]), ToWorld(normals[i]), texturePoint, Color.White);

            Vector3 ToWorld(Vector2 point) => right * point.X + up * point.Y;
        });
    }

    /// <summary>Returns the direction of a path at each of its points.</summary>
    static Vector3[] ForwardDirections(Vector3[] path)
    {
        var forwards = new Vector3[path.Length];
        for (var i = 0; i < path.Length; i++)
        {
            var previous = path[Math.Max(i - 1, 0)];
            var next = path[Math.Min(i + 1, path.Length - 1)];
            forwards[i] = Vector3.Normalize(next - previous);
        }
        return forwards;
    }

    /// <summary>Returns the horizontal direction to the right at each point of a path.</summary>
    static Vector3[] RightDirections(Vector3[] forwards)
    {
        var rights = Array.ConvertAll(forwards, forward => Vector3.Cross(Vector3.UnitY, forward));

        // A vertical part of the path has no direction to the right, so it keeps the previous one. If the path begins vertically, it takes
        // the next one instead.
        var right = Array.Find(rights, HasDirection);
        if (right == default) right = Vector3.UnitX;
        for (var i = 0; i < rights.Length; i++)
        {
            if (HasDirection(rights[i])) right = rights[i];
            right = Vector3.Normalize(right);
            rights[i] = right;
        }
        return rights;

        static bool HasDirection(Vector3 vector) => vector.Length() > 0.001f;
    }

    /// <summary>Builds the triangles between rows of vertices.</summary>
    static Mesh CreateSurface(int rows, int columns, VertexAt vertexAt)
    {
        var vertices = new Vertex[rows * columns];
        var triangles = new List<ushort>();
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i] = vertexAt(i / columns, i % columns);
            var isInFirstRow = i < columns;
            var isInFirstColumn = i % columns == 0;
            if (isInFirstRow || isInFirstColumn) continue;

            // Two triangles fill the square between this vertex and its neighbours in the previous row and column. The mesh corrects their
            // winding order.
            AddTriangle(i, i - 1, i - columns);
            AddTriangle(i - 1, i - columns, i - columns - 1);
        }
        return new(vertices, triangles.ToArray());

        void AddTriangle(int a, int b, int c)
        {
            var positionA = vertices[a].Position;
            var positionB = vertices[b].Position;
            var positionC = vertices[c].Position;
            var hasArea = positionA != positionB && positionB != positionC && positionC != positionA;
            if (hasArea) triangles.AddRange([checked((ushort)a), checked((ushort)b), checked((ushort)c)]);
        }
    }

    /// <summary>Returns the normal at each point of an outline.</summary>
    /// <param name="isRevolved">Whether the outline will be revolved around its y axis.</param>
    static Vector2[] Normals(ReadOnlySpan<Vector2> outline, bool isRevolved)
    {
        var normals = new Vector2[outline.Length];
        var last = outline.Length - 1;
        var isClosed = Vector2.Distance(outline[0], outline[last]) < 1e-4f;
        for (var i = 0; i < outline.Length; i++)
        {
            // The sides of the outline before and after this point. If the outline is closed, its last side comes before its first one.
            var sideBefore = Vector2.Zero;
            if (i > 0) sideBefore = outline[i] - outline[i - 1];
            else if (isClosed) sideBefore = outline[last] - outline[last - 1];

            var sideAfter = Vector2.Zero;
            if (i < last) sideAfter = outline[i + 1] - outline[i];
            else if (isClosed) sideAfter = outline[1] - outline[0];

            // On the axis, the outline continues with its mirror image.
            var isOnAxis = isRevolved && outline[i].X == 0;
            if (isOnAxis && i == 0) sideBefore = ContinuedBeyondAxis(sideAfter);
            if (isOnAxis && i == last) sideAfter = ContinuedBeyondAxis(sideBefore);

            var direction = Unit(sideBefore) + Unit(sideAfter);
            normals[i] = direction == default ? Vector2.UnitY : Unit(new Vector2(direction.Y, -direction.X));
        }
        return normals;

        // Mirroring a side at the axis negates its x. Following it in the opposite direction negates x once more, and y too.
        static Vector2 ContinuedBeyondAxis(Vector2 side) => side with { Y = -side.Y };

        // There is no direction between the two equal points of a sharp edge.
        static Vector2 Unit(Vector2 direction) => direction.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(direction);
    }

    /// <summary>Returns the position of each point along the outline, as a fraction of the outline's length.</summary>
    static float[] Fractions(ReadOnlySpan<Vector2> outline)
    {
        var distances = new float[outline.Length];
        for (var i = 1; i < distances.Length; i++)
            distances[i] = distances[i - 1] + Vector2.Distance(outline[i - 1], outline[i]);
        return Array.ConvertAll(distances, distance => distance / distances[^1]);
    }
}
