namespace Whale.Runners.TrunkRunner;

/// <summary>Trails the runner a little more slowly, and goes on when a branch stops it.</summary>
public sealed class ymxzCameraController : Component
{
    const float Distance = 19;

    /// <summary>How far the runner starts to the left of the middle.</summary>
    const float Start = 1;

    const float MaxLead = 0.5f;

    /// <summary>From the middle to where the trunk breaks off, near the left edge: one still sees who falls there, and the branch.</summary>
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
