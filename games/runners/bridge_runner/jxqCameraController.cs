namespace Whale.Runners.BridgeRunner;

/// <summary>Goes with the runner and looks ahead of it, so that one sees early what comes.</summary>
public sealed class jxqCameraController : Component
{
    const float Distance = 36;
    const float Ahead = 7.5f;
    const float Lag = 0.5f;

    static readonly Quaternion Sight = Angles.Turn(34.5f, -140, 0);
    static readonly Vector3 Offset = Vector3.Transform(-Distance * Vector3.UnitZ, Sight);

    Vector3 velocity;

    public required jxqPlayerController Runner { get; init; }

    Vector3 Goal => Runner.Node.Position with { Y = 0 } + Runner.dir * Ahead + Offset;

    public void ResetCamera() => (Node.Position, Node.Rotation, velocity) = (Goal, Sight, default);

    protected override void OnLateUpdate() => Node.Position = Glide.Towards(Goal, Node.Position, ref velocity, Lag, Time.Delta);
}
