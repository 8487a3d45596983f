using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Opens and closes the sound card. On Linux, it also prevents gaps in the sound, and a hang if the sound server stops.</summary>
static unsafe partial class SoundCard
{
    const string Library = "libc";

    /// <summary>
    /// Length of the sound buffer in milliseconds. This is enough to prevent gaps on a busy computer, and too short for a noticeable delay
    /// after a press.
    /// </summary>
    const string Latency = "60";

    const string LatencyVariable = "PULSE_LATENCY_MSEC";

    /// <summary>The POSIX signal SIGCONT, which has no effect on a running process.</summary>
    const int ContinueSignal = 18;

    /// <summary>If closing the sound card takes longer than this, the sound server has probably stopped.</summary>
    static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(0.2);

    static Sound? source;
    static AudioStream stream;
    static volatile bool hasRequestedSamples;

    /// <summary>ID of the audio thread, on which the sound card requests samples, or 0 if it isn't known yet.</summary>
    static volatile int audioThread;

    static SoundCard() => SilenceMissingCardErrors();

    /// <summary>Returns whether the sound card has requested samples since the last call of this method.</summary>
    public static bool HasRequestedSamples()
    {
        var did = hasRequestedSamples;
        hasRequestedSamples = false;
        return did;
    }

    /// <summary>Opens the sound card. Returns false if there is none.</summary>
    public static bool Open(Sound sound)
    {
        source = sound;
        // Set the variable only while the sound card is being opened, so that the film player doesn't use this latency too.
        var setsLatency = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable(LatencyVariable) == null;
        if (setsLatency) _ = Set(LatencyVariable, Latency, 1);
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (setsLatency) _ = Unset(LatencyVariable);
        if (!Raylib.IsAudioDeviceReady()) return false;
        stream = Raylib.LoadAudioStream(SoundClip.Rate, 32, 1);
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
        var closing = Task.Run(() =>
        {
            // Otherwise Raylib would play the old stream together with the next one, and all sound would run at double speed.
            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
        });
        if (!closing.Wait(CloseTimeout)) Wake(closing);
        audioThread = 0;
    }

    /// <summary>Unblocks the audio thread by interrupting it repeatedly. The thread hangs if the sound server has stopped.</summary>
    static void Wake(Task closing)
    {
        // Only a signal that has a handler interrupts the thread.
        using var registered = OperatingSystem.IsLinux() ? PosixSignalRegistration.Create(PosixSignal.SIGCONT, _ => { }) : null;
        do
            if (audioThread != 0) _ = Signal(Environment.ProcessId, audioThread, ContinueSignal);
        while (!closing.Wait(CloseTimeout));
    }

    /// <summary>Replaces the error handler of ALSA, which would write fifty lines to the terminal if there is no sound card.</summary>
    static void SilenceMissingCardErrors()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var alsa)
            && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore() { }

    /// <summary>Sets an environment variable for native libraries, because they don't see variables that are set with .NET.</summary>
    [LibraryImport(Library, EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Set(string variable, string value, int overwrites);

    [LibraryImport(Library, EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Unset(string variable);

    [LibraryImport(Library, EntryPoint = "gettid")]
    private static partial int CurrentThread();

    [LibraryImport(Library, EntryPoint = "tgkill")]
    private static partial int Signal(int process, int thread, int signal);
}
