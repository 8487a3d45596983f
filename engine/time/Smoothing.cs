namespace Whale.Engine;

/// <summary>Smooths a movement: a value approaches its goal fast at first, and then ever more slowly.</summary>
public static class Smoothing
{
    /// <summary>
    /// Returns the fraction of the remaining distance that a value covers in one frame: <c>Vector2.Lerp(position, goal, fraction)</c>. The
    /// movement hardly depends on the display: at 144 frames per second, it takes about 10 ms longer than at 60.
    /// </summary>
    /// <param name="rate">Fraction per second. The value lags behind a moving goal by about 1 / rate seconds.</param>
    /// <param name="seconds">Duration of the frame.</param>
    public static float Fraction(float rate, float seconds) => MathF.Min(1, rate * seconds);
}
