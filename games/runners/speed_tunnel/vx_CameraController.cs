namespace Whale.Runners.SpeedTunnel;

/// <summary>Keeps the camera behind the whale, and turns the camera when the whale swims to another wall.</summary>
public sealed class vx_CameraController : Component
{
    const float LerpFollow = 7, LerpRot = 10, ZoomQuickness = 4;

    /// <summary>Offset from the whale to the camera, along the tunnel and upwards.</summary>
    const float distance = -7, verticalDif = 2.4f;

    /// <summary>
    /// The camera follows only this fraction of the whale's sideways movement, so that the stripes don't move too fast on the screen.
    /// </summary>
    const float Sideways = 0.4f;

    /// <summary>Delay in seconds before the camera follows the whale to another side of the tunnel.</summary>
    const float RateChange = 0.05f;

    /// <summary>Field of view in slow motion, in degrees.</summary>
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
