/*
 * Builds triangle meshes from a flat outline, either spun around the upright axis or carried along
 * a way. Both public methods first derive a normal and a share of the total length for each
 * outline point, then hand Skin a function that makes the corner for a row and column. Each row is
 * one copy of the outline, and Skin joins it to the row before. No state is kept between calls.
 */
namespace Whale.Engine;

/// <summary>Makes meshes by moving an outline through space.</summary>
static class Profile
{
    delegate Corner CornerAt(int row, int column);

    public static Mesh Turn(int sides, ReadOnlySpan<Vector2> outline)
    {
        var (points, normals, shares) = (outline.ToArray(), Normals(outline, isRound: true), Shares(outline));
        // The extra row closes the circle at 360 degrees, where the picture coordinate is 1
        // instead of 0. If the first row were reused, the last strip would run backwards through
        // the picture.
        return Skin(sides + 1, points.Length, (side, i) =>
        {
            var way = Angles.Direction(side * 360f / sides);
            return new Corner(Around(way, points[i]), Around(way, normals[i]), new(side / (float)sides, 1 - shares[i]), Color.White);
        });

        static Vector3 Around(Vector2 way, Vector2 point) => new(way.X * point.X, point.Y, way.Y * point.X);
    }

    public static Mesh Lead(ReadOnlySpan<Vector2> outline, ReadOnlySpan<Vector3> way)
    {
        var (points, normals, shares) = (outline.ToArray(), Normals(outline, isRound: false), Shares(outline));
        var (steps, last) = (way.ToArray(), way.Length - 1);
        // Each direction runs from the previous point to the next, or from the point itself at the
        // ends. These two must differ, or normalizing gives NaN, so a way needs at least two
        // points.
        var forwards = Array.ConvertAll(Enumerable.Range(0, way.Length).ToArray(),
            step => Vector3.Normalize(steps[Math.Min(step + 1, last)] - steps[Math.Max(step - 1, 0)]));
        var rights = Rights(forwards);
        return Skin(way.Length, points.Length, (step, i) =>
        {
            var (right, up) = (rights[step], Vector3.Cross(forwards[step], rights[step]));
            var picture = new Vector2(1 - shares[i], 1 - step / (float)last);
            return new Corner(steps[step] + Across(points[i]), Across(normals[i]), picture, Color.White);

            Vector3 Across(Vector2 point) => right * point.X + up * point.Y;
        });
    }

    /// <summary>What lies to the right all along a way: level, and where the way is upright, as before or after that.</summary>
    static Vector3[] Rights(Vector3[] forwards)
    {
        var level = Array.ConvertAll(forwards, forward => Vector3.Cross(Vector3.UnitY, forward));
        var right = level.FirstOrDefault(IsClear, Vector3.UnitX);
        // The lambda also stores its result, so an upright step repeats the one before. Upright
        // steps at the start use the first clear one.
        return Array.ConvertAll(level, one => right = Vector3.Normalize(IsClear(one) ? one : right));

        static bool IsClear(Vector3 one) => one.Length() > 0.001f;
    }

    /// <summary>Covers rows of corners with triangles.</summary>
    static Mesh Skin(int rows, int columns, CornerAt cornerAt)
    {
        var (corners, triangles) = (new Corner[rows * columns], new List<ushort>());
        for (var i = 0; i < corners.Length; i++)
        {
            corners[i] = cornerAt(i / columns, i % columns);
            if (i < columns || i % columns == 0) continue;
            Add(i, i - 1, i - columns);
            Add(i - 1, i - columns, i - columns - 1);
        }
        return new(corners, triangles.ToArray());

        void Add(int a, int b, int c)
        {
            // Where an outline point lies on the axis, all its copies coincide, so triangles there
            // can have no area and are dropped. Checking only a for overflow is enough, because
            // both calls pass their largest index first.
            if (corners[a].Place != corners[b].Place && corners[b].Place != corners[c].Place && corners[c].Place != corners[a].Place)
                triangles.AddRange([checked((ushort)a), (ushort)b, (ushort)c]);
        }
    }

    /// <summary>Which way each point of an outline faces: between the lines before and after it, which may lack at its ends.</summary>
    /// <param name="isRound">What ends on the upright axis goes on there on the other side.</param>
    static Vector2[] Normals(ReadOnlySpan<Vector2> outline, bool isRound)
    {
        var normals = new Vector2[outline.Length];
        var isClosed = Vector2.Distance(outline[0], outline[^1]) < 1e-4f;
        for (var i = 0; i < outline.Length; i++)
        {
            var before = i > 0 ? outline[i] - outline[i - 1] : isClosed ? outline[^1] - outline[^2] : Vector2.Zero;
            var after = i < outline.Length - 1 ? outline[i + 1] - outline[i] : isClosed ? outline[1] - outline[0] : Vector2.Zero;
            // Mirrors the line across the axis: (3, 4) gets (3, -4) before it, so the normal is
            // exactly upright and the tip has no crease.
            if (isRound && i == 0 && outline[i].X == 0) before = after with { Y = -after.Y };
            if (isRound && i == outline.Length - 1 && outline[i].X == 0) after = before with { Y = -before.Y };
            var along = Unit(before) + Unit(after);
            // Turns the direction clockwise, so an outline that rises, (0, 1), faces right, (1,
            // 0).
            normals[i] = along == default ? Vector2.UnitY : Unit(new Vector2(along.Y, -along.X));
        }
        return normals;

        static Vector2 Unit(Vector2 way) => way.Length() < 1e-5f ? Vector2.Zero : Vector2.Normalize(way);
    }

    /// <summary>How far along the outline each of its points lies, from 0 to 1.</summary>
    static float[] Shares(ReadOnlySpan<Vector2> outline)
    {
        var shares = new float[outline.Length];
        for (var i = 1; i < shares.Length; i++) shares[i] = shares[i - 1] + Vector2.Distance(outline[i - 1], outline[i]);
        // Lines of lengths 3 and 1 give 0, 0.75 and 1.
        return Array.ConvertAll(shares, share => share / shares[^1]);
    }
}
