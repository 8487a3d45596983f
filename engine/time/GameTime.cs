namespace Whale.Engine;

/// <summary>The clocks of a world, in seconds since the app started. Game time follows <see cref="Scale"/>, real time doesn't.</summary>
public sealed class GameTime
{
    public const float DefaultFixedStep = 0.02f;

    public double Now { get; private set; }
    public double RealNow { get; private set; }
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }
    public int Frame { get; private set; }

    /// <summary>0 stands still: updates go on with a <see cref="Delta"/> of 0.</summary>
    public float Scale { get; set; } = 1;

    public float FixedStep { get; set; } = DefaultFixedStep;

    internal void Advance(double seconds)
    {
        RealDelta = (float)seconds;
        RealNow += seconds;
        Delta = (float)(seconds * Scale);
        Now += seconds * Scale;
        Frame++;
    }
}
