namespace Whale.Shooters.RivalShooter;

/// <summary>A meteor that the player should dodge. Destroying it takes very many shots and gives no points.</summary>
public sealed class FjMeteor : FjTarget
{
    protected override void Explode()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Sound.Play(Sounds.Crash);
    }
}
