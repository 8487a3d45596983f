namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves the whale's tail up and down.</summary>
sealed class Swimming : Component
{
    const float BeatsPerSecond = 0.8f;

    /// <summary>Degrees by which the tail moves up and down from its middle position.</summary>
    const float MaxAngle = 10;

    protected override void OnUpdate()
    {
        var phase = (float)(Time.Now * BeatsPerSecond % 1 * Math.Tau);
        Node.LocalRotation = Angles.FromEuler(MaxAngle * MathF.Sin(phase), 0, 0);
    }
}
