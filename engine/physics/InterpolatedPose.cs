namespace Whale.Engine;

/// <summary>The last two poses of a body that physics moves. The node is drawn at a pose between them.</summary>
sealed class InterpolatedPose(Pose start)
{
    Pose before = start;

    public Pose Current { get; private set; } = start;

    /// <summary>The pose that the engine last gave the node. If the node now has another pose, the game has moved it.</summary>
    public Pose Shown { get; set; } = start;

    public void Step(Pose to) => (before, Current) = (Current, to);

    /// <param name="fraction">0 returns the pose before the last step, and 1 the pose after it.</param>
    public Pose Interpolate(float fraction) => Pose.Between(before, Current, fraction);

    /// <summary>If the game has moved or rotated the node, applies the same change to the stored poses and returns true.</summary>
    public bool TakeNodeChanges(Pose now)
    {
        if (now == Shown) return false;
        (before, Current, Shown) = (before.WithChanges(Shown, now), Current.WithChanges(Shown, now), now);
        return true;
    }
}
