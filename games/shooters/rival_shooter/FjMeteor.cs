namespace Whale.Shooters.RivalShooter;

/// <summary>A sleepy rock that the player should avoid. It takes very many shots to destroy it, and gives no points.</summary>
public sealed class FjMeteor : FjTarget
{
    protected override void Explode()
    {
        Burst.At(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Sound.Play(Sounds.Crash);
    }
}
