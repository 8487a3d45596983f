namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// Keeps the camera behind the runner and above it, whichever side that is on, so that the runner always seems to ride on the
/// floor. In slow motion it widens the view.
/// </summary>
public sealed class vx_CameraController : Component
{
    const float LerpFollow = 7, LerpRot = 10, ZoomQuickness = 4;

    /// <summary>From the runner to the camera.</summary>
    const float distance = -7, verticalDif = 2.4f;

    /// <summary>
    /// How much of the runner's way aside it goes along. The nearer it came to a wall, the faster stripes would sweep over the screen.
    /// </summary>
    const float Sideways = 0.4f;

    /// <summary>Seconds for which it waits when the runner changes sides.</summary>
    const float RateChange = 0.05f;

    /// <summary>The field of view in slow motion.</summary>
    const float FoVTarget = 95;

    public vx_GameManager game;
    public vx_ChangerManager sides;
    public Camera m_Camera;

    float DefaultFoV;
    double RateWaitFollow, RateWaitRot;

    static Vector3 Start => new(0, verticalDif - Tunnel.Ride, distance);

    protected override void OnStart()
    {
        Node.Position = Start;
        DefaultFoV = m_Camera.FieldOfView;
        sides.Changed.Add(_ => (RateWaitFollow, RateWaitRot) = (Time.Now + RateChange / 2, Time.Now + RateChange));
    }

    protected override void OnLateUpdate()
    {
        var angle = sides.CurrentSide.Angle;
        if (Time.Now >= RateWaitFollow)
        {
            var runner = game.player.Node.Position;
            var up = Angles.Direction(angle + 90) * verticalDif;
            var right = Angles.Direction(angle);
            var aside = right * Vector2.Dot(right, runner.XY()) * (Sideways - 1);
            var goal = runner + new Vector3(up + aside, distance);
            Node.Position = Vector3.Lerp(Node.Position, goal, MathF.Min(1, Time.Delta * LerpFollow));
        }
        if (Time.Now >= RateWaitRot)
            Node.Rotation = Quaternion.Slerp(Node.Rotation, Angles.FromEuler(0, 0, angle), MathF.Min(1, Time.Delta * LerpRot));
        m_Camera.FieldOfView += ((game.slowMotion.IsOn ? FoVTarget : DefaultFoV) - m_Camera.FieldOfView) * Time.RealDelta * ZoomQuickness;
    }
}
