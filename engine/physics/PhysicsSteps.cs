namespace Whale.Engine;

/// <summary>Simulates the physics of a world in steps of a fixed length, however long the frames are.</summary>
sealed class PhysicsSteps(World world)
{
    /// <summary>A step may begin this many seconds early, so that rounding errors don't delay it by a frame.</summary>
    const double Tolerance = 1e-6;

    /// <summary>Seconds of game time that physics hasn't simulated yet, because they are less than one step.</summary>
    double unsteppedTime;

    public void Reset()
    {
        unsteppedTime = 0;
        world.Physics2D.Reset();
        world.Physics3D.Reset();
    }

    /// <summary>Simulates as many fixed steps as have become due in this frame.</summary>
    /// <param name="seconds">Game time since the last frame.</param>
    public void Advance(double seconds)
    {
        unsteppedTime += seconds;
        world.Physics2D.BeginFrame();
        world.Physics3D.BeginFrame();
        while (unsteppedTime + Tolerance >= world.Time.FixedStep)
        {
            unsteppedTime -= world.Time.FixedStep;
            world.Components.FixedUpdate();

            // The part of the frame that comes after this step. During a pause, a frame lasts 0 seconds, so avoid dividing by 0.
            var fractionAfterStep = unsteppedTime / Math.Max(seconds, 1e-9);
            // If the game has moved a node in this frame, its body has to cover this part of the distance by the end of the step.
            var frameFraction = (float)Math.Clamp(1 - fractionAfterStep, 0, 1);
            world.Physics2D.Step(world.Time.FixedStep, frameFraction);
            world.Physics3D.Step(world.Time.FixedStep, frameFraction);
        }
        var stepFraction = (float)(unsteppedTime / world.Time.FixedStep);
        world.Physics2D.Interpolate(stepFraction);
        world.Physics3D.Interpolate(stepFraction);
    }
}
