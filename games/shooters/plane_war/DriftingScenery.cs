namespace Whale.Shooters.PlaneWar;

/// <summary>Sinks and rotates slowly in the background. Its node is destroyed once it has left the screen.</summary>
public sealed class DriftingScenery : Component
{
    /// <summary>Units per second.</summary>
    const float SinkingSpeed = 0.6f;

    /// <summary>Degrees per second.</summary>
    const float RotationSpeed = 5;

    protected override void OnCreate()
    {
        this.OnLeaveView(Node.Destroy);
        Node.LocalAngle = Random.Range(0, 360);
    }

    protected override void OnUpdate()
    {
        Node.Position2D -= new Vector2(0, SinkingSpeed * Time.Delta);
        Node.LocalAngle += RotationSpeed * Time.Delta;
    }
}
