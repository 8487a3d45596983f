namespace Whale.Shooters.PlaneWar;

/// <summary>Flies straight on, upwards as it is turned itself, and goes when it has left the screen.</summary>
public sealed class DirectMoving : Component
{
    /// <summary>Units a second; below 0 it comes down.</summary>
    public required float speed;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D += Angles.Direction(Node.Angle + 90) * speed * Time.Delta;
}
