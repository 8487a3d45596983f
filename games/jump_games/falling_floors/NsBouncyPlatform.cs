namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that throws the panda up when it lands.</summary>
public sealed class NsBouncyPlatform : NsPlatform
{
    /// <summary>Upward speed of the panda after it has landed slowly, in units per second.</summary>
    public float bounceForce = 8;

    /// <summary>Seconds in which the squashed platform returns to its shape.</summary>
    public float bounceAnimationDuration = 0.4f;

    protected override void OnPlayerLand(NsPlayer player)
    {
        player.Throw(bounceForce);
        Look.StopTweens();
        Look.LocalScale = new(1.2f, 0.6f, 1);
        Look.ScaleTo(1, bounceAnimationDuration).Ease(Ease.OutElastic);
        Sound.Play(Sounds.Bounce(height: 3));
    }
}
