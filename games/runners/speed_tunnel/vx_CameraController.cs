using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Keeps the camera behind the runner and above it, whichever side that is on, so that the runner always seems to ride on the
/// floor. In slow motion it widens the view.
/// </summary>
public sealed class vx_CameraController : Component
{
    const float ZoomQuickness = 4;

    public Node? Target;
    public Camera? m_Camera;
    public float LerpFollow = 7;
    public float LerpRot = 10;

    /// <summary>
    /// How much of the runner's way aside it goes along. The nearer it came to a wall, the faster stripes would sweep over the screen.
    /// </summary>
    public float Sideways = 0.4f;

    /// <summary>Seconds for which it waits when the runner changes sides.</summary>
    public float RateChange = 0.05f;

    /// <summary>The field of view in slow motion.</summary>
    public float FoVTarget = 160;

    float distance, verticalDif, DefaultFoV;
    double RateWaitFollow, RateWaitRot;
    bool inZoom, isPlay;
    Vector3 defaultPosition;
    Routine? zoom;

    protected override void OnStart()
    {
        defaultPosition = Node.Position;
        if (Target) (distance, verticalDif) = (Node.Position.Z - Target.Position.Z, Node.Position.Y - Target.Position.Y);
        if (m_Camera) DefaultFoV = m_Camera.FieldOfView;
        vx_Event.Global.AddListener<OnStartPlay>(_ => isPlay = true);
        vx_Event.Global.AddListener<OnFailGame>(_ => isPlay = false);
        vx_Event.Global.AddListener<OnChangeSide>(_ => (RateWaitFollow, RateWaitRot) = (Time.Now + RateChange / 2, Time.Now + RateChange));
        vx_Event.Global.AddListener<OnSlowMotion>(slow =>
        {
            zoom?.Stop();
            zoom = Run(Zoom(slow.Duration));
        });
    }

    IEnumerator<Wait> Zoom(float seconds)
    {
        inZoom = true;
        yield return Wait.RealSeconds(seconds);
        inZoom = false;
    }

    protected override void OnLateUpdate()
    {
        if (!Target || vx_ChangerManager.Instance is not { } sides) return;
        var angle = isPlay ? sides.CurrentSide.Angle : 0;
        if (Time.Now >= RateWaitFollow)
        {
            var up = Angles.Direction(angle + 90) * verticalDif;
            var right = Angles.Direction(angle);
            var aside = right * Vector2.Dot(right, Target.Position2D) * (Sideways - 1);
            var goal = isPlay ? Target.Position + new Vector3(up + aside, distance) : defaultPosition;
            Node.Position = Vector3.Lerp(Node.Position, goal, MathF.Min(1, Time.Delta * LerpFollow));
        }
        if (Time.Now >= RateWaitRot)
            Node.Rotation = Quaternion.Slerp(Node.Rotation, Angles.Turn(0, 0, angle), MathF.Min(1, Time.Delta * LerpRot));
        if (m_Camera) m_Camera.FieldOfView += ((inZoom ? FoVTarget : DefaultFoV) - m_Camera.FieldOfView) * Time.RealDelta * ZoomQuickness;
    }
}
