namespace Whale.Shooters.RivalShooter;

/// <summary>A sleepy rock that the player should avoid. It needs very many hits and gives no points.</summary>
public sealed class FjMeteor : FjTarget
{
    protected override void Explode()
    {
        Burst.At(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Sound.Play(Sounds.Crash);
    }
}
