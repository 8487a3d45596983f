using System.Numerics;

namespace Whale.Engine;

/// <summary>A place in the plane and a turn, in radians.</summary>
readonly record struct Pose(Vector2 Place, float Turn)
{
    public static Pose Of(Node node)
    {
        var turn = node.Rotation;
        return new Pose(node.Position2D, MathF.Atan2(
            2 * (turn.X * turn.Y + turn.Z * turn.W), 1 - 2 * (turn.Y * turn.Y + turn.Z * turn.Z)));
    }

    /// <summary>Takes a node from one pose to another. Its depth, and a turn out of the plane, stay as they are.</summary>
    public static void Move(Node node, Pose from, Pose to)
    {
        if (from.Place != to.Place) node.Position2D = to.Place;
        if (from.Turn != to.Turn)
            node.Rotation = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, to.Turn - from.Turn) * node.Rotation);
    }

    /// <summary>A point of the world as it is seen from here.</summary>
    public Vector2 ToLocal(Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(Turn);
        var way = point - Place;
        return new Vector2(way.X * cos + way.Y * sin, way.Y * cos - way.X * sin);
    }

    public static Pose Between(Pose from, Pose to, float share) => new(
        Vector2.Lerp(from.Place, to.Place, share), from.Turn + MathF.IEEERemainder(to.Turn - from.Turn, MathF.Tau) * share);

    /// <summary>This pose, with whatever changed between two looks at the node.</summary>
    public Pose Follow(Pose old, Pose now) => new(
        new Vector2(
            IsNear(old.Place.X, now.Place.X) ? Place.X : now.Place.X,
            IsNear(old.Place.Y, now.Place.Y) ? Place.Y : now.Place.Y),
        IsNear(MathF.IEEERemainder(old.Turn - now.Turn, MathF.Tau), 0) ? Turn : now.Turn);

    /// <summary>Whether only rounding tells them apart.</summary>
    static bool IsNear(float a, float b) => MathF.Abs(a - b) <= 1e-5f + MathF.Abs(a) * 1e-6f;
}
