namespace Whale.Runners.ColourBall;

/// <summary>The game's music and its sounds.</summary>
public sealed class JsAudioManager : Single<JsAudioManager>
{
    public SoundClip? ballCollisionClip, platformCollisionClip, gameOverClip, backgroundMusic;
    public bool enableAudio = true;
    public bool muteOnFocusLost = true;
    public float masterVolume = 1;
    public float musicVolume = 0.5f;
    public float sfxVolume = 0.8f;

    /// <summary>Between two sounds of the track.</summary>
    public float sfxPlayInterval = 0.1f;

    SoundSource musicSource = null!;
    SoundSource sfxSource = null!;
    double lastSfxPlayTime = double.NegativeInfinity;
    bool wasPlayingBeforePause;

    protected override void OnAwake()
    {
        musicSource = Node.Add(new SoundSource { IsMusic = true, Loops = true });
        sfxSource = Node.Add(new SoundSource());
        SetMasterVolume(masterVolume);
    }

    protected override void OnStart() => PlayBackgroundMusic();

    public void PlayBackgroundMusic()
    {
        if (!enableAudio || musicSource.IsClipPlaying) return;
        musicSource.Clip = backgroundMusic;
        musicSource.Play();
    }

    public void StopBackgroundMusic() => musicSource.Stop();

    public void PlayBallCollisionSound() => PlayOfTrack(ballCollisionClip);
    public void PlayPlatformCollisionSound() => PlayOfTrack(platformCollisionClip);
    public void PlayGameOverSound() => Play(gameOverClip);

    public void SetMasterVolume(float volume)
    {
        masterVolume = Math.Clamp(volume, 0, 1);
        SetMusicVolume(musicVolume);
        SetSFXVolume(sfxVolume);
    }

    public void SetMusicVolume(float volume)
    {
        musicVolume = Math.Clamp(volume, 0, 1);
        musicSource.Volume = masterVolume * musicVolume;
    }

    public void SetSFXVolume(float volume)
    {
        sfxVolume = Math.Clamp(volume, 0, 1);
        sfxSource.Volume = masterVolume * sfxVolume;
    }

    public void ToggleAudio()
    {
        enableAudio = !enableAudio;
        if (enableAudio) PlayBackgroundMusic();
        else StopBackgroundMusic();
    }

    public void MuteAll() => musicSource.IsMuted = sfxSource.IsMuted = true;
    public void UnmuteAll() => musicSource.IsMuted = sfxSource.IsMuted = false;

    /// <summary>May come twice: a minimised window is out of focus too.</summary>
    public void PauseAudio()
    {
        wasPlayingBeforePause |= musicSource.IsClipPlaying;
        musicSource.Pause();
    }

    public void ResumeAudio()
    {
        if (enableAudio && wasPlayingBeforePause) musicSource.Resume();
        wasPlayingBeforePause = false;
    }

    protected override void OnFocus(bool focused) => FollowFocus(focused);
    protected override void OnPause(bool paused) => FollowFocus(!paused);

    void FollowFocus(bool isInFront)
    {
        if (!muteOnFocusLost) return;
        if (isInFront) ResumeAudio();
        else PauseAudio();
    }

    void PlayOfTrack(SoundClip? clip)
    {
        if (Time.Now - lastSfxPlayTime < sfxPlayInterval) return;
        lastSfxPlayTime = Time.Now;
        Play(clip);
    }

    void Play(SoundClip? clip)
    {
        if (enableAudio) sfxSource.PlayOnce(clip, masterVolume * sfxVolume);
    }
}
