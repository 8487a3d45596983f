namespace Whale.Engine;

/// <summary>The way of a body that leads its node, from step to step.</summary>
sealed class InterpolatedPose(Pose start)
{
    Pose before = start;

    public Pose Current { get; private set; } = start;

    /// <summary>Where its node was put last.</summary>
    public Pose Shown { get; set; } = start;

    public void Step(Pose to) => (before, Current) = (Current, to);

    /// <param name="fraction">How much is over of the way from the last step but one to the last.</param>
    public Pose Interpolate(float fraction) => Pose.Between(before, Current, fraction);

    /// <summary>
    /// Takes over what the game did to the node since it was put there, and tells whether that was anything. The game's word counts
    /// for each coordinate and for the turn, where it changed them.
    /// </summary>
    public bool TakeNodeChanges(Pose now)
    {
        if (now == Shown) return false;
        (before, Current, Shown) = (before.Follow(Shown, now), Current.Follow(Shown, now), now);
        return true;
    }
}
