namespace Whale.Engine;

/// <summary>The last two poses of a body that physics moves. Its node is drawn between them.</summary>
sealed class InterpolatedPose(Pose start)
{
    Pose before = start;

    public Pose Current { get; private set; } = start;

    /// <summary>The pose that the node was given last.</summary>
    public Pose Shown { get; set; } = start;

    public void Step(Pose to) => (before, Current) = (Current, to);

    /// <param name="fraction">0 returns the pose before the last step, and 1 the pose after it.</param>
    public Pose Interpolate(float fraction) => Pose.Between(before, Current, fraction);

    /// <summary>
    /// Applies what the game has changed on the node since <see cref="Shown"/>, and returns whether it has changed anything. Only changed
    /// coordinates are applied, and the rotation only if it has changed.
    /// </summary>
    public bool TakeNodeChanges(Pose now)
    {
        if (now == Shown) return false;
        (before, Current, Shown) = (before.Follow(Shown, now), Current.Follow(Shown, now), now);
        return true;
    }
}
