namespace Whale.Runners.BridgeRunner;

/// <summary>Moves the camera along the bridge ahead of the runner, so that the child sees early what comes next.</summary>
public sealed class jxqCameraController : Component
{
    /// <summary>Distance from the camera to the point of the bridge at which it looks.</summary>
    const float Distance = 42;

    /// <summary>Seconds in which the camera approximately catches up with its goal.</summary>
    const float Lag = 0.5f;

    /// <summary>On sections that lead forward, the camera looks this many planks ahead of the runner.</summary>
    const int PlanksOnForwardSection = 3;

    /// <summary>On sections that lead to the left, the camera looks this many planks ahead of the runner.</summary>
    const int PlanksOnLeftSection = 2;

    static readonly Quaternion ViewRotation = Angles.FromEuler(34.5f, -140, 0);
    static readonly Vector3 Offset = Vector3.Transform(-Distance * Vector3.UnitZ, ViewRotation);

    Vector3 velocity;

    public required jxqPlayerController Runner { get; init; }

    Vector3 GoalPosition => Runner.bridge.PositionAhead(PlanksOnForwardSection, PlanksOnLeftSection) + Offset;

    /// <summary>Moves the camera to the runner at once.</summary>
    public void ResetCamera()
    {
        Node.Position = GoalPosition;
        Node.Rotation = ViewRotation;
        velocity = default;
    }

    protected override void OnLateUpdate() =>
        Node.Position = Glide.SmoothDamp(goal: GoalPosition, position: Node.Position, ref velocity, Lag, Time.Delta);
}
