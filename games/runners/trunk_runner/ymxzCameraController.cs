namespace Whale.Runners.TrunkRunner;

/// <summary>Follows the runner with the camera, which keeps moving when a branch stops the runner.</summary>
public sealed class ymxzCameraController : Component
{
    /// <summary>Distance from the camera to the point at which it looks.</summary>
    const float Distance = 19;

    /// <summary>The camera's usual position is this far to the right of the runner.</summary>
    const float Lead = 1;

    /// <summary>If the camera is further than this behind its usual position, it catches up.</summary>
    const float MaxDistanceBehind = 0.5f;

    /// <summary>The tree trunk ends this far to the left of the screen's middle, so that the child can see the runner fall.</summary>
    const float TrunkEndDistance = 8.4f;

    static readonly Quaternion ViewRotation = Angles.FromEuler(28, 0, 0);

    /// <summary>Position of the camera at the start of a run, when the runner is at 0.</summary>
    static readonly Vector3 Offset =
        Vector3.Transform(-Distance * Vector3.UnitZ, ViewRotation) + new Vector3(Lead, 0.8f, 0);

    /// <summary>
    /// Speed of the camera while a branch stops the runner, as a fraction of the runner's speed. The trunk breaks off at a fixed distance
    /// behind the camera, so a slow camera leaves the child more time to roll the branch out of the way. While the runner moves, the camera
    /// also catches up. With a fraction of 1 or more, the runner never gets away from the end of the trunk again.
    /// </summary>
    public float camSpeedFactor = 0.56f;

    /// <summary>The parent node of the runner, which moves along the trunk.</summary>
    public required ymxzParentPlayerController RunnerCarrier { get; init; }

    public void ResetCamera()
    {
        Node.Position = Offset;
        Node.Rotation = ViewRotation;
    }

    protected override void OnLateUpdate()
    {
        // While the trunk rolls, the runner stands still. The camera then waits, too, and with it the end of the trunk.
        if (!RunnerCarrier.IsRunInProgress || RunnerCarrier.trunk.IsRolling) return;
        var distanceBehind = RunnerCarrier.Node.Position.X + Lead - Node.Position.X;
        // The camera catches up by one unit per second for each unit that it is behind.
        var catchUpSpeed = distanceBehind > MaxDistanceBehind ? distanceBehind : 0;
        var speed = RunnerCarrier.parentPlayerMovingSpeed * camSpeedFactor + catchUpSpeed;
        Node.Position += Vector3.UnitX * speed * Time.Delta;
        RunnerCarrier.trunk.BreakOffX = Node.Position.X - TrunkEndDistance;
    }
}
