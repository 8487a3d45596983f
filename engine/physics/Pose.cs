namespace Whale.Engine;

/// <summary>A position and a rotation in the world.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Of(Node node) => new(node.Position, node.Rotation);

    /// <summary>Moves a node from its current pose to another one.</summary>
    public static void Move(Node node, Pose from, Pose to)
    {
        if (from.Position != to.Position) node.Position = to.Position;
        if (from.Rotation != to.Rotation) node.Rotation = to.Rotation;
    }

    public static Pose Between(Pose from, Pose to, float fraction)
    {
        if (from == to) return to;
        var position = Vector3.Lerp(from.Position, to.Position, fraction);
        var rotation = from.Rotation == to.Rotation ? to.Rotation : Quaternion.Lerp(from.Rotation, to.Rotation, fraction);
        return new Pose(position, rotation);
    }

    /// <summary>
    /// Returns a copy of this pose. Values that differ between <paramref name="old"/> and <paramref name="now"/> are taken from
    /// <paramref name="now"/>.
    /// </summary>
    public Pose WithChanges(Pose old, Pose now)
    {
        var x = IsNear(old.Position.X, now.Position.X) ? Position.X : now.Position.X;
        var y = IsNear(old.Position.Y, now.Position.Y) ? Position.Y : now.Position.Y;
        var z = IsNear(old.Position.Z, now.Position.Z) ? Position.Z : now.Position.Z;

        // The dot product of two equal rotations is 1 or -1.
        var isSameRotation = IsNear(MathF.Abs(Quaternion.Dot(old.Rotation, now.Rotation)), 1);
        return new Pose(new Vector3(x, y, z), isSameRotation ? Rotation : now.Rotation);
    }

    /// <summary>Returns the offset and the rotation (axis times radians) between two poses.</summary>
    public (Vector3 Offset, Vector3 Turn) DifferenceTo(Pose other)
    {
        var rotation = other.Rotation * Quaternion.Conjugate(Rotation);
        // A quaternion and its negative are the same rotation. The one with a positive W has the smaller angle.
        if (rotation.W < 0) rotation = -rotation;

        // The vector part of a quaternion is the axis times the sine of half the angle. For tiny angles, that is half the angle.
        var vectorPart = new Vector3(rotation.X, rotation.Y, rotation.Z);
        var sine = vectorPart.Length();
        var turn = sine < 1e-6f ? vectorPart * 2 : vectorPart * (2 * MathF.Atan2(sine, rotation.W) / sine);
        return (other.Position - Position, turn);
    }

    /// <summary>Returns whether two numbers differ only by rounding errors.</summary>
    static bool IsNear(float a, float b) => MathF.Abs(a - b) <= 1e-5f + MathF.Abs(a) * 1e-6f;
}
