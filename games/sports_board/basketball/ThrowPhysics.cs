namespace Whale.SportsBoard.Basketball;

/// <summary>Calculates the trajectory of a ball. The farther the finger is from the ball, the faster and steeper the throw.</summary>
public static class ThrowPhysics
{
    /// <summary>Returns the velocity of a throw towards a target, which the ball doesn't necessarily reach.</summary>
    /// <param name="speedAt10Units">Speed of a throw at a target 10 units away. The speed is proportional to the distance.</param>
    public static Vector2 VelocityTowards(Vector2 from, Vector2 target, float speedAt10Units)
    {
        var distance = Vector2.Distance(from, target);
        var (sine, cosine) = MathF.SinCos(AngleFor(distance) * Angles.ToRadians);
        var isToLeft = target.X < from.X;
        var direction = new Vector2(isToLeft ? -cosine : cosine, sine);
        return direction * distance / 10 * speedAt10Units;
    }

    /// <summary>Returns the angle of a throw above the ground, in degrees.</summary>
    static float AngleFor(float distance) => distance switch
    {
        < 4 => 35,
        <= 8 => 45,
        _ => 50,
    };

    /// <summary>
    /// Returns the position of a ball after each physics step, as if it hit nothing, until it falls below the given height.
    /// </summary>
    /// <param name="drag">See <see cref="tlInputManager.drag"/>.</param>
    public static IEnumerable<Vector2> Path(Vector2 start, Vector2 velocity, Vector2 gravity, float drag, float lowestY)
    {
        const float stepSeconds = GameTime.DefaultFixedStep;
        var position = start;
        while (position.Y >= lowestY)
        {
            yield return position;
            var undampedVelocity = velocity + gravity * stepSeconds;
            velocity = undampedVelocity / (1 + drag * stepSeconds); // The physics engine damps the ball in the same way.
            position += velocity * stepSeconds;
        }
    }
}
