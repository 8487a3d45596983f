namespace Whale.Vision.Following;

/// <summary>Music that the exercise can pause.</summary>
public abstract class BackgroundMusic : Component
{
    public SoundClip? backgroundMusic;

    SoundSource? player;

    protected override void OnCreate()
    {
        player = Node.Add(new SoundSource { Clip = backgroundMusic, Loops = true, IsMusic = true });
    }

    /// <summary>Starts the music, or resumes it where it was paused.</summary>
    public void PlayBackgroundMusic()
    {
        if (!player) return;
        player.Resume(); // has no effect if the music was never started
        if (!player.IsPlaying) player.Play();
    }

    public void PauseBackgroundMusic()
    {
        if (player) player.Pause();
    }
}
