namespace Whale.Runners.SpeedTunnel;

/// <summary>Squeezes and stretches the runner's look when it changes sides.</summary>
public sealed class vx_PlayerScale : Component
{
    public Vector3 OnChangeSide = Vector3.One;
    public Vector3 FlipScale = Vector3.One;
    public float Lerp = 8;

    /// <summary>Seconds until it has its own shape again.</summary>
    public float TimeMaintain = 2.5f;

    State m_State;

    public enum State { Idle, Change, Flip }

    public void ChangeScaleState(State state)
    {
        m_State = state;
        Cancel(Calm);
        After(TimeMaintain, Calm);
    }

    void Calm() => m_State = State.Idle;

    protected override void OnUpdate()
    {
        var target = m_State switch { State.Change => OnChangeSide, State.Flip => FlipScale, _ => Vector3.One };
        Node.LocalScale = Vector3.Lerp(Node.LocalScale, target, MathF.Min(1, Time.Delta * Lerp));
    }
}
