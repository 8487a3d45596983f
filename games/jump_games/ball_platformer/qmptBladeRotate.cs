namespace Whale.Jumps.BallPlatformer;

/// <summary>Bursts a ball that touches these thorns or this saw.</summary>
public sealed class qmptBladeRotate : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.Node.Get<qmptPlayer>() is { } ball) ball.Smash();
    }
}
