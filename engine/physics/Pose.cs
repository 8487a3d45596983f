namespace Whale.Engine;

/// <summary>A position and a rotation in the world.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Of(Node node) => new(node.Position, node.Rotation);

    public static Pose Between(Pose from, Pose to, float fraction)
    {
        if (from == to) return to;
        var position = Vector3.Lerp(from.Position, to.Position, fraction);
        var rotation = from.Rotation == to.Rotation ? to.Rotation : Quaternion.Lerp(from.Rotation, to.Rotation, fraction);
        return new Pose(position, rotation);
    }

    /// <summary>
    /// Returns this pose, which physics has calculated, with the coordinates that the game has changed by moving the node. The rotation
    /// changes only if the game has rotated the node. For example, a falling body keeps its height when the game sets its x.
    /// </summary>
    /// <param name="from">Pose of the node before the move. It is interpolated, so it differs a little from the pose of the body.</param>
    /// <param name="to">Pose of the node after the move.</param>
    public Pose WithMoveByGame(Pose from, Pose to)
    {
        var x = ApplyChange(Position.X, from.Position.X, to.Position.X);
        var y = ApplyChange(Position.Y, from.Position.Y, to.Position.Y);
        var z = ApplyChange(Position.Z, from.Position.Z, to.Position.Z);

        // The dot product of two equal rotations is 1 or -1.
        var isSameRotation = IsNear(MathF.Abs(Quaternion.Dot(from.Rotation, to.Rotation)), 1);
        return new Pose(new Vector3(x, y, z), isSameRotation ? Rotation : to.Rotation);
    }

    static float ApplyChange(float coordinate, float before, float after) => IsNear(before, after) ? coordinate : after;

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
