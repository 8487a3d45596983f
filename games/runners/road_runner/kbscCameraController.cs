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

    /// <summary>Degrees by which the camera looks down.</summary>
    const float Pitch = 14;

    /// <summary>After a crash, the field of view shrinks by this many degrees per second.</summary>
    const float ZoomSpeed = 30;

    /// <summary>Smoothing rate of the field of view while driving, per second. A higher value makes it change faster.</summary>
    const float FieldOfViewSmoothing = 5;

    /// <summary>Seconds by which the camera lags behind a car that tumbles after a crash.</summary>
    const float CrashLag = 0.5f;

    /// <summary>Fraction of the car's sideways movement that the camera follows.</summary>
    const float SidewaysFraction = 0.7f;

    /// <summary>Offset from the car to the camera.</summary>
    static readonly Vector3 Offset = new(0, 13, -33);

    /// <summary>Seconds by which the camera lags behind the car's sideways movement.</summary>
    public float smoothTime = 0.15f;

    /// <summary>Field of view after a crash, in degrees. It is narrow, so that the child sees the car from close up.</summary>
    public float zoomInFov = 17;

    /// <summary>Whether the camera also follows the car after a crash. Otherwise it stands still and only turns towards the car.</summary>
    public bool cameraAlwaysfollowPlayer = true;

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
        if (cameraAlwaysfollowPlayer)
        {
            Node.Position = Glide.SmoothDamp(goal: GoalPosition, position: Node.Position, ref velocity, CrashLag, Time.Delta);
        }
        else
        {
            TurnToCar();
        }
        if (HasCrashed) Camera.FieldOfView = MathF.Max(zoomInFov, Camera.FieldOfView - ZoomSpeed * Time.Delta);
    }

    /// <summary>Turns the camera up as the car tumbles away, so that the road below the car keeps its height on the screen.</summary>
    void TurnToCar()
    {
        var distanceToCar = Player.Car!.Position.Z - Node.Position.Z;
        var usualDegreesBelowCenter = DegreesDownTo(-Offset.Z) - Pitch;
        // In a narrower field of view, fewer degrees lead from the middle of the screen to the same height.
        var fieldOfViewFraction = MathF.Min(1, Camera.FieldOfView / FieldOfView);
        var pitch = DegreesDownTo(distanceToCar) - usualDegreesBelowCenter * fieldOfViewFraction;
        Node.Rotation = Angles.FromEuler(pitch, 0, 0);
    }

    /// <summary>Returns the angle between the horizon and a point on the road, in degrees.</summary>
    /// <param name="distance">Distance from the camera to the point, measured along the road.</param>
    static float DegreesDownTo(float distance) => MathF.Atan2(Offset.Y, distance) * Angles.ToDegrees;

    /// <summary>Follows the car smoothly to the side, but without any delay along the road.</summary>
    void FollowCar()
    {
        var smoothPosition = Glide.SmoothDamp(goal: GoalPosition, position: Node.Position, ref velocity, smoothTime, Time.Delta);
        Node.Position = GoalPosition with { X = smoothPosition.X };

        var speedLines = Player.particle; // they are strong while the car has a boost
        var goalFieldOfView = float.Lerp(FieldOfView, BoostFieldOfView, speedLines.Strength);
        var coveredFraction = Smoothing.Fraction(FieldOfViewSmoothing, Time.Delta);
        Camera.FieldOfView += (goalFieldOfView - Camera.FieldOfView) * coveredFraction;
    }
}
