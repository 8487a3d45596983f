namespace Whale.Shooters.PlaneWar;

/// <summary>Sinks and rotates slowly in the background. Its node is destroyed once it has left the screen.</summary>
public sealed class DriftingScenery : Component
{
    /// <summary>Degrees per second.</summary>
    const float RotationSpeed = 5;

    protected override void OnCreate()
    {
        this.OnLeaveView(Node.Destroy);
        Node.LocalAngle = Random.Range(0, 360);
    }

    protected override void OnUpdate()
    {
        var speed = Node.GetInParents<LevelController>()!.planetsSpeed;
        Node.Position2D -= new Vector2(0, speed * Time.Delta);
        Node.LocalAngle += RotationSpeed * Time.Delta;
    }
}
