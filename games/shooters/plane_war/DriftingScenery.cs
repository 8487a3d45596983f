namespace Whale.Shooters.PlaneWar;

/// <summary>Sinks and rotates slowly in the background. Its node is destroyed once it has left the screen.</summary>
public sealed class DriftingScenery : Component
{
    /// <summary>Units per second, and degrees per second.</summary>
    const float Speed = 0.6f, Spin = 5;

    protected override void OnCreate()
    {
        this.OnLeaveView(Node.Destroy);
        Node.LocalAngle = Random.Range(0, 360);
    }

    protected override void OnUpdate()
    {
        Node.Position2D -= new Vector2(0, Speed * Time.Delta);
        Node.LocalAngle += Spin * Time.Delta;
    }
}
