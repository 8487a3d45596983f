namespace Whale.Runners.SpeedTunnel;

/// <summary>Rotates a node around the axis of the tunnel.</summary>
public sealed class vx_AutoRotate : Component
{
    /// <summary>Degrees per second.</summary>
    public float Speed = 10;

    protected override void OnUpdate() => Node.LocalAngle += Speed * Time.Delta;
}
