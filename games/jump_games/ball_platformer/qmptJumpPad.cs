namespace Whale.Jumps.BallPlatformer;

/// <summary>A spring that throws the ball up.</summary>
public sealed class qmptJumpPad : Component
{
    public required qmptGameControl Game { get; init; }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() is not { } ball) return;
        ball.Bounce(Game.m_BounceForce);
        this.PunchScale(1.3f);
        Sound.Play(Sounds.Spring);
    }
}
