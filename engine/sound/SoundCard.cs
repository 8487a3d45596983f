using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Opens and closes the sound card on Linux. Prevents gaps in the sound, and a hang if the sound server stops.</summary>
[UnsupportedOSPlatform("windows")]
static unsafe partial class SoundCard
{
    const string LibC = "libc";

    /// <summary>
    /// Environment variable for the length of the sound buffer in milliseconds. The sound server's library reads it. Native libraries don't
    /// see variables that are set with .NET.
    /// </summary>
    const string LatencyVariable = "PULSE_LATENCY_MSEC";

    /// <summary>This is enough to prevent gaps on a busy computer, and too short for a noticeable delay after a press.</summary>
    const string Latency = "60";

    /// <summary>The POSIX signal SIGCONT, which has no effect on a running process.</summary>
    const int ContinueSignal = 18;

    /// <summary>If closing the sound card takes longer than this, the sound server has probably stopped.</summary>
    static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(0.2);

    /// <summary>Mixes everything that the card plays.</summary>
    static Sound? mixer;

    static AudioStream stream;

    /// <summary>Whether the sound card has requested samples since the last call of <see cref="CheckIfWorking"/>.</summary>
    static volatile bool hasRequestedSamples;

    /// <summary>ID of the audio thread, on which the sound card requests samples, or 0 if it isn't known yet.</summary>
    static volatile int audioThreadId;

    /// <summary>Returns whether the sound card has requested samples since the last check.</summary>
    public static bool CheckIfWorking()
    {
        var wasUsed = hasRequestedSamples;
        hasRequestedSamples = false;
        return wasUsed;
    }

    /// <summary>Opens the sound card. Returns false if there is none.</summary>
    public static bool Open(Sound sound)
    {
        mixer = sound;
        // Set the variable only while the sound card is being opened, so that the film player doesn't use this latency too.
        var setsLatency = Environment.GetEnvironmentVariable(LatencyVariable) == null;
        if (setsLatency) _ = SetNativeVariable(LatencyVariable, Latency, overwrites: 1);
        // A missing sound card isn't an error, so Raylib shouldn't log it.
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (setsLatency) _ = UnsetNativeVariable(LatencyVariable);
        if (!Raylib.IsAudioDeviceReady()) return false;

        stream = Raylib.LoadAudioStream(SoundClip.Rate, sampleSize: 32, channels: 1);
        Raylib.SetAudioStreamCallback(stream, &ProvideSamples);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    /// <summary>Called on the audio thread whenever the sound card needs samples.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ProvideSamples(void* samples, uint count)
    {
        hasRequestedSamples = true;
        if (audioThreadId == 0) audioThreadId = CurrentThreadId();
        mixer!.Mix(new Span<float>(samples, (int)count));
    }

    public static void Close()
    {
        if (!Raylib.IsAudioDeviceReady()) return;
        var closing = Task.Run(() =>
        {
            // Otherwise, Raylib would go on playing this stream next to the one that is opened later. Both would take samples from the same
            // mixer, so all sound would run at double speed.
            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
        });
        if (!closing.Wait(CloseTimeout)) UnblockAudioThread(closing);
        audioThreadId = 0;
    }

    /// <summary>Interrupts the audio thread until the sound card is closed. The thread hangs if the sound server has stopped.</summary>
    static void UnblockAudioThread(Task closing)
    {
        // The handler has nothing to do. But without any handler, the signal wouldn't interrupt the thread.
        using var handler = PosixSignalRegistration.Create(PosixSignal.SIGCONT, _ => { });
        do
        {
            if (audioThreadId != 0) _ = SendSignal(Environment.ProcessId, audioThreadId, ContinueSignal);
        }
        while (!closing.Wait(CloseTimeout));
    }

    /// <summary>
    /// Replaces the error handler of ALSA, which would write fifty lines to the terminal if there is no sound card. This is necessary
    /// even if <see cref="Open"/> is never called, because VLC opens the sound card itself when a film plays off-screen.
    /// </summary>
    public static void SilenceMissingCardErrors()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (!NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var function)) return;
        // The function's only argument is another function, the new error handler.
        var setErrorHandler = (delegate* unmanaged<delegate* unmanaged<void>, int>)function;
        setErrorHandler(&IgnoreError);
    }

    [UnmanagedCallersOnly]
    static void IgnoreError() { }

    [LibraryImport(LibC, EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetNativeVariable(string variable, string value, int overwrites);

    [LibraryImport(LibC, EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int UnsetNativeVariable(string variable);

    [LibraryImport(LibC, EntryPoint = "gettid")]
    private static partial int CurrentThreadId();

    [LibraryImport(LibC, EntryPoint = "tgkill")]
    private static partial int SendSignal(int processId, int threadId, int signal);
}
