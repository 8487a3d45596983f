namespace Whale.Engine;

static class RoundedBlock
{
    const int Lines = 4;

    public static Mesh Block(Vector3 size, float edge)
    {
        edge = Math.Clamp(edge, 0.001f, MathF.Min(size.X, MathF.Min(size.Y, size.Z)) / 2);
        var (vertices, triangles) = (new List<Vertex>(), new List<ushort>());
        ReadOnlySpan<Quaternion> sides = [
            Quaternion.Identity, Angles.FromEuler(0, 90, 0), Angles.FromEuler(0, 180, 0), Angles.FromEuler(0, 270, 0),
            Angles.FromEuler(90, 0, 0), Angles.FromEuler(270, 0, 0)];
        foreach (var side in sides)
        {
            for (var i = 0; i < Lines * Lines; i++)
            {
                var (column, row) = (i % Lines, i / Lines);
                var at = Vector3.Abs(Vector3.Transform(size, side)) / 2;
                var point = new Vector3(OffsetOf(column, at.X, edge), OffsetOf(row, at.Y, edge), -at.Z);
                var core = Vector3.Clamp(point, -at + new Vector3(edge), at - new Vector3(edge));
                var normal = Vector3.Normalize(point - core);
                var picture = new Vector2(point.X / at.X + 1, 1 - point.Y / at.Y) / 2;
                vertices.Add(new Vertex(
                    Vector3.Transform(core + normal * edge, side), Vector3.Transform(normal, side), picture, Color.White));
                if (column == 0 || row == 0) continue;
                var last = vertices.Count - 1;
                triangles.AddRange([
                    (ushort)last, (ushort)(last - 1), (ushort)(last - Lines),
                    (ushort)(last - 1), (ushort)(last - Lines), (ushort)(last - Lines - 1)]);
            }
        }
        return new(vertices.ToArray(), triangles.ToArray());
    }

    /// <summary>Returns the offset from the centre of a face to one of its rows or columns of vertices.</summary>
    static float OffsetOf(int line, float half, float edge) => line switch
    {
        0 => -half,
        1 => edge - half,
        2 => half - edge,
        _ => half,
    };
}
