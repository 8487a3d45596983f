namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves a part of an obstacle back and forth. The movement restarts each time the obstacle appears.</summary>
public abstract class vx_ObstacleDynamic : Component
{
    /// <summary>The movement reverses within this distance of its end, because it gets slower and never quite arrives.</summary>
    const float EndDistance = 0.2f;

    /// <summary>Position, rotation or scale at which the movement reverses.</summary>
    public Vector3 To;

    /// <summary>Despite its name, this is the speed of the movement. The higher this value, the sooner the part reaches the end.</summary>
    public float Lerp = 12;

    /// <summary>Seconds for which the moving part of the obstacle rests at each end of its movement.</summary>
    public float Delay = 12;

    /// <summary>Position, rotation or scale at which the movement starts.</summary>
    Vector3 defaultValue;

    /// <summary>Despite its name, this is the time until which the part rests.</summary>
    double rate;

    /// <summary>Whether the part moves towards <see cref="To"/>, not back.</summary>
    bool isForward;

    /// <summary>The position, rotation or scale that the movement changes.</summary>
    protected abstract Vector3 Value { get; set; }

    protected override void OnCreate() => defaultValue = Value;

    protected override void OnEnable()
    {
        Value = defaultValue;
        isForward = true;
        rate = 0;
    }

    protected override void OnUpdate()
    {
        var isResting = Time.Now < rate;
        if (isResting) return;
        var goal = isForward ? To : defaultValue;
        var coveredFraction = Smoothing.Fraction(Lerp, Time.Delta);
        Value = Vector3.Lerp(Value, goal, coveredFraction);
        if (Vector3.Distance(Value, goal) >= EndDistance) return;
        isForward = !isForward;
        rate = Time.Now + Delay;
    }
}
