namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>What is seen and heard when fruits are dropped and merge.</summary>
public sealed class HdEffectsManager : Component
{
    /// <summary>One for each <see cref="FruitType"/>; kinds beyond the last sound like the last.</summary>
    public SoundClip[] mergeSounds = [];

    public Camera mainCamera;

    /// <param name="type">The kind of the two that merged.</param>
    public void PlayMergeEffect(Vector3 position, FruitType type)
    {
        var kind = FruitKind.Of(type);
        Burst.At(World.SceneRoot, position, BurstLook.Ring, kind.Juice, kind.Radius * 5);
        Burst.At(World.SceneRoot, position, BurstLook.Drops, kind.Juice, kind.Radius * 5);
        Sound.Play(mergeSounds[Math.Min((int)type, mergeSounds.Length - 1)]);
    }

    /// <summary>A fruit fell on its like: the more of them in a row, the more stars.</summary>
    public void PlayHitEffect(Vector3 position, int streak)
    {
        Burst.At(World.SceneRoot, position, BurstLook.Stars, width: 3 + streak);
        Sound.Play(Sounds.Coin);
    }

    public void PlayDropSound() => Sound.Play(Sounds.Pop);

    public void ShakeCamera(float duration, float magnitude) => mainCamera.Shake(magnitude, duration);
}
