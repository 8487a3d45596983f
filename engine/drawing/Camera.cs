namespace Whale.Engine;

/// <summary>Shows the world. A scene without a camera has a 2D view that is 10 units high and centred on (0, 0).</summary>
public sealed class Camera : Component
{
    internal static readonly Color DefaultBackground = Color.Hex("#8FD8F4");

    /// <summary>Whether distant objects look smaller. Without perspective, every object is drawn in the same size at any distance.</summary>
    public bool IsPerspective { get; set; }

    /// <summary>Half the height of the visible area in world units, if the camera has no perspective.</summary>
    public float HalfHeight { get; set; } = 5;

    /// <summary>Vertical field of view of a perspective camera, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;
    public Color Background { get; set; } = DefaultBackground;

    /// <summary>
    /// Matrix from world space to view space, where x points right, y up, and z in the direction in which the camera looks.
    /// </summary>
    public Matrix4x4 View => Matrix4x4.Invert(
        Matrix4x4.CreateFromQuaternion(Node.Rotation) * Matrix4x4.CreateTranslation(Node.LocalToWorldWithEffects.Translation), out var view)
            ? view
            : Matrix4x4.Identity;

    /// <summary>
    /// Converts a position in the world to a position on the screen, in points from the bottom left. The returned z is the distance in
    /// front of the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var scale = Screen.Size.Y / 2 / HalfHeightAt(seen.Z);
        return new Vector3(Screen.Size / 2 + seen.XY() * scale, seen.Z);
    }

    /// <summary>Returns the point of the world that lies under a screen point, at the given distance in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector2 screenPoint, float distance = 10)
    {
        var seen = (screenPoint - Screen.Size / 2) * (HalfHeightAt(distance) * 2 / Screen.Size.Y);
        Matrix4x4.Invert(View, out var toWorld);
        return Vector3.Transform(new Vector3(seen, distance), toWorld);
    }

    /// <summary>Returns the ray from the camera through a screen point.</summary>
    public Ray RayThrough(Vector2 screenPoint)
    {
        var near = ScreenToWorld(screenPoint, Near);
        return new Ray(near, Vector3.Normalize(ScreenToWorld(screenPoint, Near + 1) - near));
    }

    float HalfHeightAt(float distance) => IsPerspective ? MathF.Tan(FieldOfView / 2 * Angles.ToRadians) * distance : HalfHeight;
}
