namespace Whale.Jumps.BallPlatformer;

/// <summary>Thorns, at which a ball bursts.</summary>
public sealed class qmptBladeRotate : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.Node.Get<qmptPlayer>() is { } ball) ball.Smash();
    }
}
