namespace Whale.Vision.Following;

/// <summary>Music that an exercise can pause. Each exercise has a subclass, as for its timer and its other components.</summary>
public abstract class BackgroundMusic : Component
{
    public SoundClip? backgroundMusic;

    /// <summary>Whether the music begins again when it has ended.</summary>
    public bool loop = true;

    SoundSource? musicSource;

    protected override void OnCreate()
    {
        musicSource = Node.Add(new SoundSource { Clip = backgroundMusic, Loops = loop, IsMusic = true });
    }

    /// <summary>Starts the music, or resumes it where it was paused.</summary>
    public void PlayBackgroundMusic()
    {
        if (!musicSource) return;
        musicSource.Resume(); // has no effect if the music was never started
        if (!musicSource.IsPlaying) musicSource.Play();
    }

    public void PauseBackgroundMusic()
    {
        if (musicSource) musicSource.Pause();
    }
}
