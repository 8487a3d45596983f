namespace Whale.Vision.FlipperLens;

/// <summary>Plays the sounds of the game.</summary>
public sealed class FzeAudioManager : Component
{
    public SoundClip? correctSound, wrongSound, changeSound;

    public void PlayCorrectSound() => Play(correctSound, "正确音效");
    public void PlayWrongSound() => Play(wrongSound, "错误音效");
    public void PlayChangeSound() => Play(changeSound, "变化音效");

    void Play(SoundClip? sound, string name)
    {
        if (sound == null) Log.Warning($"[FzeAudioManager] {name}未设置");
        Sound.Play(sound);
    }
}
