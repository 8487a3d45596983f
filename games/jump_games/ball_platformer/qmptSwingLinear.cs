namespace Whale.Jumps.BallPlatformer;

/// <summary>Moves a saw up and down around its initial position.</summary>
public sealed class qmptSwingLinear : Component
{
    public required qmptGameControl Game { get; init; }

    Vector2 m_InitPosition;
    float time;

    protected override void OnCreate() => m_InitPosition = Node.LocalPosition2D;

    protected override void OnUpdate()
    {
        time += Time.Delta;
        // Depends on the position, so that neighbours don't move in step.
        var phase = m_InitPosition.X;
        var offsetY = Game.sawRadius * MathF.Sin(Game.sawSpeed * time + phase);
        Node.LocalPosition2D = m_InitPosition + new Vector2(0, offsetY);
    }
}
