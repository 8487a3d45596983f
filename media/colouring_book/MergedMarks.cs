using System.IO.Compression;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>
/// Flattens the lines, fills and stamps on a page into a single picture, so that a page with thousands of these marks is as fast as an
/// empty one. Snapshots of the picture make it possible to undo a few marks without drawing all others again.
/// </summary>
/// <remarks>The picture is painted and compressed in horizontal stripes, each on its own thread. A stripe is one page unit high.</remarks>
public sealed class MergedMarks
{
    /// <summary>Resolution of the picture, in pixels per page unit.</summary>
    const int Detail = 170;

    /// <summary>Number of new marks after which another snapshot is taken for undo.</summary>
    const int MarksPerSnapshot = 16;

    /// <summary>Maximum number of snapshots. Without a limit, a page with thousands of marks would need hundreds of megabytes.</summary>
    const int MaxSnapshots = 16;

    static readonly int StripeCount = (int)Shape.Size.Y;
    static readonly int Width = (int)Shape.Size.X * Detail;
    static readonly int Height = StripeCount * Detail;

    /// <summary>Size and pixel format of a stripe.</summary>
    static readonly SKImageInfo StripeInfo = new(Width, Detail, SKColorType.Rgba8888, SKAlphaType.Premul);

    readonly uint[] pixels = new uint[Width * Height];

    /// <summary>
    /// Snapshots of the picture, each with the number of marks that it shows. Most older snapshots are deleted to save memory.
    /// </summary>
    readonly List<(int MarkCount, byte[][] CompressedStripes)> snapshots = [];

    /// <summary>Number of marks in the picture.</summary>
    int markCount;

    volatile bool isStopped;

    public LiveArt Art { get; } = new(Width, Height);

    /// <summary>
    /// Restores the latest snapshot with no more than this many marks, or empties the picture if there is none. A mark is a line, a fill or
    /// a stamp.
    /// </summary>
    /// <returns>The number of marks that the picture now shows. Add the missing ones again.</returns>
    public int RestoreSnapshot(int maxCount)
    {
        isStopped = false;
        snapshots.RemoveAll(snapshot => snapshot.MarkCount > maxCount);
        if (snapshots.Count == 0)
        {
            markCount = 0;
            pixels.AsSpan().Clear();
        }
        else
        {
            markCount = snapshots[^1].MarkCount;
            var stripes = snapshots[^1].CompressedStripes;
            Parallel.For(0, stripes.Length, stripe => Decompress(stripes[stripe], stripe));
        }
        ShowChangedPixels();
        return markCount;
    }

    /// <summary>
    /// Ends <see cref="Add"/> early if it is running on another thread. Call <see cref="RestoreSnapshot"/> before you add other marks.
    /// </summary>
    public void Stop() => isStopped = true;

    /// <summary>Draws more marks into the picture, on top of the earlier ones.</summary>
    /// <returns>How many marks were added. If <see cref="Stop"/> was called meanwhile, some are missing.</returns>
    public int Add(IReadOnlyList<Mark> marks, Shape shape)
    {
        var earlierMarkCount = markCount;
        // A snapshot can only be taken after a step. Many marks are divided into longer steps, because only a few snapshots are kept
        // anyway.
        var marksPerStep = Math.Max(MarksPerSnapshot, marks.Count / MaxSnapshots);
        foreach (var nextMarks in marks.Chunk(marksPerStep))
        {
            if (isStopped) return markCount - earlierMarkCount;
            Paint(nextMarks, shape);
            markCount += nextMarks.Length;
            var marksInSnapshot = snapshots.Count > 0 ? snapshots[^1].MarkCount : 0;
            var marksSinceSnapshot = markCount - marksInSnapshot;
            if (marksSinceSnapshot >= MarksPerSnapshot) TakeSnapshot();
        }
        ShowChangedPixels();
        return marks.Count;
    }

    /// <summary>
    /// Shows the changed pixels in the window. Setting the property reports the change, even though the array is the same.
    /// </summary>
    void ShowChangedPixels() => Art.CurrentPixels = pixels;

    unsafe void Paint(Mark[] marks, Shape shape)
    {
        // Recording each mark once is faster than painting it again for each stripe.
        var recordings = marks.AsParallel().AsOrdered().Select(mark => Record(mark, shape)).ToArray();
        fixed (uint* data = pixels)
        {
            var start = (nint)data; // A lambda can't use the fixed pointer itself.
            Parallel.For(0, StripeCount, stripe =>
            {
                using var surface = SKSurface.Create(StripeInfo, start + stripe * StripeInfo.BytesSize);
                surface.Canvas.Translate(0, -stripe * Detail);
                foreach (var recording in recordings) surface.Canvas.DrawPicture(recording);
            });
        }
        foreach (var recording in recordings) recording.Dispose();
    }

    /// <summary>Records how a mark is drawn. Drawing the recording on a stripe skips everything outside that stripe.</summary>
    static SKPicture Record(Mark mark, Shape shape)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(Width, Height));
        canvas.Scale(Detail);
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        mark.Paint(canvas, shape);
        return recorder.EndRecording();
    }

    // ---- Snapshots ----

    void TakeSnapshot()
    {
        var stripes = new byte[StripeCount][];
        Parallel.For(0, StripeCount, stripe => stripes[stripe] = Compress(stripe));
        snapshots.Add((markCount, stripes));
        if (snapshots.Count > MaxSnapshots) DeleteEverySecondSnapshot();
    }

    /// <summary>Deletes every second snapshot, but keeps the first and the latest.</summary>
    void DeleteEverySecondSnapshot()
    {
        for (var i = snapshots.Count - 2; i > 0; i -= 2) snapshots.RemoveAt(i);
    }

    byte[] Compress(int stripe)
    {
        using var compressed = new MemoryStream();
        using (var compressor = new DeflateStream(compressed, CompressionLevel.Fastest)) compressor.Write(BytesOf(stripe));
        return compressed.ToArray();
    }

    void Decompress(byte[] compressed, int stripe)
    {
        using var decompressor = new DeflateStream(new MemoryStream(compressed), CompressionMode.Decompress);
        decompressor.ReadExactly(BytesOf(stripe));
    }

    /// <summary>Returns the pixels of a stripe.</summary>
    Span<byte> BytesOf(int stripe)
    {
        const int height = Detail;
        var stripePixels = pixels.AsSpan(stripe * Width * height, Width * height);
        return MemoryMarshal.AsBytes(stripePixels);
    }
}
