using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>
/// Listens to parts of a film beside it, some hundred times faster than it plays, to tell how loud it is. They are spread over all of it,
/// since a film may begin softly.
/// </summary>
sealed unsafe class LoudnessMeter(LibVLC library, string file, CancellationToken end)
{
    const int Parts = 4, PartSeconds = 20;

    /// <summary>Two speakers that say the same are louder than one, in decibels.</summary>
    const double SecondSpeaker = 3;

    /// <summary>For a film on a slow disk or a busy computer. What was heard by then has to do.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    readonly float[] samples = new float[Parts * PartSeconds * SoundClip.Rate];
    int heard;
    byte[] block = [];

    delegate void Give(nint listener, byte** room, nuint size);
    delegate void Take(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time);

    /// <summary>In LUFS.</summary>
    public static double Of(LibVLC library, string file, CancellationToken cancelled)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(cancelled);
        end.CancelAfter(Patience);
        var hearing = new LoudnessMeter(library, file, end.Token);
        var length = hearing.Listen(from: 0);
        for (var part = 1; part < Parts; part++)
            if (length * part / Parts >= PartSeconds && !end.IsCancellationRequested) hearing.Listen(length * part / Parts);
        return Loudness.Of(hearing.samples.AsSpan(0, hearing.heard)) + SecondSpeaker;
    }

    /// <summary>Hears a part, and tells how many seconds the whole film has.</summary>
    int Listen(int from)
    {
        Give give = GiveRoom;
        Take take = TakeBlock;
        var (before, after) = (Marshal.GetFunctionPointerForDelegate(give), Marshal.GetFunctionPointerForDelegate(take));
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
        GC.KeepAlive(give);
        GC.KeepAlive(take);
        return (int)(media.Duration / 1000);
    }

    void GiveRoom(nint listener, byte** room, nuint size)
    {
        if (block.Length < (int)size) block = GC.AllocateUninitializedArray<byte>((int)size, pinned: true);
        *room = (byte*)Marshal.UnsafeAddrOfPinnedArrayElement(block, 0);
    }

    void TakeBlock(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time)
    {
        var sound = new ReadOnlySpan<float>(block, Math.Min((int)size / sizeof(float), samples.Length - heard));
        sound.CopyTo(samples.AsSpan(heard));
        heard += sound.Length;
    }
}
