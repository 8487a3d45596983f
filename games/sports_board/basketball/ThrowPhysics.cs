namespace Whale.SportsBoard.Basketball;

/// <summary>Calculates the trajectory of a ball. The farther the finger is from the ball, the faster and steeper the throw.</summary>
public static class ThrowPhysics
{
    /// <summary>Linear damping of a flying ball, which simulates air resistance.</summary>
    public const float Damping = 0.1f;

    public static Vector2 VelocityTo(Vector2 from, Vector2 target, float force)
    {
        var distance = Vector2.Distance(from, target);
        var (sine, cosine) = MathF.SinCos(AngleFor(distance) * Angles.ToRadians);
        return new Vector2(target.X < from.X ? -cosine : cosine, sine) * distance / 10 * force;
    }

    static float AngleFor(float distance) => distance switch
    {
        < 4 => 35,
        <= 8 => 45,
        _ => 50,
    };

    /// <summary>
    /// Returns the position of a ball after each physics step, as if it hit nothing, until it falls below the given height.
    /// </summary>
    public static IEnumerable<Vector2> Path(Vector2 from, Vector2 velocity, Vector2 gravity, float lowest)
    {
        const float step = GameTime.DefaultFixedStep;
        for (var position = from; position.Y >= lowest; position += velocity * step)
        {
            yield return position;
            velocity = (velocity + gravity * step) / (1 + Damping * step);
        }
    }
}
