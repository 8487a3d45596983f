namespace Whale.Runners.SpeedTunnel;

/// <summary>Tilts the camera when the whale moves sideways or swims to another wall of the tunnel.</summary>
public sealed class vx_CameraTil : Component
{
    /// <summary>The higher this value, the faster the camera reaches its tilt.</summary>
    public float smooth = 4;

    /// <summary>Degrees by which the camera tilts while the whale moves sideways.</summary>
    public float tiltAngle = 4;

    /// <summary>The camera tilts down this many seconds after the whale has moved to another wall.</summary>
    public float DelayDown = 0.4f;

    /// <summary>Duration of the camera's downward tilt, in seconds.</summary>
    public float m_time = 0.2f;

    /// <summary>Degrees by which the camera tilts down.</summary>
    public float DownAmount = 3;

    public vx_PlayerController PlayerC;
    public vx_ChangerManager wallTracker;

    protected override void OnStart() => wallTracker.Changed.Add(_ =>
    {
        // A new wall interrupts the tilt that is still running.
        StopCoroutines();
        Run(TiltDown());
    });

    /// <summary>Tilts the camera down for a moment. Then <see cref="OnUpdate"/> levels it again.</summary>
    IEnumerator<Wait> TiltDown()
    {
        yield return Wait.Seconds(DelayDown);
        var start = Node.LocalRotation;
        var end = start * Angles.FromEuler(DownAmount, 0, 0);
        for (var time = 0f; time < m_time; time += Time.Delta)
        {
            // This replaces the rotation from OnUpdate, because coroutines run after it.
            Node.LocalRotation = Quaternion.Slerp(start, end, time / m_time);
            yield return Wait.NextFrame;
        }
    }

    protected override void OnUpdate()
    {
        var goal = Angles.FromEuler(0, 0, PlayerC.MoveDirection * tiltAngle);
        Node.LocalRotation = Quaternion.Lerp(Node.LocalRotation, goal, Smoothing.Fraction(smooth, Time.Delta));
    }
}
