namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Flies in a straight line, and is destroyed once it has left the screen.</summary>
public sealed class StraightFlight : Component
{
    readonly Body2D body = new() { Type = BodyType.Kinematic };

    public Vector2 Velocity
    {
        get => body.Velocity;
        set => body.Velocity = value;
    }

    protected override void OnCreate()
    {
        Node.Add(body);
        this.OnLeaveView(Node.Destroy);
    }
}
