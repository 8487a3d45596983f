using System.Runtime.Versioning;

namespace Whale.Engine;

/// <summary>
/// Sends a world's sound to the sound card on Linux. Without a card, the app is silent until there is one. If the sound server restarts,
/// the card stops requesting samples and is opened again.
/// </summary>
[UnsupportedOSPlatform("windows")]
sealed class Speaker : IDisposable
{
    /// <summary>Time between two checks of the sound card.</summary>
    static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Longest time between two attempts to open a missing sound card. The time doubles after each attempt, because each one leaks file
    /// handles.
    /// </summary>
    static readonly TimeSpan MaxCheckInterval = TimeSpan.FromSeconds(60);

    /// <summary>Longest wait for the sound card when the app ends. A card that was unplugged may never answer.</summary>
    static readonly TimeSpan StopTimeout = TimeSpan.FromSeconds(1);

    readonly ManualResetEventSlim isOver = new();

    /// <summary>Runs <see cref="Play"/> on its own thread, so that the first frame doesn't wait for the sound card.</summary>
    readonly Task playing;

    public Speaker(Sound sound) => playing = Task.Factory.StartNew(() => Play(sound), TaskCreationOptions.LongRunning);

    /// <summary>Opens the sound card, and opens it again whenever it has stopped working.</summary>
    void Play(Sound sound)
    {
        var interval = CheckInterval;
        do
        {
            // At the start, this is false because the card isn't open yet.
            var isWorking = SoundCard.CheckIfWorking();
            if (!isWorking)
            {
                SoundCard.Close();
                var isOpen = SoundCard.Open(sound);
                var longerInterval = interval * 2 < MaxCheckInterval ? interval * 2 : MaxCheckInterval;
                interval = isOpen ? CheckInterval : longerInterval;
            }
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
