namespace Whale.Runners.BridgeRunner;

/// <summary>Moves the camera along the bridge ahead of the runner, so that the child sees early what comes next.</summary>
public sealed class jxqCameraController : Component
{
    const float Distance = 42;
    const float Lag = 0.5f;

    /// <summary>On sections that lead forward, the camera looks this many planks ahead of the runner.</summary>
    const int AheadForward = 3;

    /// <summary>On sections that lead to the left, the camera looks this many planks ahead of the runner.</summary>
    const int AheadLeft = 2;

    static readonly Quaternion ViewRotation = Angles.FromEuler(34.5f, -140, 0);
    static readonly Vector3 Offset = Vector3.Transform(-Distance * Vector3.UnitZ, ViewRotation);

    Vector3 velocity;

    public required jxqPlayerController Runner { get; init; }

    Vector3 Goal => Runner.bridge.PositionAhead(AheadForward, AheadLeft) + Offset;

    public void ResetCamera() => (Node.Position, Node.Rotation, velocity) = (Goal, ViewRotation, default);

    protected override void OnLateUpdate() => Node.Position = Glide.SmoothDamp(Goal, Node.Position, ref velocity, Lag, Time.Delta);
}
