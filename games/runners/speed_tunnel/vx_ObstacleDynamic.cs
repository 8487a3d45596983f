namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves a part of an obstacle back and forth. The movement restarts each time the obstacle appears.</summary>
public abstract class vx_ObstacleDynamic : Component
{
    const float Near = 0.2f;

    /// <summary>Position or scale at which the movement reverses.</summary>
    public Vector3 To;

    public float Lerp = 12;

    /// <summary>Seconds for which the moving part of the obstacle rests at each end of its movement.</summary>
    public float Delay = 12;

    Vector3 defaultValue;
    double rate;
    bool isForward;

    protected abstract Vector3 Value { get; set; }

    protected override void OnCreate() => defaultValue = Value;

    protected override void OnEnable() => (Value, isForward, rate) = (defaultValue, true, 0);

    protected override void OnUpdate()
    {
        if (Time.Now < rate) return;
        var target = isForward ? To : defaultValue;
        Value = Vector3.Lerp(Value, target, MathF.Min(1, Time.Delta * Lerp));
        if (Vector3.Distance(Value, target) < Near) (isForward, rate) = (!isForward, Time.Now + Delay);
    }
}
