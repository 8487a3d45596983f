namespace Whale.Runners.SpeedTunnel;

public sealed class vx_RotationDynamic : vx_ObstacleDynamic
{
    /// <summary>Rotation in degrees. Obstacles rotate only around the axis of the tunnel, which is the z axis.</summary>
    protected override Vector3 Value
    {
        get => new(0, 0, Node.LocalAngle);
        set => Node.LocalAngle = value.Z;
    }
}
