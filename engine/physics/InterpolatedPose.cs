namespace Whale.Engine;

/// <summary>The last two poses of a body that physics moves. The node is drawn at a pose between them.</summary>
sealed class InterpolatedPose(Pose start)
{
    Pose before = start;

    public Pose Current { get; private set; } = start;

    /// <summary>The pose to which the engine last set the node.</summary>
    public Pose Shown { get; set; } = start;

    public void Step(Pose to) => (before, Current) = (Current, to);

    /// <param name="fraction">0 returns the pose before the last step, and 1 the pose after it.</param>
    public Pose Interpolate(float fraction) => Pose.Between(before, Current, fraction);

    /// <summary>Applies the game's changes of the node's pose to the stored poses. Returns whether there were any changes.</summary>
    public bool TakeNodeChanges(Pose now)
    {
        if (now == Shown) return false;
        (before, Current, Shown) = (before.WithChanges(Shown, now), Current.WithChanges(Shown, now), now);
        return true;
    }
}
