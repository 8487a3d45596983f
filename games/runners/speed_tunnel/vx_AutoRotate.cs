namespace Whale.Runners.SpeedTunnel;

/// <summary>Turns a thing about the way ahead.</summary>
public sealed class vx_AutoRotate : Component
{
    /// <summary>Degrees a second.</summary>
    public float Speed = 10;

    protected override void OnUpdate() => Node.Angle += Speed * Time.Delta;
}
