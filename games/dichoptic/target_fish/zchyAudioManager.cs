namespace Whale.Dichoptic.TargetFish;

/// <summary>What is heard of the game.</summary>
public sealed class zchyAudioManager : Component
{
    public void PlayCorrectSound() => Sound.Play(Sounds.Right);
    public void PlayWrongSound() => Sound.Play(Sounds.Wrong);
    public void PlaySuccessSound() => Sound.Play(Sounds.Win);
    public void PlayFailSound() => Sound.Play(Sounds.Lose);
}
