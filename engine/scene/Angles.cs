namespace Whale.Engine;

/// <summary>Converts between angles in degrees, directions and rotations.</summary>
public static class Angles
{
    public const float ToDegrees = 180 / MathF.PI;
    public const float ToRadians = MathF.PI / 180;

    /// <summary>Returns a rotation about z, then x, then y. The angles are in degrees.</summary>
    public static Quaternion FromEuler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * ToRadians, x * ToRadians, z * ToRadians);

    /// <summary>Normalises an angle to the range from 0 (inclusive) to 360 (exclusive).</summary>
    public static float Wrap(float angle)
    {
        angle %= 360;
        return angle < 0 ? angle + 360 : angle;
    }

    /// <summary>Returns the shortest rotation from one angle to another, from -180 (inclusive) to 180 (exclusive).</summary>
    public static float Difference(float from, float to) => Wrap(to - from + 180) - 180;

    /// <summary>Returns the widest gap between neighbouring angles on a circle.</summary>
    public static float WidestGap(IEnumerable<float> angles)
    {
        float[] around = [.. angles.Select(Wrap).Order()];
        return around.Select((angle, i) => i > 0 ? angle - around[i - 1] : angle + 360 - around[^1]).DefaultIfEmpty(360).Max();
    }

    /// <summary>Returns the unit vector at an angle, counter-clockwise from the right.</summary>
    public static Vector2 Direction(float angle) => new(MathF.Cos(angle * ToRadians), MathF.Sin(angle * ToRadians));

    /// <summary>Returns the angle of a direction, counter-clockwise from the right.</summary>
    public static float FromDirection(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) * ToDegrees;

    public static Vector2 XY(this Vector3 vector) => new(vector.X, vector.Y);
}
