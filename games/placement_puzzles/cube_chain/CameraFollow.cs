namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Follows the caterpillar's head, but only so far that the whole map stays visible.</summary>
public sealed class CameraFollow : Component
{
    const float PitchAngle = 10;

    /// <summary>How far the camera moves with the target, as a fraction of the target's distance from the middle of the view.</summary>
    const float FollowedFraction = 0.1f;

    /// <summary>Margin on the left and on the right of the map, in cells.</summary>
    const float SideMargin = 0.7f;

    /// <summary>Margin above and below the map, in cells.</summary>
    const float VerticalMargin = 0.325f;

    /// <summary>Fraction of the screen's height that stays free above the map.</summary>
    const float HeaderFraction = 0.16f;

    /// <summary>Seconds by which the camera lags behind its target.</summary>
    public float smoothTime = 0.25f;

    /// <summary>Middle of the view that shows the whole map.</summary>
    Vector3 viewCenter;

    Vector3 velocity;
    float distance = 10;

    public required Camera cam;

    /// <summary>The point to follow. The larger its Z is, the nearer the camera comes.</summary>
    public Vector3 target;

    /// <summary>
    /// Objects within this horizontal distance of the map's centre stay on the screen, wherever the head is.
    /// </summary>
    public float SafeDistance { get; private set; }

    public void ShowWhole(CubeMap map)
    {
        var aspect = Screen.Size.X / Screen.Size.Y;
        var halfHeightForRows = (map.Height / 2f + VerticalMargin) / (1 - HeaderFraction);
        var halfHeightForColumns = (map.Width / 2f + SideMargin) / aspect;
        var halfHeight = MathF.Max(halfHeightForRows, halfHeightForColumns);

        var mapCenterX = (map.Width - 1) / 2f;
        var mapCenterY = (map.Height - 1) / 2f;
        // The camera looks at a point above the map's centre, so that the map is below the header.
        viewCenter = new(mapCenterX, mapCenterY + halfHeight * HeaderFraction, 0);

        // The front of the cubes is half a cell nearer to the camera than their centres.
        distance = halfHeight / MathF.Tan(cam.FieldOfView / 2 * Angles.ToRadians) + 0.5f;
        SafeDistance = halfHeight * aspect * 0.94f; // The camera needs the rest to follow the head.
    }

    protected override void OnCreate() => Node.Rotation = Angles.FromEuler(PitchAngle, 0, 0);

    protected override void OnLateUpdate()
    {
        var forward = Vector3.Transform(Vector3.UnitZ, Node.Rotation);
        var viewedPoint = Vector3.Lerp(viewCenter, target, FollowedFraction);
        var goal = viewedPoint - forward * distance;
        Node.Position = Glide.SmoothDamp(goal, position: Node.Position, ref velocity, smoothTime, Time.Delta);
    }
}
