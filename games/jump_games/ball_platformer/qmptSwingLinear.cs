namespace Whale.Jumps.BallPlatformer;

/// <summary>Moves up and down around its initial position.</summary>
public sealed class qmptSwingLinear : Component
{
    const float m_Speed = 1.5f, m_Radius = 1.9f;

    Vector2 m_InitPosition;
    float time;

    protected override void OnCreate() => m_InitPosition = Node.LocalPosition2D;

    protected override void OnUpdate()
    {
        time += Time.Delta;
        Node.LocalPosition2D = m_InitPosition + new Vector2(0, m_Radius * MathF.Sin(m_Speed * time + m_InitPosition.X));
    }
}
