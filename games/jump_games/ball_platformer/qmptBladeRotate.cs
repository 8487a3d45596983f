namespace Whale.Jumps.BallPlatformer;

/// <summary>Thorns, at which a ball bursts.</summary>
public sealed class qmptBladeRotate : Component
{
    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<qmptPlayer>() is { } ball) ball.Smash();
    }
}
