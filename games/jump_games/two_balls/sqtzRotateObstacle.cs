namespace Whale.Jumps.TwoBalls;

/// <summary>Rotates a part of an obstacle.</summary>
public sealed class sqtzRotateObstacle : Component
{
    /// <summary>Degrees per second, counter-clockwise.</summary>
    public required float angularSpeed { get; set; }

    protected override void OnUpdate() => Node.LocalAngle += angularSpeed * Time.Delta;
}
