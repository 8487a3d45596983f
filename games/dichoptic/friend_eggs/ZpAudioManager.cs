namespace Whale.Dichoptic.FriendEggs;

/// <summary>What is heard of the game.</summary>
public sealed class ZpAudioManager : Component
{
    public void PlayCorrectSound() => Sound.Play(Sounds.Right);
    public void PlayWrongSound() => Sound.Play(Sounds.Wrong);
    public void PlayTimeUpSound() => Sound.Play(Sounds.Bell);
}
