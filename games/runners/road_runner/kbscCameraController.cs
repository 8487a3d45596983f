namespace Whale.Runners.RoadRunner;

/// <summary>
/// Keeps the camera behind and above the child's car. The camera is far away and has a narrow field of view, so that cars ahead don't look
/// too small.
/// </summary>
public sealed class kbscCameraController : Component
{
    // Fields of view, in degrees.
    const float FieldOfView = 24;
    const float BoostFieldOfView = 29;

    /// <summary>Field of view after a crash, in degrees. It is narrow, so that the child sees the car from close up.</summary>
    const float zoomInFov = 17;

    /// <summary>Degrees by which the camera looks down.</summary>
    const float Pitch = 14;

    /// <summary>After a crash, the field of view shrinks by this many degrees per second.</summary>
    const float ZoomSpeed = 30;

    /// <summary>Smoothing rate of the field of view while driving, per second. A higher value makes it change faster.</summary>
    const float FieldOfViewSmoothing = 5;

    /// <summary>Seconds by which the camera lags behind the car's sideways movement.</summary>
    const float SidewaysLag = 0.15f;

    /// <summary>Seconds by which the camera lags behind a car that tumbles after a crash.</summary>
    const float CrashLag = 0.5f;

    /// <summary>Fraction of the car's sideways movement that the camera follows.</summary>
    const float SidewaysFraction = 0.7f;

    /// <summary>Offset from the car to the camera.</summary>
    static readonly Vector3 Offset = new(0, 13, -33);

    Vector3 velocity;

    public required kbscPlayerController Player { get; init; }
    public required Camera Camera { get; init; }

    Vector3 GoalPosition
    {
        get
        {
            var car = Player.Car!.Position;
            return new Vector3(car.X * SidewaysFraction, 0, car.Z) + Offset;
        }
    }

    bool HasCrashed => Player.Car!.Get<Wreck>() != null;

    public void ResetCamera()
    {
        Node.Position = GoalPosition;
        Node.Rotation = Angles.FromEuler(Pitch, 0, 0);
        Camera.FieldOfView = FieldOfView;
        velocity = default;
    }

    protected override void OnLateUpdate()
    {
        if (Player.IsDriving)
        {
            FollowCar();
            return;
        }
        // After a crash. Before a drive, the camera is at its goal already, because the car stands still.
        Node.Position = Glide.SmoothDamp(goal: GoalPosition, position: Node.Position, ref velocity, CrashLag, Time.Delta);
        if (HasCrashed) Camera.FieldOfView = MathF.Max(zoomInFov, Camera.FieldOfView - ZoomSpeed * Time.Delta);
    }

    /// <summary>Follows the car smoothly to the side, but without any delay along the road.</summary>
    void FollowCar()
    {
        var smoothPosition = Glide.SmoothDamp(goal: GoalPosition, position: Node.Position, ref velocity, SidewaysLag, Time.Delta);
        Node.Position = GoalPosition with { X = smoothPosition.X };

        var speedLines = Player.particle; // they are strong while the car has a boost
        var goalFieldOfView = float.Lerp(FieldOfView, BoostFieldOfView, speedLines.Strength);
        var coveredFraction = Smoothing.Fraction(FieldOfViewSmoothing, Time.Delta);
        Camera.FieldOfView += (goalFieldOfView - Camera.FieldOfView) * coveredFraction;
    }
}
