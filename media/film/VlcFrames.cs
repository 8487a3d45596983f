using System.Runtime.InteropServices;
using LibVLCSharp.Shared;

namespace Whale.Media.Film;

/// <summary>Receives the video frames of a film, which VLC decodes on its own threads.</summary>
sealed class VlcFrames
{
    /// <summary>Maximum width of the decoded video frames in pixels. Larger films are scaled down.</summary>
    const float MaxWidth = 1280;

    /// <summary>Maximum height of the decoded video frames in pixels.</summary>
    const float MaxHeight = 720;

    /// <summary>
    /// The bytes per row and the number of rows of a frame buffer are multiples of this number, because decoders write whole blocks.
    /// </summary>
    const int Block = 32;

    const int BytesPerPixel = 4;

    // Triple buffering: the decoder writes one frame while another one is shown. The third buffer holds the latest finished frame.
    readonly Lock exchange = new();
    uint[] writtenFrame = [];
    uint[] finishedFrame = [];
    uint[] shownFrame = [];
    (int Width, int Height) frameSize;
    bool hasNewFrame;

    /// <summary>Shows <see cref="shownFrame"/>. Null until there is a frame.</summary>
    LiveArt? shownPicture;

    /// <param name="player">A player that hasn't started yet.</param>
    public VlcFrames(MediaPlayer player)
    {
        player.SetVideoFormatCallbacks(SetFormat, null);
        player.SetVideoCallbacks(ProvideBuffer, null, FinishFrame);
    }

    /// <summary>Returns a picture of the latest frame, or null if there is no new one since the last call.</summary>
    public LiveArt? Take()
    {
        lock (exchange)
        {
            if (!hasNewFrame) return null;
            hasNewFrame = false;
            // The old buffer has another size if VLC has changed the size of the frames.
            var freeBuffer = shownFrame.Length == finishedFrame.Length ? shownFrame : CreateBuffer(finishedFrame.Length);
            shownFrame = finishedFrame;
            finishedFrame = freeBuffer;
            if (shownPicture?.Size != new Vector2(frameSize.Width, frameSize.Height)) shownPicture = new(frameSize.Width, frameSize.Height);
            shownPicture.CurrentPixels = shownFrame;
            return shownPicture;
        }
    }

    // ---- Called on VLC's threads ----

    /// <summary>Tells VLC the format and the size of the decoded video frames. VLC scales the film to this size.</summary>
    uint SetFormat(ref nint unused, nint format, ref uint width, ref uint height, ref uint rowLength, ref uint rows)
    {
        Marshal.Copy("RGBA"u8.ToArray(), 0, format, 4);
        var scale = MathF.Min(1, MathF.Min(MaxWidth / width, MaxHeight / height));
        var scaledRowLength = (uint)(width * scale) * BytesPerPixel;
        var blocksPerRow = Math.Max(1, scaledRowLength / Block);
        rowLength = blocksPerRow * Block;
        width = rowLength / BytesPerPixel; // rounded down to whole blocks, so that rows need no padding
        height = Math.Max(1, (uint)(height * scale));
        rows = (height + Block - 1) / Block * Block; // rounded up to whole blocks
        lock (exchange)
        {
            frameSize = ((int)width, (int)height);
            writtenFrame = CreateBuffer((int)(width * rows));
            finishedFrame = CreateBuffer((int)(width * rows));
            hasNewFrame = false;
        }
        return 1; // the number of picture buffers
    }

    static uint[] CreateBuffer(int pixels) => GC.AllocateArray<uint>(pixels, pinned: true);

    nint ProvideBuffer(nint unused, nint planes)
    {
        Marshal.WriteIntPtr(planes, Marshal.UnsafeAddrOfPinnedArrayElement(writtenFrame, 0));
        return 0;
    }

    void FinishFrame(nint unused, nint picture)
    {
        lock (exchange)
        {
            (writtenFrame, finishedFrame) = (finishedFrame, writtenFrame);
            hasNewFrame = true;
        }
    }
}
