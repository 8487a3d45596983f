namespace Whale.Engine;

/// <summary>
/// The clocks of a world, in seconds since the app started. Game time follows <see cref="Scale"/>, but real time doesn't.
/// </summary>
public sealed class GameTime
{
    public const float DefaultFixedStep = 0.02f;

    /// <summary>Seconds after which <see cref="AnimationNow"/> begins again: one hour and three quarters.</summary>
    const double AnimationPeriod = 1000 * Math.Tau;

    readonly HashSet<Component> pausers = [];

    public double Now { get; private set; }

    /// <summary>Like <see cref="Now"/>, but also advances during a pause. It isn't the time of day.</summary>
    public double RealNow { get; private set; }

    /// <summary>
    /// Like <see cref="Now"/>, but begins again at 0 from time to time. Use it for movements that repeat, such as swaying. In an app that
    /// is never closed, <see cref="Now"/> soon gets too large for a float, so these movements would jerk. The restart is invisible in
    /// <c>Sin(AnimationNow * speed)</c> if the speed has at most three decimals.
    /// </summary>
    public float AnimationNow => (float)(Now % AnimationPeriod);

    /// <summary>Like <see cref="AnimationNow"/>, but also advances during a pause.</summary>
    public float RealAnimationNow => (float)(RealNow % AnimationPeriod);

    public float Delta { get; private set; }
    public float RealDelta { get; private set; }
    public int Frame { get; private set; }

    /// <summary>Speed of game time, which is 0 during a pause. Updates still run during a pause, with a <see cref="Delta"/> of 0.</summary>
    public float Scale
    {
        get => IsPaused ? 0 : field;
        set;
    } = 1;

    public float FixedStep { get; set; } = DefaultFixedStep;

    /// <summary>Pauses game time until every component that called this has called <see cref="Resume"/>.</summary>
    public void Pause(Component pauser) => pausers.Add(pauser);

    public void Resume(Component pauser) => pausers.Remove(pauser);

    public bool IsPaused => pausers.Count > 0;

    internal void Advance(double seconds)
    {
        RealDelta = (float)seconds;
        RealNow += seconds;

        var gameSeconds = seconds * Scale;
        Delta = (float)gameSeconds;
        Now += gameSeconds;
        Frame++;
    }
}
