namespace Whale.Kit;

/// <summary>
/// Smooths a movement like a critically damped spring. The object starts gently, slows down near its goal and never overshoots.
/// </summary>
public static class Glide
{
    /// <summary>Moves a position towards its goal for one frame, and returns the new position.</summary>
    /// <param name="velocity">Velocity of the object. Pass the same variable in each frame.</param>
    /// <param name="smoothTime">Approximate lag behind a moving goal, in seconds.</param>
    /// <param name="seconds">Duration of the frame.</param>
    /// <param name="topSpeed">Approximate speed that the object doesn't exceed, in units per second.</param>
    public static Vector3 SmoothDamp(
        Vector3 goal, Vector3 position, ref Vector3 velocity, float smoothTime, float seconds, float topSpeed = float.PositiveInfinity)
    {
        smoothTime = MathF.Max(smoothTime, 0.0001f);
        var frequency = 2 / smoothTime; // angular frequency of the spring, in radians per second
        var x = frequency * seconds;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // approximates e to the power of -x

        // The further away the goal is, the faster the spring pulls. So the object moves towards a point that is at most `maxOffset` away,
        // which limits its speed.
        var offset = position - goal;
        var maxOffset = topSpeed * smoothTime;
        var offsetLength = offset.Length();
        if (offsetLength > maxOffset) offset *= maxOffset / offsetLength;
        var reachableGoal = position - offset;

        // The exact solution for a critically damped spring, where linearTerm(t) is (velocity + frequency * offset) * t:
        //   offset(t) = (offset + linearTerm(t)) * decay(t)
        //   velocity(t) = (velocity - frequency * linearTerm(t)) * decay(t)
        var linearTerm = (velocity + frequency * offset) * seconds;
        velocity = (velocity - frequency * linearTerm) * decay;
        var nextPosition = reachableGoal + (offset + linearTerm) * decay;

        var hasPassedGoal = Vector3.Dot(goal - position, nextPosition - goal) > 0;
        if (!hasPassedGoal) return nextPosition;
        velocity = Vector3.Zero;
        return goal;
    }
}
