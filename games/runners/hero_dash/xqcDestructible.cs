namespace Whale.Runners.HeroDash;

/// <summary>An obstacle that breaks when the hero dashes into it.</summary>
public sealed class xqcDestructible : Component
{
    public void Break()
    {
        foreach (var y in (ReadOnlySpan<float>)[-1, 1, 3])
        {
            var position = Node.Position + new Vector3(0, y, 0);
            Burst.ShowAt(World.SceneRoot, position, BurstLook.Drops, Color.Hex("#DDF6FF"), width: 6).Order = 6;
        }
        Sound.Play(Sounds.Shatter);
        ShakeScreen(strength: 12);
        Node.Destroy();
    }
}
