namespace Whale.Runners.SpeedTunnel;

public sealed class vx_PositionDynamic : vx_ObstacleDynamic
{
    protected override Vector3 Value
    {
        get => Node.LocalPosition;
        set => Node.LocalPosition = value;
    }
}
