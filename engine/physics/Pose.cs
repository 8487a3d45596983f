namespace Whale.Engine;

/// <summary>A position and a rotation in the world.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Of(Node node) => new(node.Position, node.Rotation);

    /// <summary>Moves a node from its current pose to another one.</summary>
    public static void Move(Node node, Pose from, Pose to)
    {
        // Setting an equal value would mark the node as moved, too, and its matrices would be calculated again.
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
    /// Applies a move by the game to this pose, which physics has calculated. Takes over only the coordinates that the game has changed,
    /// and the rotation only if the game has changed it. For example, a falling body keeps its height when the game sets its x.
    /// </summary>
    /// <param name="before">Pose at which the game has found the node. It is interpolated, so it differs a little from this pose.</param>
    /// <param name="after">Pose to which the game has moved the node.</param>
    public Pose WithChange(Pose before, Pose after)
    {
        var x = ApplyChange(Position.X, before.Position.X, after.Position.X);
        var y = ApplyChange(Position.Y, before.Position.Y, after.Position.Y);
        var z = ApplyChange(Position.Z, before.Position.Z, after.Position.Z);

        // The dot product of two equal rotations is 1 or -1.
        var isSameRotation = IsNear(MathF.Abs(Quaternion.Dot(before.Rotation, after.Rotation)), 1);
        return new Pose(new Vector3(x, y, z), isSameRotation ? Rotation : after.Rotation);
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
