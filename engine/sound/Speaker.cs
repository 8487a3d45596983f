using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>The sound card, playing what a world sounds like. Where there is none, the app goes on silently.</summary>
sealed unsafe class Speaker : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    static Sound? heard;

    /// <summary>The first picture doesn't wait for the sound card.</summary>
    readonly Task opening;

    public Speaker(Sound sound)
    {
        heard = sound;
        opening = Task.Run(Open);
    }

    static void Open()
    {
        HushMissingCards();
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady()) return;
        var stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 1);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* samples, uint count) => heard!.Mix(new Span<float>(samples, (int)count));

    /// <summary>Linux would write fifty lines to the terminal about a sound card that isn't there.</summary>
    static void HushMissingCards()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore() { }

    /// <summary>A sound card that has been unplugged may never answer, and the app has to end all the same.</summary>
    public void Dispose() => opening.ContinueWith(_ =>
    {
        if (Raylib.IsAudioDeviceReady()) Raylib.CloseAudioDevice();
    }).Wait(Patience);
}
