namespace Whale.Jumps.BallPlatformer;

/// <summary>Slides a platform back and forth, together with everything on it.</summary>
public sealed class qmptPlatformSlider : Component
{
    const float m_MoveSpeed = 2, Rest = 1.2f;

    public required Vector2 m_Offset;

    Vector2 m_StartPos;
    bool m_KeepSliding, isBack;
    float rest;

    protected override void OnCreate() => m_StartPos = Node.Position2D;

    public void StartSlideLoop() => m_KeepSliding = true;

    /// <summary>Stops the platform where it is.</summary>
    public void StopSlide() => m_KeepSliding = false;

    protected override void OnFixedUpdate()
    {
        var body = Node.Get<Body2D>()!;
        var offset = (isBack ? m_StartPos : m_StartPos + m_Offset) - Node.Position2D;
        if (offset.Length() < m_MoveSpeed * Time.FixedStep)
        {
            isBack = !isBack;
            rest = Rest;
        }
        rest -= Time.FixedStep;
        body.Velocity = m_KeepSliding && rest <= 0 ? Vector2.Normalize(offset) * m_MoveSpeed : default;
    }
}
