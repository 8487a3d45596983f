namespace Whale.Runners.TrunkRunner;

/// <summary>Moves the runner along the trunk until a branch is in the way.</summary>
public sealed class ymxzParentPlayerController : Component
{
    /// <summary>The runner stops at this distance from a branch.</summary>
    const float Gap = 0.75f;

    const float startSpeed = 4;
    const float maxPlayerMovingSpeed = 14;
    const float movingSpeedAddedValue = 0.5f;

    public Trunk trunk;

    public float parentPlayerMovingSpeed { get; private set; }

    /// <summary>Whether a run is in progress: false before the start and after a fall.</summary>
    public bool IsMoving { get; set; }

    public bool isBlockedByBranch { get; private set; }

    public void ResetPlayer()
    {
        (Node.Position, parentPlayerMovingSpeed, IsMoving, isBlockedByBranch) = (new(0, Trunk.Radius, 0), startSpeed, false, false);
        trunk.Runner = 0;
    }

    public void SpeedUp() => parentPlayerMovingSpeed = MathF.Min(parentPlayerMovingSpeed + movingSpeedAddedValue, maxPlayerMovingSpeed);

    protected override void OnUpdate()
    {
        if (!IsMoving || trunk.IsRolling) return;
        var offset = trunk.FreeDistance - Gap;
        isBlockedByBranch = offset <= 0;
        Node.Position += Vector3.UnitX * Math.Clamp(offset, 0, parentPlayerMovingSpeed * Time.Delta);
        trunk.Runner = Node.Position.X;
    }
}
