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
        if (angle < 0) angle += 360;
        // The sum for a tiny negative angle is rounded to 360.
        return angle == 360 ? 0 : angle;
    }

    /// <summary>Returns the shortest rotation from one angle to another, from -180 (inclusive) to 180 (exclusive).</summary>
    public static float Difference(float from, float to) => Wrap(to - from + 180) - 180;

    /// <summary>Returns the widest gap between neighbouring angles on a circle.</summary>
    public static float WidestGap(IEnumerable<float> angles)
    {
        float[] sortedAngles = [.. angles.Select(Wrap).Order()];
        if (sortedAngles.Length == 0) return 360;

        // The gap between the last angle and the first one crosses 0 degrees.
        var widestGap = sortedAngles[0] + 360 - sortedAngles[^1];
        for (var i = 1; i < sortedAngles.Length; i++) widestGap = MathF.Max(widestGap, sortedAngles[i] - sortedAngles[i - 1]);
        return widestGap;
    }

    /// <summary>Returns the unit vector at an angle, counter-clockwise from the right.</summary>
    public static Vector2 Direction(float angle) => new(MathF.Cos(angle * ToRadians), MathF.Sin(angle * ToRadians));

    /// <summary>Returns points on a circle around (0, 0), to draw its outline. The last one is the first one again.</summary>
    public static Vector2[] Circle(float radius)
    {
        const int sides = 32;
        return [.. Enumerable.Range(0, sides + 1).Select(side => Direction(side * 360f / sides) * radius)];
    }

    /// <summary>Returns the angle of a direction, counter-clockwise from the right.</summary>
    public static float FromDirection(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) * ToDegrees;

    public static Vector2 XY(this Vector3 vector) => new(vector.X, vector.Y);
}
