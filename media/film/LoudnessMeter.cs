using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Measures the loudness of a film from several short parts, which are decoded faster than real time.</summary>
sealed unsafe class LoudnessMeter(LibVLC library, string file, CancellationToken cancellation)
{
    /// <summary>Number of parts, which are spread evenly over the film.</summary>
    const int PartCount = 4;

    const int PartSeconds = 20;

    /// <summary>
    /// Decibels that a second speaker adds to the loudness of a sound. The sound is measured in mono, but both speakers play it.
    /// </summary>
    const double SecondSpeakerGain = 3;

    /// <summary>After this time, the loudness is calculated from the parts that have been decoded so far.</summary>
    static readonly TimeSpan TimeLimit = TimeSpan.FromSeconds(20);

    readonly float[] samples = new float[PartCount * PartSeconds * SoundClip.Rate];
    int sampleCount;

    /// <summary>Buffer into which VLC writes each block of sound.</summary>
    byte[] soundBuffer = [];

    // Types of the callbacks that VLC calls before and after it has decoded a block of sound.
    delegate void Prerender(nint listener, byte** buffer, nuint size);
    delegate void Postrender(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time);

    /// <summary>Returns the loudness of a film in LUFS.</summary>
    public static double Of(LibVLC library, string file, CancellationToken cancelled)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(cancelled);
        end.CancelAfter(TimeLimit);
        var meter = new LoudnessMeter(library, file, end.Token);
        meter.DecodeParts();
        return Loudness.Of(meter.samples.AsSpan(0, meter.sampleCount)) + SecondSpeakerGain;
    }

    void DecodeParts()
    {
        DecodePart(startSecond: 0, out var filmSeconds);
        var previousEnd = PartSeconds;
        for (var part = 1; part < PartCount; part++)
        {
            var startSecond = filmSeconds * part / PartCount;
            // The parts of a short film overlap. Its seconds mustn't be measured twice.
            if (startSecond < previousEnd || cancellation.IsCancellationRequested) continue;
            DecodePart(startSecond, out _);
            previousEnd = startSecond + PartSeconds;
        }
    }

    /// <summary>Decodes the part of the sound that begins at the given second.</summary>
    /// <param name="filmSeconds">Duration of the whole film.</param>
    void DecodePart(int startSecond, out int filmSeconds)
    {
        Prerender prerender = ProvideBuffer;
        Postrender postrender = ReceiveSamples;
        var prerenderPointer = Marshal.GetFunctionPointerForDelegate(prerender);
        var postrenderPointer = Marshal.GetFunctionPointerForDelegate(postrender);
        var soundFormat = $"acodec=fl32,channels=1,samplerate={SoundClip.Rate}";
        var callbacks = $"audio-prerender-callback={prerenderPointer},audio-postrender-callback={postrenderPointer}";
        using var media = new LibVLCSharp.Shared.Media(library, file, FromType.FromPath,
            ":no-video",
            $":start-time={startSecond}",
            $":stop-time={startSecond + PartSeconds}",
            ":sout=#transcode{" + soundFormat + "}:smem{no-time-sync," + callbacks + "}");
        using var player = new MediaPlayer(media);
        using var isOver = new ManualResetEventSlim();
        player.EndReached += (_, _) => isOver.Set();
        player.EncounteredError += (_, _) => isOver.Set();
        player.Play();
        WaitHandle.WaitAny([isOver.WaitHandle, cancellation.WaitHandle]);
        player.Stop();
        // The garbage collector doesn't see that VLC has been using the callbacks until now.
        GC.KeepAlive(prerender);
        GC.KeepAlive(postrender);
        filmSeconds = (int)(media.Duration / 1000);
    }

    void ProvideBuffer(nint listener, byte** buffer, nuint size)
    {
        if (soundBuffer.Length < (int)size) soundBuffer = GC.AllocateUninitializedArray<byte>((int)size, pinned: true);
        *buffer = (byte*)Marshal.UnsafeAddrOfPinnedArrayElement(soundBuffer, 0);
    }

    void ReceiveSamples(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time)
    {
        var freeSamples = samples.Length - sampleCount;
        var newSamples = new ReadOnlySpan<float>(block, Math.Min((int)size / sizeof(float), freeSamples));
        newSamples.CopyTo(samples.AsSpan(sampleCount));
        sampleCount += newSamples.Length;
    }
}
