namespace Whale.Engine;

/// <summary>Creates blocks with rounded edges.</summary>
static class RoundedBlock
{
    /// <summary>
    /// Number of vertices along each side of a face. The two inner ones lie where the rounded edges begin, so that the middle of the face
    /// is flat.
    /// </summary>
    const int VerticesPerSide = 4;

    /// <summary>Rotations that turn the front face into each of the six faces.</summary>
    static readonly Quaternion[] FaceRotations =
    [
        Quaternion.Identity,
        Angles.FromEuler(0, 90, 0),
        Angles.FromEuler(0, 180, 0),
        Angles.FromEuler(0, 270, 0),
        Angles.FromEuler(90, 0, 0),
        Angles.FromEuler(270, 0, 0),
    ];

    public static Mesh Block(Vector3 size, float edgeRadius)
    {
        var shortestSide = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        // VertexAt calculates the normals from the rounding of the edges, so the radius can't be 0.
        edgeRadius = Math.Clamp(edgeRadius, 0.001f, shortestSide / 2);
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var rotation in FaceRotations) AddFace(rotation);
        return new(vertices.ToArray(), triangles.ToArray());

        void AddFace(Quaternion rotation)
        {
            // Width, height and depth as seen from this face. For example, the block's depth is the width of its side faces.
            var sizeFromHere = Vector3.Abs(Vector3.Transform(size, rotation));
            var halfSize = sizeFromHere / 2;
            for (var row = 0; row < VerticesPerSide; row++)
            {
                for (var column = 0; column < VerticesPerSide; column++)
                {
                    vertices.Add(VertexAt(row, column, halfSize, edgeRadius, rotation));
                    if (row > 0 && column > 0) AddSquare(vertices.Count - 1);
                }
            }
        }

        // Adds two triangles between a vertex and its neighbours in the previous row and column. The mesh corrects their winding order.
        void AddSquare(int vertex)
        {
            var left = vertex - 1;
            var below = vertex - VerticesPerSide;
            triangles.AddRange([(ushort)vertex, (ushort)left, (ushort)below]);
            triangles.AddRange([(ushort)left, (ushort)below, (ushort)(below - 1)]);
        }
    }

    static Vertex VertexAt(int row, int column, Vector3 halfSize, float edgeRadius, Quaternion rotation)
    {
        // Rounds the edges: moves a point of a block with sharp edges to the nearest point of a smaller block, and from there outwards by
        // the radius of the edges.
        var sharpPoint = new Vector3(OffsetOf(column, halfSize.X, edgeRadius), OffsetOf(row, halfSize.Y, edgeRadius), -halfSize.Z);
        var pointOnSmallerBlock = Vector3.Clamp(sharpPoint, -halfSize + new Vector3(edgeRadius), halfSize - new Vector3(edgeRadius));
        var normal = Vector3.Normalize(sharpPoint - pointOnSmallerBlock);
        var position = pointOnSmallerBlock + normal * edgeRadius;

        // The face reaches from -1 to 1 with y up, and the texture from 0 to 1 with y down.
        var pointOnFace = new Vector2(sharpPoint.X / halfSize.X, sharpPoint.Y / halfSize.Y);
        var texturePoint = new Vector2(pointOnFace.X + 1, 1 - pointOnFace.Y) / 2;
        return new(Vector3.Transform(position, rotation), Vector3.Transform(normal, rotation), texturePoint, Color.White);
    }

    /// <summary>Returns the offset from the centre of a face to one of its rows or columns of vertices.</summary>
    static float OffsetOf(int line, float halfSize, float edgeRadius) => line switch
    {
        0 => -halfSize,
        1 => edgeRadius - halfSize,
        2 => halfSize - edgeRadius,
        _ => halfSize,
    };
}
