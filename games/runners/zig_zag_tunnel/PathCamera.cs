namespace Whale.Runners.ZigZagTunnel;

/// <summary>
/// Looks down at the path ahead of the ball. The camera moves forward with the ball, and follows it sideways with a small delay.
/// </summary>
public sealed class PathCamera : Component
{
    const float Height = 14;

    /// <summary>Distance from the ball back to the camera.</summary>
    const float Back = 7;

    /// <summary>Speed at which the camera follows the ball sideways, in multiples of the distance between them per second.</summary>
    const float FollowSpeed = 6;

    static readonly Quaternion ViewRotation = Angles.FromEuler(54, 0, 0);

    public required sdcyPlayer Player { get; init; }

    protected override void OnStart() => Node.Rotation = ViewRotation;

    protected override void OnLateUpdate()
    {
        var ballPosition = Player.Node.Position;
        var sidewaysOffset = ballPosition.X - Node.Position.X;
        var coveredFraction = Smoothing.Fraction(FollowSpeed, Time.Delta);
        var x = Node.Position.X + sidewaysOffset * coveredFraction;
        Node.Position = new(x, Height, ballPosition.Z - Back);
    }
}
