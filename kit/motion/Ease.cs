namespace Whale.Kit;

/// <summary>Easing functions. Each turns the linear progress of an animation, from 0 to 1, into its eased progress.</summary>
public static class Ease
{
    const float Overshoot = 1.70158f;

    public static float Linear(float t) => t;
    public static float In(float t) => t * t;
    public static float Out(float t) => t * (2 - t);
    public static float InOut(float t) => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    public static float Smooth(float t) => t * t * (3 - 2 * t);

    public static float InSine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    public static float InCubic(float t) => t * t * t;
    public static float InQuartic(float t) => t * t * t * t;
    public static float InQuintic(float t) => t * t * t * t * t;
    public static float InExponential(float t) => t == 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static float InCircle(float t) => 1 - MathF.Sqrt(1 - t * t);

    /// <summary>Moves back a little at the start.</summary>
    public static float InBack(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    /// <summary>Overshoots the target a little and returns.</summary>
    public static float OutBack(float t) => 1 - InBack(1 - t);

    public static float OutElastic(float t) =>
        t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * MathF.Tau / 0.3f) + 1;

    /// <summary>Falls to the end value and bounces off it three times, like a ball.</summary>
    public static float OutBounce(float t)
    {
        return t switch
        {
            < 1 / 2.75f => Parabola(t),
            < 2 / 2.75f => Parabola(t - 1.5f / 2.75f) + 0.75f,
            < 2.5f / 2.75f => Parabola(t - 2.25f / 2.75f) + 0.9375f,
            _ => Parabola(t - 2.625f / 2.75f) + 0.984375f,
        };

        static float Parabola(float distanceFromVertex) => 7.5625f * distanceFromVertex * distanceFromVertex;
    }

    /// <summary>Reaches the end value, goes halfway back and reaches the end value again.</summary>
    public static float ReachTwice(float t)
    {
        if (t < 0.5f) return 2 * t;
        var timeFromTurningPoint = MathF.Abs(t - 0.75f); // from 0.25 to 0 and back to 0.25
        return 0.5f + 2 * timeFromTurningPoint;
    }

    /// <summary>Turns an ease-in function into the matching ease-out function.</summary>
    public static Func<float, float> ToEaseOut(Func<float, float> curve) => t => 1 - curve(1 - t);

    /// <summary>Turns an ease-in function into the matching ease-in-out function.</summary>
    public static Func<float, float> ToEaseInOut(Func<float, float> curve) =>
        t => t < 0.5f ? curve(t * 2) / 2 : 1 - curve(2 - t * 2) / 2;
}
