namespace Whale.Shooters.PlaneWar;

/// <summary>Moves a node along its local up axis until the node leaves the screen.</summary>
public sealed class DirectMoving : Component
{
    /// <summary>Units per second. A negative speed moves the node backwards.</summary>
    public required float speed;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D += Angles.Direction(Node.LocalAngle + 90) * speed * Time.Delta;
}
