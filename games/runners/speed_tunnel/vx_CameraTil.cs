namespace Whale.Runners.SpeedTunnel;

/// <summary>Tilts the camera when the whale moves sideways or swims to another wall of the tunnel.</summary>
public sealed class vx_CameraTil : Component
{
    const float smooth = 4, tiltAngle = 4;

    /// <summary>The camera tilts down this many seconds after the whale has moved to another wall.</summary>
    const float DelayDown = 0.4f;

    /// <summary>Duration of the camera's downward tilt, in seconds.</summary>
    const float m_time = 0.2f;

    const float DownAmount = 3;

    public vx_PlayerController PlayerC;
    public vx_ChangerManager sides;

    protected override void OnStart() => sides.Changed.Add(_ =>
    {
        StopCoroutines();
        Run(Nod());
    });

    IEnumerator<Wait> Nod()
    {
        yield return Wait.Seconds(DelayDown);
        var (from, to) = (Node.LocalRotation, Node.LocalRotation * Angles.FromEuler(DownAmount, 0, 0));
        for (var time = 0f; time < m_time; time += Time.Delta)
        {
            Node.LocalRotation = Quaternion.Slerp(from, to, time / m_time);
            yield return Wait.NextFrame;
        }
    }

    protected override void OnUpdate() =>
        Node.LocalRotation = Quaternion.Lerp(Node.LocalRotation, Angles.FromEuler(0, 0, PlayerC.MoveDirection * tiltAngle), MathF.Min(1, Time.Delta * smooth));
}
