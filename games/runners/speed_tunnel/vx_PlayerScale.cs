namespace Whale.Runners.SpeedTunnel;

/// <summary>Squashes and stretches the whale when it moves to another wall of the tunnel.</summary>
public sealed class vx_PlayerScale : Component
{
    /// <summary>Speed with which the whale changes its shape. The higher this value, the faster.</summary>
    public float Lerp = 8;

    /// <summary>Seconds for which the whale stays squashed or stretched.</summary>
    public float TimeMaintain = 0.25f;

    /// <summary>Scale of the whale while it swims around a corner.</summary>
    public Vector3 OnChangeSide = new(1.25f, 0.75f, 1);

    /// <summary>Scale of the whale while it flips to the opposite wall.</summary>
    public Vector3 FlipScale = new(0.8f, 1.3f, 1);

    State m_State;

    /// <summary>The current movement of the whale: nothing special, swimming around a corner, or flipping to the opposite wall.</summary>
    public enum State { Idle, Change, Flip }

    public void ChangeScaleState(State state)
    {
        m_State = state;
        Cancel(ReturnToIdle);
        After(TimeMaintain, ReturnToIdle);
    }

    void ReturnToIdle() => m_State = State.Idle;

    /// <summary>Moves the whale from behind the camera to its usual position.</summary>
    public void SwimIn(float seconds)
    {
        Node.LocalPosition = new(0, 0, -8);
        Node.MoveToLocal3D(Vector3.Zero, seconds).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        var goal = m_State switch
        {
            State.Change => OnChangeSide,
            State.Flip => FlipScale,
            _ => Vector3.One,
        };
        var coveredFraction = Smoothing.Fraction(Lerp, Time.Delta);
        Node.LocalScale = Vector3.Lerp(Node.LocalScale, goal, coveredFraction);
    }
}
