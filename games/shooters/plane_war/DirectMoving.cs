namespace Whale.Shooters.PlaneWar;

/// <summary>Moves a node along its local up axis until the node leaves the screen.</summary>
public sealed class DirectMoving : Component
{
    /// <summary>Units per second. A negative speed moves the node backwards.</summary>
    public required float speed;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        var up = Angles.Direction(Node.LocalAngle + 90);
        Node.Position2D += up * speed * Time.Delta;
    }
}
