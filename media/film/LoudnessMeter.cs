using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Measures the loudness of a film from several short parts, which are decoded faster than real time.</summary>
sealed unsafe class LoudnessMeter(LibVLC library, string file, CancellationToken end)
{
    const int Parts = 4, PartSeconds = 20;

    /// <summary>Decibels that a second speaker adds to the loudness of a sound.</summary>
    const double SecondSpeaker = 3;

    /// <summary>After this time, the loudness is calculated from the parts that have been decoded so far.</summary>
    static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(20);

    readonly float[] samples = new float[Parts * PartSeconds * SoundClip.Rate];
    int sampleCount;
    byte[] block = [];

    delegate void Prerender(nint listener, byte** buffer, nuint size);
    delegate void Postrender(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time);

    /// <summary>Returns the loudness of a film in LUFS.</summary>
    public static double Of(LibVLC library, string file, CancellationToken cancelled)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(cancelled);
        end.CancelAfter(TimeLimit);
        var meter = new LoudnessMeter(library, file, end.Token);
        var length = meter.DecodePart(from: 0);
        for (var part = 1; part < Parts; part++)
            if (length * part / Parts >= PartSeconds && !end.IsCancellationRequested) meter.DecodePart(length * part / Parts);
        return Loudness.Of(meter.samples.AsSpan(0, meter.sampleCount)) + SecondSpeaker;
    }

    /// <summary>Decodes the part of the sound that begins at the given second. Returns the duration of the whole film in seconds.</summary>
    int DecodePart(int from)
    {
        Prerender prerender = ProvideBuffer;
        Postrender postrender = ReceiveSamples;
        var (before, after) = (Marshal.GetFunctionPointerForDelegate(prerender), Marshal.GetFunctionPointerForDelegate(postrender));
        using var media = new LibVLCSharp.Shared.Media(library, file, FromType.FromPath,
            ":no-video", $":start-time={from}", $":stop-time={from + PartSeconds}",
            $":sout=#transcode{{acodec=fl32,channels=1,samplerate={SoundClip.Rate}}}:smem{{no-time-sync,audio-prerender-callback={before},audio-postrender-callback={after}}}");
        using var player = new MediaPlayer(media);
        using var isOver = new ManualResetEventSlim();
        player.EndReached += (_, _) => isOver.Set();
        player.EncounteredError += (_, _) => isOver.Set();
        player.Play();
        WaitHandle.WaitAny([isOver.WaitHandle, end.WaitHandle]);
        player.Stop();
        GC.KeepAlive(prerender);
        GC.KeepAlive(postrender);
        return (int)(media.Duration / 1000);
    }

    void ProvideBuffer(nint listener, byte** buffer, nuint size)
    {
        if (block.Length < (int)size) block = GC.AllocateUninitializedArray<byte>((int)size, pinned: true);
        *buffer = (byte*)Marshal.UnsafeAddrOfPinnedArrayElement(block, 0);
    }

    void ReceiveSamples(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time)
    {
        var sound = new ReadOnlySpan<float>(block, Math.Min((int)size / sizeof(float), samples.Length - sampleCount));
        sound.CopyTo(samples.AsSpan(sampleCount));
        sampleCount += sound.Length;
    }
}
