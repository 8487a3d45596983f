using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Leans the camera into the runner's movements, and lets it nod when the runner lands on another side.</summary>
public sealed class vx_CameraTil : Component
{
    public vx_PlayerController? PlayerC;
    public float smooth = 4;
    public float tiltAngle = 6;
    public float m_time = 0.2f;

    /// <summary>Seconds from a change of sides to the nod.</summary>
    public float DelayDown = 0.4f;

    public float DownAmount = 8;

    Routine? nod;

    protected override void OnStart() => vx_Event.Global.AddListener<OnChangeSide>(_ =>
    {
        nod?.Stop();
        nod = Run(Nod());
    });

    IEnumerator<Wait> Nod()
    {
        yield return Wait.Seconds(DelayDown);
        var (from, to) = (Node.LocalRotation, Node.LocalRotation * Angles.Turn(DownAmount, 0, 0));
        for (var time = 0f; time < m_time; time += Time.Delta)
        {
            Node.LocalRotation = Quaternion.Slerp(from, to, time / m_time);
            yield return Wait.NextFrame;
        }
    }

    protected override void OnUpdate()
    {
        var roll = PlayerC ? PlayerC.MoveDirection * tiltAngle : 0;
        Node.LocalRotation = Quaternion.Lerp(Node.LocalRotation, Angles.Turn(0, 0, roll), MathF.Min(1, Time.Delta * smooth));
    }
}
