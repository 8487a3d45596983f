namespace Whale.Engine;

/// <summary>Converts positions in the world or on a canvas to positions in the window.</summary>
/// <param name="FromWorld">
/// Matrix from world space to view space, with the same scale on all axes. One unit of view space is a pixel in 2D, and a world unit in
/// perspective.
/// </param>
/// <param name="ToWindow">Matrix from view space to the window, whose edges are at -1 and 1.</param>
/// <param name="WindowSize">In pixels.</param>
readonly record struct View(Matrix4x4 FromWorld, Matrix4x4 ToWindow, Vector2 WindowSize)
{
    /// <summary>Whether the matrix makes distant objects smaller. Only then does W depend on z.</summary>
    public bool IsPerspective => ToWindow.M34 != 0;

    /// <summary>Length of a world unit in view space.</summary>
    public float UnitLength => new Vector3(FromWorld.M11, FromWorld.M12, FromWorld.M13).Length();

    /// <summary>Position of the viewer in view space. In 2D, the viewer is far away, in front of the middle of the window.</summary>
    public Vector3 ViewerPosition
    {
        get
        {
            if (IsPerspective) return Vector3.Zero;
            var halfWindowWidth = 1 / ToWindow.M11;
            var halfWindowHeight = -1 / ToWindow.M22; // In 2D, y points down in view space, so M22 is negative.
            return new(halfWindowWidth, halfWindowHeight, -1e6f);
        }
    }

    /// <summary>Returns the view of a camera, or a 2D view if there is no camera.</summary>
    /// <param name="shift">Offset of everything in the window, in screen points.</param>
    public static View Of(Camera? camera, Vector2 windowSize, Vector2 shift)
    {
        if (!camera) return Flat(Matrix4x4.CreateScale(Screen.Size.Y / Camera.DefaultHeight), windowSize, shift);
        if (!camera.IsPerspective)
        {
            var pointsPerUnit = Screen.Size.Y / 2 / camera.HalfHeight;
            return Flat(camera.WorldToView * Matrix4x4.CreateScale(pointsPerUnit), windowSize, shift);
        }

        // Length of a screen point in the window, which is 2 units wide and tall.
        var scale = new Vector2(ScreenScale(windowSize) * 2) / windowSize;
        var focalLength = Screen.Size.Y / 2 / MathF.Tan(camera.FieldOfView / 2 * Angles.ToRadians) * scale;
        const float near = Camera.Near;
        const float far = Camera.Far;
        // The usual matrix of a perspective projection.
        var toWindow = new Matrix4x4(
            focalLength.X, 0, 0, 0,
            0, focalLength.Y, 0, 0,
            shift.X * scale.X, shift.Y * scale.Y, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
        return new(camera.WorldToView, toWindow, windowSize);
    }

    /// <summary>
    /// Returns the view of a canvas. The canvas is measured in screen points, and its origin is the centre of the screen.
    /// </summary>
    public static View OfScreen(Vector2 windowSize, Vector2 shift) => Flat(Matrix4x4.Identity, windowSize, shift);

    static View Flat(in Matrix4x4 toScreen, Vector2 windowSize, Vector2 shift)
    {
        // View space is measured in pixels from the top left of the window, so y points down.
        var scale = ScreenScale(windowSize);
        var center = new Vector3(windowSize / 2 + shift * new Vector2(scale, -scale), 0);
        var toPixels = toScreen * Matrix4x4.CreateScale(scale, -scale, scale) * Matrix4x4.CreateTranslation(center);
        // Depths of up to a million pixels are visible.
        var toWindow = new Matrix4x4(
            2 / windowSize.X, 0, 0, 0,
            0, -2 / windowSize.Y, 0, 0,
            0, 0, 1e-6f, 0,
            -1, 1, 0, 1);
        return new(toPixels, toWindow, windowSize);
    }

    /// <summary>Returns the number of window pixels per screen point.</summary>
    public static float ScreenScale(Vector2 windowSize) => MathF.Min(windowSize.X / Screen.Size.X, windowSize.Y / Screen.Size.Y);

    /// <summary>
    /// Returns two opposite corners of the rectangle that the window shows at this depth. Corners and depth are in view space.
    /// </summary>
    public (Vector3 Corner, Vector3 OppositeCorner) WindowAt(float depth)
    {
        // The projection divides by W, so the edges of the window are at -W and W before.
        var w = depth * ToWindow.M34 + ToWindow.M44;
        var halfSize = new Vector3(w / ToWindow.M11, w / ToWindow.M22, 0);
        // The viewer looks at the middle of the window. In perspective, this ignores the shift, with which the screen shakes.
        var center = ViewerPosition with { Z = depth };
        return (center - halfSize, center + halfSize);
    }

    /// <summary>Returns whether any part of a sphere may be in the window.</summary>
    public bool Sees(Vector3 center, float radius)
    {
        // Before the projection divides by W, the edges of the window are at -W and W.
        var point = Vector4.Transform(center, ToWindow);

        // One unit away from the centre, a point can be this much closer to the middle of the window, and the edge this much farther out.
        var pointOffset = new Vector2(MathF.Abs(ToWindow.M11), MathF.Abs(ToWindow.M22));
        var edgeOffset = new Vector2(ToWindow.M34);
        var margin = radius * (pointOffset + edgeOffset);
        var isBehindViewer = point.W <= -radius;
        return !isBehindViewer && MathF.Abs(point.X) <= point.W + margin.X && MathF.Abs(point.Y) <= point.W + margin.Y;
    }

    /// <summary>Returns the number of window pixels per unit at a depth in view space.</summary>
    public float PixelsAt(float depth) => IsPerspective ? ToWindow.M11 * WindowSize.X / 2 / MathF.Max(depth, 0.1f) : 1;

    /// <summary>Converts a direction from world space to view space.</summary>
    public Vector3 Direction(Vector3 directionInWorld) => Vector3.Normalize(Vector3.TransformNormal(directionInWorld, FromWorld));
}
