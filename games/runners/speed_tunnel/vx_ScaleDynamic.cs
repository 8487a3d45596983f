namespace Whale.Runners.SpeedTunnel;

public sealed class vx_ScaleDynamic : vx_ObstacleDynamic
{
    protected override Vector3 Value
    {
        get => Node.LocalScale;
        set => Node.LocalScale = value;
    }
}
