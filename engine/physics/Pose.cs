namespace Whale.Engine;

/// <summary>A place in the world and a turn.</summary>
readonly record struct Pose(Vector3 Place, Quaternion Turn)
{
    public static Pose Of(Node node) => new(node.Position, node.Rotation);

    /// <summary>Takes a node from one pose to another.</summary>
    public static void Move(Node node, Pose from, Pose to)
    {
        if (from.Place != to.Place) node.Position = to.Place;
        if (from.Turn != to.Turn) node.Rotation = to.Turn;
    }

    public static Pose Between(Pose from, Pose to, float share) => from == to ? to : new(
        Vector3.Lerp(from.Place, to.Place, share), from.Turn == to.Turn ? to.Turn : Quaternion.Lerp(from.Turn, to.Turn, share));

    /// <summary>This pose, with whatever changed between two looks at the node.</summary>
    public Pose Follow(Pose old, Pose now) => new(
        new Vector3(
            IsNear(old.Place.X, now.Place.X) ? Place.X : now.Place.X,
            IsNear(old.Place.Y, now.Place.Y) ? Place.Y : now.Place.Y,
            IsNear(old.Place.Z, now.Place.Z) ? Place.Z : now.Place.Z),
        IsNear(MathF.Abs(Quaternion.Dot(old.Turn, now.Turn)), 1) ? Turn : now.Turn);

    /// <summary>The way to another pose: how far, and by how many radians about which axes.</summary>
    public (Vector3 Way, Vector3 Turn) To(Pose other)
    {
        var turn = other.Turn * Quaternion.Conjugate(Turn);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var length = axis.Length();
        return (other.Place - Place, length < 1e-6f ? axis * 2 : axis * (2 * MathF.Atan2(length, turn.W) / length));
    }

    /// <summary>Whether only rounding tells them apart.</summary>
    static bool IsNear(float a, float b) => MathF.Abs(a - b) <= 1e-5f + MathF.Abs(a) * 1e-6f;
}
