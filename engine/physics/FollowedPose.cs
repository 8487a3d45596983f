namespace Whale.Engine;

/// <summary>
/// The poses between which the game moves a node in one frame. The node reaches the second one at once. Its body follows gradually, in the
/// steps of the frame, so that it pushes other bodies on its way.
/// </summary>
sealed class FollowedPose(Pose start)
{
    Pose frameStart = start;
    Pose frameEnd = start;

    /// <param name="nodePose">Pose to which the game has moved the node since the last frame.</param>
    public void BeginFrame(Pose nodePose)
    {
        frameStart = frameEnd;
        frameEnd = nodePose;
    }

    /// <summary>Returns the pose that the body should reach when this fraction of the frame has elapsed.</summary>
    public Pose At(float frameFraction, Pose nodePose)
    {
        // A component may have moved the node since BeginFrame(), for example in a fixed update. The body then follows it in a single step.
        if (nodePose != frameEnd)
        {
            frameStart = nodePose;
            frameEnd = nodePose;
        }
        return Pose.Between(frameStart, frameEnd, frameFraction);
    }
}
