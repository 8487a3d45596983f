namespace Whale.Dichoptic.FlagSearch;

/// <summary>What is heard of the game.</summary>
public sealed class FtfAudioManager : Component
{
    public void PlayFlagCorrectSound() => Sound.Play(Sounds.Right);
    public void PlayFlagWrongSound() => Sound.Play(Sounds.Wrong);
    public void PlayLevelCompleteSound() => Sound.Play(Sounds.Win);
    public void PlayGameOverSound() => Sound.Play(Sounds.Lose);
}
