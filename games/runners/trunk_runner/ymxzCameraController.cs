namespace Whale.Runners.TrunkRunner;

/// <summary>Follows the runner with the camera. The camera is a little slower, and keeps moving when a branch stops the runner.</summary>
public sealed class ymxzCameraController : Component
{
    const float Distance = 19;

    /// <summary>Horizontal distance from the runner to the camera at the start of a run.</summary>
    const float Start = 1;

    const float MaxLead = 0.5f;

    /// <summary>The tree trunk ends this far to the left of the screen's middle, so that the child can see the runner fall.</summary>
    const float Edge = 8.4f;

    static readonly Quaternion ViewRotation = Angles.FromEuler(28, 0, 0);
    static readonly Vector3 Offset = Vector3.Transform(-Distance * Vector3.UnitZ, ViewRotation) + new Vector3(Start, 0.8f, 0);

    const float camSpeedFactor = 0.56f;

    public required ymxzParentPlayerController Runner { get; init; }

    public void ResetCamera() => (Node.Position, Node.Rotation) = (Offset, ViewRotation);

    protected override void OnLateUpdate()
    {
        if (!Runner.IsMoving || Runner.trunk.IsRolling) return;
        var lead = Runner.Node.Position.X + Start - Node.Position.X;
        var speed = Runner.parentPlayerMovingSpeed * camSpeedFactor + (lead > MaxLead ? lead : 0);
        Node.Position += Vector3.UnitX * speed * Time.Delta;
        Runner.trunk.End = Node.Position.X - Edge;
    }
}
