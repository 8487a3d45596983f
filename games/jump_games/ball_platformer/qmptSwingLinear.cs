namespace Whale.Jumps.BallPlatformer;

/// <summary>Moves up and down around its initial position.</summary>
public sealed class qmptSwingLinear : Component
{
    /// <summary>Speed of the sine wave, in radians per second.</summary>
    const float m_Speed = 1.5f;

    /// <summary>Largest distance from the initial position.</summary>
    const float m_Radius = 1.9f;

    Vector2 m_InitPosition;
    float time;

    protected override void OnCreate() => m_InitPosition = Node.LocalPosition2D;

    protected override void OnUpdate()
    {
        time += Time.Delta;
        // Depends on the position, so that neighbours don't move in step.
        var phase = m_InitPosition.X;
        var offsetY = m_Radius * MathF.Sin(m_Speed * time + phase);
        Node.LocalPosition2D = m_InitPosition + new Vector2(0, offsetY);
    }
}
