namespace Whale.Jumps.FallingFloors;

/// <summary>A platform full of spikes. The panda loses when it touches this platform from any side.</summary>
public sealed class NsDeadlyPlatform : NsPlatform
{
    /// <summary>
    /// Speed at which the platform fades out and in again, in radians per second. Once out and in takes 2π radians. Above 18, the platform
    /// would flash more than three times per second.
    /// </summary>
    public float flashSpeed = MathF.PI;

    protected override void OnStart()
    {
        var secondsToFadeOut = MathF.PI / flashSpeed;
        Look.FadeTo(0.7f, secondsToFadeOut).Ease(Ease.InOut).PingPong().Repeat();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<NsPlayer>() is { } player) player.Die();
    }
}
