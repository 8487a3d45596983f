namespace Whale.Engine;

/// <summary>A position and a rotation in the world.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Of(Node node) => new(node.Position, node.Rotation);

    public static void Move(Node node, Pose from, Pose to)
    {
        if (from.Position != to.Position) node.Position = to.Position;
        if (from.Rotation != to.Rotation) node.Rotation = to.Rotation;
    }

    public static Pose Between(Pose from, Pose to, float fraction) => from == to ? to : new(
        Vector3.Lerp(from.Position, to.Position, fraction), from.Rotation == to.Rotation ? to.Rotation : Quaternion.Lerp(from.Rotation, to.Rotation, fraction));

    /// <summary>
    /// Returns a copy of this pose. Values that differ between <paramref name="old"/> and <paramref name="now"/> are taken from
    /// <paramref name="now"/>.
    /// </summary>
    public Pose WithChanges(Pose old, Pose now) => new(
        new Vector3(
            IsNear(old.Position.X, now.Position.X) ? Position.X : now.Position.X,
            IsNear(old.Position.Y, now.Position.Y) ? Position.Y : now.Position.Y,
            IsNear(old.Position.Z, now.Position.Z) ? Position.Z : now.Position.Z),
        IsNear(MathF.Abs(Quaternion.Dot(old.Rotation, now.Rotation)), 1) ? Rotation : now.Rotation);

    /// <summary>Returns the offset and the rotation (axis times radians) between two poses.</summary>
    public (Vector3 Direction, Vector3 Turn) DifferenceTo(Pose other)
    {
        var rotation = other.Rotation * Quaternion.Conjugate(Rotation);
        if (rotation.W < 0) rotation = -rotation;
        var axis = new Vector3(rotation.X, rotation.Y, rotation.Z);
        var length = axis.Length();
        return (other.Position - Position, length < 1e-6f ? axis * 2 : axis * (2 * MathF.Atan2(length, rotation.W) / length));
    }

    /// <summary>Returns whether two numbers differ only by rounding errors.</summary>
    static bool IsNear(float a, float b) => MathF.Abs(a - b) <= 1e-5f + MathF.Abs(a) * 1e-6f;
}
