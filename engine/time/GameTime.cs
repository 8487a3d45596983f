namespace Whale.Engine;

/// <summary>
/// The clocks of a world, in seconds since the app started. Game time follows <see cref="Scale"/>, but real time doesn't.
/// </summary>
public sealed class GameTime
{
    public const float DefaultFixedStep = 0.02f;

    readonly HashSet<Component> pausers = [];

    public double Now { get; private set; }

    /// <summary>Like <see cref="Now"/>, but also advances during a pause. It isn't the time of day.</summary>
    public double RealNow { get; private set; }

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
