namespace Whale.Runners.SpeedTunnel;

/// <summary>Keeps the camera behind the whale, and turns the camera when the whale swims to another wall.</summary>
public sealed class vx_CameraController : Component
{
    /// <summary>The higher this value, the faster the camera reaches its field of view.</summary>
    const float ZoomQuickness = 4;

    /// <summary>Offset from the whale to the camera along the tunnel. It is negative, because the camera is behind the whale.</summary>
    const float distance = -7;

    /// <summary>Height of the camera above the whale, as seen from the whale's wall.</summary>
    const float verticalDif = 2.4f;

    /// <summary>
    /// The camera follows only this fraction of the whale's sideways movement, so that the stripes don't move too fast on the screen.
    /// </summary>
    const float SidewaysFraction = 0.4f;

    /// <summary>Position of the camera before the first run, when the whale is at the bottom of the tunnel.</summary>
    static readonly Vector3 Start = new(0, verticalDif - Tunnel.WhaleOffset, distance);

    // The higher these values, the faster the camera reaches its position and its rotation.
    public float LerpFollow = 7;
    public float LerpRot = 10;

    /// <summary>
    /// Despite its name, this is a delay in seconds, after which the camera turns to another side of the tunnel. It starts to move there
    /// after half of this time.
    /// </summary>
    public float RateChange = 0.05f;

    /// <summary>Field of view in slow motion, in degrees. It must be below 180.</summary>
    public float FoVTarget = 95;

    public vx_GameManager game;
    public vx_ChangerManager wallTracker;
    public Camera m_Camera;

    /// <summary>Usual field of view, in degrees.</summary>
    float DefaultFoV;

    /// <summary>Time until which the camera doesn't move, because the whale has just changed to another wall.</summary>
    double RateWaitFollow;

    /// <summary>Time until which the camera doesn't turn, for the same reason.</summary>
    double RateWaitRot;

    protected override void OnStart()
    {
        Node.Position = Start;
        DefaultFoV = m_Camera.FieldOfView;
        wallTracker.Changed.Add(_ => WaitBeforeFollowing());
    }

    void WaitBeforeFollowing()
    {
        RateWaitFollow = Time.Now + RateChange / 2;
        RateWaitRot = Time.Now + RateChange;
    }

    protected override void OnLateUpdate()
    {
        if (Time.Now >= RateWaitFollow)
        {
            var progress = Smoothing.Fraction(LerpFollow, Time.Delta);
            Node.Position = Vector3.Lerp(Node.Position, GoalPosition(), progress);
        }
        if (Time.Now >= RateWaitRot)
        {
            var goalRotation = Angles.FromEuler(0, 0, wallTracker.CurrentSide.Angle);
            Node.Rotation = Quaternion.Slerp(Node.Rotation, goalRotation, Smoothing.Fraction(LerpRot, Time.Delta));
        }

        var goalFieldOfView = game.slowMotion.IsOn ? FoVTarget : DefaultFoV;
        var coveredFraction = Smoothing.Fraction(ZoomQuickness, Time.RealDelta);
        m_Camera.FieldOfView += (goalFieldOfView - m_Camera.FieldOfView) * coveredFraction;
    }

    /// <summary>Returns a position behind and above the whale, but closer to the middle of the wall.</summary>
    Vector3 GoalPosition()
    {
        var whale = game.player.Node.Position;
        var angle = wallTracker.CurrentSide.Angle;
        var upOffset = Angles.Direction(angle + 90) * verticalDif;
        var right = Angles.Direction(angle);
        var offsetFromMiddle = right * Vector2.Dot(right, whale.XY());
        var offsetToMiddle = -offsetFromMiddle;
        var sidewaysOffset = offsetToMiddle * (1 - SidewaysFraction);
        return whale + new Vector3(upOffset + sidewaysOffset, distance);
    }
}
