namespace Whale.Runners.HeroDash;

/// <summary>An obstacle that breaks when the hero dashes into it.</summary>
public sealed class xqcDestructible : Component
{
    public void Break()
    {
        foreach (var height in (ReadOnlySpan<float>)[-1, 1, 3]) Burst.ShowAt(World.SceneRoot, Node.Position + new Vector3(0, height, 0), BurstLook.Drops, Color.Hex("#DDF6FF"), width: 6).Order = 6;
        Sound.Play(Sounds.Shatter);
        ShakeScreen(12);
        Node.Destroy();
    }
}
