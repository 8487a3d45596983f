namespace Whale.Jumps.BallPlatformer;

/// <summary>Slides a platform back and forth. <see cref="qmptPlayer"/> lets the ball move along with it.</summary>
public sealed class qmptPlatformSlider : Component
{
    /// <summary>Seconds for which the platform rests at each end of its path.</summary>
    const float RestSeconds = 1.2f;

    public required qmptGameControl Game { get; init; }

    /// <summary>Offset from the platform's first position to the other end of its path.</summary>
    public required Vector2 m_Offset;

    Vector2 m_StartPos;
    bool m_KeepSliding;

    /// <summary>Whether the platform slides back to its first position.</summary>
    bool isReturning;

    float restSecondsLeft;

    /// <summary>Offset from the platform to the end of the path to which it slides.</summary>
    Vector2 OffsetToTarget
    {
        get
        {
            var target = isReturning ? m_StartPos : m_StartPos + m_Offset;
            return target - Node.Position2D;
        }
    }

    protected override void OnCreate() => m_StartPos = Node.Position2D;

    public void StartSlideLoop() => m_KeepSliding = true;

    /// <summary>Stops the platform where it is.</summary>
    public void StopSlide() => m_KeepSliding = false;

    protected override void OnFixedUpdate()
    {
        var hasArrived = OffsetToTarget.Length() < Game.platformSpeed * Time.FixedStep;
        if (hasArrived)
        {
            isReturning = !isReturning;
            restSecondsLeft = RestSeconds;
        }
        restSecondsLeft -= Time.FixedStep;

        var isSliding = m_KeepSliding && restSecondsLeft <= 0;
        Node.Get<Body2D>()!.Velocity = isSliding ? Vector2.Normalize(OffsetToTarget) * Game.platformSpeed : default;
    }
}
