namespace Whale.Engine;

/// <summary>Shows the world. A scene without a camera has a 2D view that is 10 units high and centred on (0, 0).</summary>
public sealed class Camera : Component
{
    /// <summary>Height in world units that the screen shows if the scene has no camera.</summary>
    internal const float DefaultHeight = 10;

    // A perspective camera shows everything between these two distances, in world units.
    internal const float Near = 0.3f;
    internal const float Far = 1000;

    internal static readonly Color DefaultBackground = Color.Hex("#8FD8F4");

    /// <summary>
    /// Whether distant objects look smaller. Without perspective, every object is drawn in the same size at any distance.
    /// </summary>
    public bool IsPerspective { get; set; }

    /// <summary>Half the height of the visible area in world units, if the camera has no perspective.</summary>
    public float HalfHeight { get; set; } = DefaultHeight / 2;

    /// <summary>Vertical field of view of a perspective camera, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public Color Background { get; set; } = DefaultBackground;

    /// <summary>
    /// Matrix from world space to view space, where x points right, y up, and z in the direction in which the camera looks.
    /// </summary>
    public Matrix4x4 WorldToView
    {
        get
        {
            // The camera's scale has no effect on the view.
            var rotation = Matrix4x4.CreateFromQuaternion(Node.Rotation);

            // Unlike Node.Position, this includes effects such as shaking. They can move a node, but never rotate it.
            var positionWithEffects = Node.LocalToWorldAsDrawn.Translation;
            var translation = Matrix4x4.CreateTranslation(positionWithEffects);
            var viewToWorld = rotation * translation;
            return Matrix4x4.Invert(viewToWorld, out var worldToView) ? worldToView : Matrix4x4.Identity;
        }
    }

    /// <summary>
    /// Converts a position in the world to a position on the screen, in points from the bottom left. The returned z is the distance in
    /// front of the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var viewPosition = Vector3.Transform(point, WorldToView);
        var pointsPerUnit = Screen.Size.Y / 2 / HalfHeightAt(viewPosition.Z);
        var screenPosition = Screen.Size / 2 + viewPosition.XY() * pointsPerUnit;
        return new Vector3(screenPosition, viewPosition.Z);
    }

    /// <summary>Returns the point of the world that lies under a screen point, at the given distance in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector2 screenPoint, float distance = 10)
    {
        var unitsPerPoint = HalfHeightAt(distance) * 2 / Screen.Size.Y;
        var viewPosition = new Vector3((screenPoint - Screen.Size / 2) * unitsPerPoint, distance);
        Matrix4x4.Invert(WorldToView, out var viewToWorld);
        return Vector3.Transform(viewPosition, viewToWorld);
    }

    /// <summary>Returns the ray from the camera through a screen point.</summary>
    public Ray RayThrough(Vector2 screenPoint)
    {
        var nearPoint = ScreenToWorld(screenPoint, Near);
        var fartherPoint = ScreenToWorld(screenPoint, Near + 1);
        return new Ray(nearPoint, Vector3.Normalize(fartherPoint - nearPoint));
    }

    /// <summary>Returns half the height of the visible area at a distance in front of the camera.</summary>
    float HalfHeightAt(float distance)
    {
        if (!IsPerspective) return HalfHeight;
        return MathF.Tan(FieldOfView / 2 * Angles.ToRadians) * distance;
    }
}
