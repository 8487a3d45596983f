using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>The sound card, and what it takes on Linux to play without a break and to come back after its server was gone.</summary>
static unsafe partial class SoundCard
{
    const string Library = "libc";

    /// <summary>Milliseconds that are mixed ahead: a busy computer doesn't break the music, and a press is still heard at once.</summary>
    const string Latency = "60";

    const string LatencyVariable = "PULSE_LATENCY_MSEC";

    /// <summary>The number of a signal that does no harm.</summary>
    const int ContinueSignal = 18;

    /// <summary>A card whose server is still there is closed sooner.</summary>
    static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(0.2);

    static Sound? source;
    static volatile bool hasRequestedSamples;

    /// <summary>The thread on which the card asks for sound.</summary>
    static volatile int audioThread;

    static SoundCard() => SilenceMissingCardErrors();

    /// <summary>Whether it has asked for sound since the last time that it was asked about.</summary>
    public static bool HasRequestedSamples()
    {
        var did = hasRequestedSamples;
        hasRequestedSamples = false;
        return did;
    }

    /// <summary>Tells whether there is one.</summary>
    public static bool Open(Sound sound)
    {
        source = sound;
        // Films have their own way to keep sound and pictures together, so this isn't for them.
        var isFree = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(LatencyVariable) == null;
        if (isFree) _ = Set(LatencyVariable, Latency, 1);
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (isFree) _ = Unset(LatencyVariable);
        if (!Raylib.IsAudioDeviceReady()) return false;
        var stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 1);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* samples, uint count)
    {
        hasRequestedSamples = true;
        if (audioThread == 0 && OperatingSystem.IsLinux()) audioThread = CurrentThread();
        source!.Mix(new Span<float>(samples, (int)count));
    }

    public static void Close()
    {
        if (!Raylib.IsAudioDeviceReady()) return;
        var closing = Task.Run(Raylib.CloseAudioDevice);
        if (!closing.Wait(CloseTimeout)) Wake(closing);
        audioThread = 0;
    }

    /// <summary>The card's thread would wait for ever for a server that is gone. A signal ends that, if somebody is registered for it.</summary>
    static void Wake(Task closing)
    {
        using var registered = OperatingSystem.IsLinux() ? PosixSignalRegistration.Create(PosixSignal.SIGCONT, _ => { }) : null;
        do
            if (audioThread != 0) _ = Signal(Environment.ProcessId, audioThread, ContinueSignal);
        while (!closing.Wait(CloseTimeout));
    }

    /// <summary>Linux would write fifty lines to the terminal about a sound card that isn't there.</summary>
    static void SilenceMissingCardErrors()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore() { }

    /// <summary>What .NET sets itself is seen by no library.</summary>
    [LibraryImport(Library, EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Set(string variable, string value, int overwrites);

    [LibraryImport(Library, EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Unset(string variable);

    [LibraryImport(Library, EntryPoint = "gettid")]
    private static partial int CurrentThread();

    [LibraryImport(Library, EntryPoint = "tgkill")]
    private static partial int Signal(int process, int thread, int signal);
}
