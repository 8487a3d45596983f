namespace Whale.Engine;

/// <summary>A body's poses before and after the last physics step. The node is drawn at a pose between the two.</summary>
sealed class InterpolatedPose(Pose start)
{
    Pose previous = start;

    public Pose Current { get; private set; } = start;

    /// <summary>The pose that the engine last gave the node.</summary>
    public Pose Shown { get; set; } = start;

    public void Step(Pose next)
    {
        previous = Current;
        Current = next;
    }

    /// <param name="fraction">0 returns the pose before the last step, and 1 the pose after it.</param>
    public Pose Interpolate(float fraction) => Pose.Between(previous, Current, fraction);

    /// <summary>Updates the stored poses after the game has moved the node from <see cref="Shown"/> to another pose.</summary>
    public void AdoptMove(Pose nodePose)
    {
        // Both poses change, so that the node is at its new position at once instead of gliding there.
        previous = previous.WithMoveByGame(from: Shown, to: nodePose);
        Current = Current.WithMoveByGame(from: Shown, to: nodePose);
        Shown = nodePose;
    }
}
