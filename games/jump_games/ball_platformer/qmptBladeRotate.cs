namespace Whale.Jumps.BallPlatformer;

/// <summary>Spikes or a saw that burst a ball on contact. This component rotates nothing.</summary>
public sealed class qmptBladeRotate : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() is { } ball) ball.Smash();
    }
}
