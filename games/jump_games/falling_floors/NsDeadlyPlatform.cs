namespace Whale.Jumps.FallingFloors;

/// <summary>A platform full of spikes. The panda loses when it touches this platform from any side.</summary>
public sealed class NsDeadlyPlatform : NsPlatform
{
    protected override void OnStart() => Look.FadeTo(0.7f, seconds: 1).Ease(Ease.InOut).PingPong().Repeat();

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<NsPlayer>() is { } player) player.Die();
    }
}
