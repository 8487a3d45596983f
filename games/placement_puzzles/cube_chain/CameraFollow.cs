namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// Shows the whole map, and follows nothing. The camera sways a little from side to side, so that the child can tell near objects from far
/// ones.
/// </summary>
public sealed class CameraFollow : Component
{
    const float PitchAngle = 10;
    const float MaxSwayAngle = 9;

    /// <summary>Radians per second.</summary>
    const float SwaySpeed = 0.5f;

    /// <summary>Margin on the left and on the right of the map, in cells.</summary>
    const float SideMargin = 0.65f;

    /// <summary>Margin above and below the map, in cells.</summary>
    const float VerticalMargin = 0.325f;

    /// <summary>Fraction of the screen's height that stays free above the map.</summary>
    const float HeaderFraction = 0.16f;

    Vector3 target;
    Vector3 velocity;
    float distance = 10;

    public required Camera cam;

    /// <summary>
    /// Objects within this horizontal distance of the map's centre stay on the screen, even while the camera sways.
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
        target = new(mapCenterX, mapCenterY + halfHeight * HeaderFraction, 0);

        // The front of the cubes is half a cell nearer to the camera than their centres.
        distance = halfHeight / MathF.Tan(cam.FieldOfView / 2 * Angles.ToRadians) + 0.5f;
        SafeDistance = halfHeight * aspect * 0.96f; // The camera's sway needs the rest.
    }

    protected override void OnLateUpdate()
    {
        var swayAngle = MaxSwayAngle * MathF.Sin(Time.AnimationNow * SwaySpeed);
        Node.Rotation = Angles.FromEuler(PitchAngle, swayAngle, 0);

        var forward = Vector3.Transform(Vector3.UnitZ, Node.Rotation);
        var goal = target - forward * distance;
        Node.Position = Glide.SmoothDamp(goal, position: Node.Position, ref velocity, smoothTime: 0.25f, Time.Delta);
    }
}
