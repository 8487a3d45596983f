namespace Whale.Engine;

/// <summary>
/// Lets the sound card play what a world sounds like. Without one the app goes on silently until there is one. A card that asks for
/// nothing any more, since its sound server was started anew, is opened again.
/// </summary>
sealed class Speaker : IDisposable
{
    /// <summary>
    /// From one look at the sound card to the next. While there is none it grows up to the longest: each try to open one costs the
    /// system a file that it never gets back.
    /// </summary>
    static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(3), MaxCheckInterval = TimeSpan.FromSeconds(60);

    /// <summary>A sound card that has been unplugged may never answer, and the app has to end all the same.</summary>
    static readonly TimeSpan StopTimeout = TimeSpan.FromSeconds(1);

    readonly ManualResetEventSlim isOver = new();

    /// <summary>The first picture doesn't wait for the sound card.</summary>
    readonly Task playing;

    public Speaker(Sound sound) => playing = Task.Factory.StartNew(() => Play(sound), TaskCreationOptions.LongRunning);

    void Play(Sound sound)
    {
        var interval = CheckInterval;
        do
        {
            if (SoundCard.HasRequestedSamples()) continue;
            SoundCard.Close();
            interval = SoundCard.Open(sound) ? CheckInterval : interval * 2 < MaxCheckInterval ? interval * 2 : MaxCheckInterval;
        }
        while (!isOver.Wait(interval));
        SoundCard.Close();
    }

    public void Dispose()
    {
        isOver.Set();
        playing.Wait(StopTimeout);
    }
}
