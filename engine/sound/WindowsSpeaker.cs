using SDL;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>
/// Sends a world's sound to the sound card on Windows, through SDL. Without a card, the app is silent until there is one. If a card
/// disappears, SDL continues with another one. Raylib would crash if the other one can't be opened, such as headphones that have just lost
/// their connection.
/// </summary>
sealed unsafe class WindowsSpeaker : IDisposable
{
    /// <summary>Number of samples that are mixed at once: 10 ms.</summary>
    const int BlockLength = SoundClip.Rate / 100;

    /// <summary>
    /// Number of samples that are mixed ahead: 60 ms. This is enough to prevent gaps while .NET frees memory, and too short for a
    /// noticeable delay after a press.
    /// </summary>
    const int QueueLength = 6 * BlockLength;

    /// <summary>Raylib plays a mono stream at this volume. The app has to be as loud on Windows as on Linux.</summary>
    const float Volume = 0.6875f;

    static readonly TimeSpan MixInterval = TimeSpan.FromSeconds(0.01);

    /// <summary>Time between two attempts to open a missing sound card.</summary>
    static readonly TimeSpan SearchInterval = TimeSpan.FromSeconds(3);

    readonly ManualResetEventSlim isOver = new();

    public WindowsSpeaker(Sound sound)
    {
        // The thread needs a high priority, because the sound would break off if other programs delayed it.
        var thread = new Thread(() => Play(sound)) { IsBackground = true, Priority = ThreadPriority.Highest };
        thread.Start();
    }

    void Play(Sound sound)
    {
        var stream = OpenSoundCard();
        while (stream == null)
        {
            if (isOver.Wait(SearchInterval)) return;
            stream = OpenSoundCard();
        }

        var block = stackalloc float[BlockLength];
        while (!isOver.Wait(MixInterval))
        {
            while (SDL_GetAudioStreamQueued(stream) < QueueLength * sizeof(float))
            {
                sound.Mix(new Span<float>(block, BlockLength));
                SDL_PutAudioStreamData(stream, (nint)block, BlockLength * sizeof(float));
            }
        }
    }

    /// <summary>Returns null if there is no sound card.</summary>
    static SDL_AudioStream* OpenSoundCard()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return null;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = SoundClip.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, callback: null, userdata: 0);
        if (stream == null)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return null;
        }
        SDL_SetAudioStreamGain(stream, Volume);
        SDL_ResumeAudioStreamDevice(stream);
        return stream;
    }

    /// <summary>Stops the sound. The sound card is closed when the app ends, because SDL may crash if it disappears meanwhile.</summary>
    public void Dispose() => isOver.Set();
}
