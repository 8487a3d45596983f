namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Plays the sounds and effects when fruits are dropped or merge.</summary>
public sealed class HdEffectsManager : Component
{
    /// <summary>One sound for each <see cref="FruitType"/>. If there are fewer sounds, the remaining kinds use the last one.</summary>
    public SoundClip[] mergeSounds = [];

    public Camera mainCamera;

    /// <param name="type">Kind of the two fruits that have merged.</param>
    public void PlayMergeEffect(Vector3 position, FruitType type)
    {
        var kind = FruitKind.Of(type);
        Burst.ShowAt(World.SceneRoot, position, BurstLook.Ring, kind.Juice, kind.Radius * 5);
        Burst.ShowAt(World.SceneRoot, position, BurstLook.Drops, kind.Juice, kind.Radius * 5);
        Sound.Play(mergeSounds[Math.Min((int)type, mergeSounds.Length - 1)]);
    }

    /// <summary>Plays the effect for a fruit that was dropped directly onto a fruit of the same kind.</summary>
    public void PlayHitEffect(Vector3 position, int streak)
    {
        Burst.ShowAt(World.SceneRoot, position, BurstLook.Stars, width: 3 + streak);
        Sound.Play(Sounds.Coin);
    }

    public void PlayDropSound() => Sound.Play(Sounds.Pop);

    public void ShakeCamera(float duration, float magnitude) => mainCamera.Shake(strength: magnitude, seconds: duration);
}
