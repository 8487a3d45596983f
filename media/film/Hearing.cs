using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Listens to the beginning of a film beside it, some hundred times faster than it plays, to tell how loud it is.</summary>
sealed unsafe class Hearing
{
    const int Seconds = 120;

    /// <summary>Two speakers that say the same are louder than one, in decibels.</summary>
    const double SecondSpeaker = 3;

    /// <summary>For a film on a slow disk. What was heard by then has to do.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    readonly float[] samples = new float[Seconds * SoundClip.Rate];
    int heard;
    byte[] block = [];

    delegate void Give(nint listener, byte** room, nuint size);
    delegate void Take(nint listener, byte* block, uint channels, uint rate, uint count, uint bits, nuint size, long time);

    /// <summary>In LUFS.</summary>
    public static double Of(LibVLC library, string file, CancellationToken cancelled) => new Hearing().Listen(library, file, cancelled);

    double Listen(LibVLC library, string file, CancellationToken cancelled)
    {
        Give give = GiveRoom;
        Take take = TakeBlock;
        var (before, after) = (Marshal.GetFunctionPointerForDelegate(give), Marshal.GetFunctionPointerForDelegate(take));
        using var media = new LibVLCSharp.Shared.Media(library, file, FromType.FromPath,
            ":no-video", $":stop-time={Seconds}",
            $":sout=#transcode{{acodec=fl32,channels=1,samplerate={SoundClip.Rate}}}:smem{{no-time-sync,audio-prerender-callback={before},audio-postrender-callback={after}}}");
        using var player = new MediaPlayer(media);
        using var isOver = new ManualResetEventSlim();
        player.EndReached += (_, _) => isOver.Set();
        player.EncounteredError += (_, _) => isOver.Set();
        player.Play();
        WaitHandle.WaitAny([isOver.WaitHandle, cancelled.WaitHandle], Patience);
        player.Stop();
        GC.KeepAlive(give);
        GC.KeepAlive(take);
        return Loudness.Of(samples.AsSpan(0, heard)) + SecondSpeaker;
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
