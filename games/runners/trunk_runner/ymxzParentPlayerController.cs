namespace Whale.Runners.TrunkRunner;

/// <summary>
/// Moves the runner along the trunk until a branch is in the way. This component belongs to the parent of the runner's node.
/// </summary>
public sealed class ymxzParentPlayerController : Component
{
    /// <summary>The runner stops at this distance from a branch.</summary>
    const float StopDistance = 0.75f;

    // Speed of the runner, in units per second.
    public float startSpeed = 4;
    public float maxPlayerMovingSpeed = 14;

    /// <summary>Increase of the speed with each <see cref="SpeedUp"/>.</summary>
    public float movingSpeedAddedValue = 0.5f;

    public Trunk trunk;

    /// <summary>Units per second.</summary>
    public float parentPlayerMovingSpeed { get; private set; }

    /// <summary>Whether a run is in progress: false before the start and after a fall.</summary>
    public bool IsRunInProgress { get; set; }

    public bool isBlockedByBranch { get; private set; }

    public void ResetPlayer()
    {
        Node.Position = new(0, Trunk.Radius, 0);
        parentPlayerMovingSpeed = startSpeed;
        IsRunInProgress = false;
        isBlockedByBranch = false;
        trunk.RunnerX = 0;
    }

    public void SpeedUp() => parentPlayerMovingSpeed = MathF.Min(parentPlayerMovingSpeed + movingSpeedAddedValue, maxPlayerMovingSpeed);

    protected override void OnUpdate()
    {
        if (!IsRunInProgress || trunk.IsRolling) return;
        var offsetToStop = trunk.FreeDistance - StopDistance;
        isBlockedByBranch = offsetToStop <= 0;
        var step = Math.Clamp(offsetToStop, 0, parentPlayerMovingSpeed * Time.Delta);
        Node.Position += Vector3.UnitX * step;
        trunk.RunnerX = Node.Position.X;
    }
}
