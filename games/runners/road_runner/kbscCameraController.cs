namespace Whale.Runners.RoadRunner;

/// <summary>
/// Keeps the camera behind and above the child's car. The camera is far away and has a narrow field of view, so that cars ahead don't look
/// too small.
/// </summary>
public sealed class kbscCameraController : Component
{
    const float FieldOfView = 24, zoomInFov = 17, BoostFov = 29;
    const float Pitch = 14;

    /// <summary>Fraction of the car's sideways movement that the camera follows.</summary>
    const float Aside = 0.7f;

    static readonly Vector3 Offset = new(0, 13, -33);

    Vector3 velocity;

    public required kbscPlayerController Player { get; init; }
    public required Camera Camera { get; init; }

    Vector3 Goal => Player.Car!.Position * new Vector3(Aside, 0, 1) + Offset;

    public void ResetCamera() => (Node.Position, Node.Rotation, Camera.FieldOfView, velocity) = (Goal, Angles.FromEuler(Pitch, 0, 0), FieldOfView, default);

    protected override void OnLateUpdate()
    {
        if (Player.IsDriving)
        {
            var x = Glide.SmoothDamp(Goal, Node.Position, ref velocity, 0.15f, Time.Delta).X;
            Node.Position = Goal with { X = x };
            var fov = float.Lerp(FieldOfView, BoostFov, Player.particle.Strength);
            Camera.FieldOfView += (fov - Camera.FieldOfView) * MathF.Min(1, 5 * Time.Delta);
            return;
        }
        Node.Position = Glide.SmoothDamp(Goal, Node.Position, ref velocity, 0.5f, Time.Delta);
        if (Player.Car!.Get<Body3D>() != null) Camera.FieldOfView = MathF.Max(zoomInFov, Camera.FieldOfView - 30 * Time.Delta);
    }
}
