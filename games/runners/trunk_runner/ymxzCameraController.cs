namespace Whale.Runners.TrunkRunner;

/// <summary>Follows the runner with the camera. The camera is a little slower, and keeps moving when a branch stops the runner.</summary>
public sealed class ymxzCameraController : Component
{
    /// <summary>Distance from the camera to the point at which it looks.</summary>
    const float Distance = 19;

    /// <summary>Horizontal distance from the runner to the camera at the start of a run.</summary>
    const float Start = 1;

    /// <summary>If the camera is further than this behind its usual position, it catches up.</summary>
    const float MaxDistanceBehind = 0.5f;

    /// <summary>The tree trunk ends this far to the left of the screen's middle, so that the child can see the runner fall.</summary>
    const float TrunkEndDistance = 8.4f;

    /// <summary>Speed of the camera, as a fraction of the runner's speed.</summary>
    const float camSpeedFactor = 0.56f;

    static readonly Quaternion ViewRotation = Angles.FromEuler(28, 0, 0);

    /// <summary>Position of the camera at the start of a run, when the runner is at 0.</summary>
    static readonly Vector3 Offset =
        Vector3.Transform(-Distance * Vector3.UnitZ, ViewRotation) + new Vector3(Start, 0.8f, 0);

    public required ymxzParentPlayerController Runner { get; init; }

    public void ResetCamera()
    {
        Node.Position = Offset;
        Node.Rotation = ViewRotation;
    }

    protected override void OnLateUpdate()
    {
        if (!Runner.IsMoving || Runner.trunk.IsRolling) return;
        var distanceBehind = Runner.Node.Position.X + Start - Node.Position.X;
        // The further the camera is behind, the faster it catches up.
        var catchUpSpeed = distanceBehind > MaxDistanceBehind ? distanceBehind : 0;
        var speed = Runner.parentPlayerMovingSpeed * camSpeedFactor + catchUpSpeed;
        Node.Position += Vector3.UnitX * speed * Time.Delta;
        Runner.trunk.EndX = Node.Position.X - TrunkEndDistance;
    }
}
