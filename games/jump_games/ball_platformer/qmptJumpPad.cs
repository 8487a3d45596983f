namespace Whale.Jumps.BallPlatformer;

/// <summary>A spring that throws the ball up.</summary>
public sealed class qmptJumpPad : Component
{
    /// <summary>Upward speed of the ball when it leaves the spring, in units per second.</summary>
    const float m_BounceForce = 15;

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() is not { } ball) return;
        ball.Bounce(m_BounceForce);
        this.PunchScale(1.3f);
        Sound.Play(Sounds.Spring);
    }
}
