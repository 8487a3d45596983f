namespace Whale.Shooters.PlaneWar;

/// <summary>Moves in the direction in which the top of the node points, and is destroyed once it has left the screen.</summary>
public sealed class DirectMoving : Component
{
    /// <summary>Units per second. Negative values move it in the opposite direction.</summary>
    public required float speed;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D += Angles.Direction(Node.Angle + 90) * speed * Time.Delta;
}
