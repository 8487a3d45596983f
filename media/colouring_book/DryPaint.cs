using System.IO.Compression;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>
/// Flattens the lines, fills and stamps on a page into a single picture, so that a page with thousands of these marks is as fast as an
/// empty one. Snapshots of the picture make it possible to undo a few marks without drawing all others again.
/// </summary>
public sealed class DryPaint
{
    /// <summary>Resolution of the picture, in pixels per page unit.</summary>
    const int Detail = 170;

    /// <summary>Number of new marks after which another snapshot is taken for undo.</summary>
    const int Step = 16;

    /// <summary>Maximum number of snapshots. Without a limit, a page with thousands of marks would need hundreds of megabytes.</summary>
    const int MaxSnapshots = 16;

    static readonly (int Width, int Height) Pixels = ((int)Shape.Size.X * Detail, (int)Shape.Size.Y * Detail);

    /// <summary>Size and pixel format of a horizontal stripe of the picture.</summary>
    static readonly SKImageInfo Stripe = new(Pixels.Width, Detail, SKColorType.Rgba8888, SKAlphaType.Premul);

    readonly uint[] pixels = new uint[Pixels.Width * Pixels.Height];

    /// <summary>
    /// Compressed snapshots of the picture, each with the number of marks that it shows. Most older snapshots are deleted to save memory.
    /// </summary>
    readonly List<(int Count, byte[][] Stripes)> snapshots = [];

    int count;
    volatile bool isStopped;

    public LiveArt Art { get; } = new(Pixels.Width, Pixels.Height);

    /// <summary>Restores the latest snapshot with no more than this many marks. A mark is a line, a fill or a stamp.</summary>
    /// <returns>The number of marks in the snapshot.</returns>
    public int GoBack(int most)
    {
        isStopped = false;
        snapshots.RemoveAll(picture => picture.Count > most);
        (count, var stripes) = snapshots.LastOrDefault();
        if (count > 0) Parallel.For(0, stripes.Length, stripe => Unpack(stripes[stripe], stripe));
        else pixels.AsSpan().Clear();
        Art.Frame = pixels;
        return count;
    }

    /// <summary>Ends <see cref="Add"/> early if it is running on another thread. Call <see cref="GoBack"/> before you add other marks.</summary>
    public void Stop() => isStopped = true;

    /// <summary>Draws more marks into the picture, on top of the earlier ones.</summary>
    public void Add(IReadOnlyList<Mark> marks, Shape shape)
    {
        foreach (var next in marks.Chunk(Math.Max(Step, marks.Count / MaxSnapshots)))
        {
            if (isStopped) return;
            count += next.Length;
            var takesSnapshot = count - snapshots.LastOrDefault().Count >= Step;
            Paint(next, shape, takesSnapshot);
        }
        Art.Frame = pixels;
    }

    /// <summary>Draws marks into the picture. Can also save a snapshot of the result.</summary>
    unsafe void Paint(Mark[] marks, Shape shape, bool takesSnapshot)
    {
        // Recording each mark once is faster than painting it again for each stripe.
        var pictures = marks.AsParallel().AsOrdered().Select(mark => Record(mark, shape)).ToArray();
        var packed = takesSnapshot ? new byte[(int)Shape.Size.Y][] : null;
        fixed (uint* data = pixels)
        {
            var start = (nint)data;
            Parallel.For(0, (int)Shape.Size.Y, stripe =>
            {
                using (var surface = SKSurface.Create(Stripe, start + stripe * Stripe.BytesSize))
                {
                    surface.Canvas.Translate(0, -stripe * Detail);
                    foreach (var picture in pictures) surface.Canvas.DrawPicture(picture);
                }
                packed?[stripe] = Pack(stripe);
            });
        }
        foreach (var picture in pictures) picture.Dispose();
        if (packed == null) return;
        snapshots.Add((count, packed));
        if (snapshots.Count <= MaxSnapshots) return;
        for (var i = snapshots.Count - 2; i > 0; i -= 2) snapshots.RemoveAt(i);
    }

    /// <summary>Records how a mark is drawn. Drawing the recording on a stripe skips everything outside that stripe.</summary>
    static SKPicture Record(Mark mark, Shape shape)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(Pixels.Width, Pixels.Height));
        canvas.Scale(Detail);
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        mark.Paint(canvas, shape);
        return recorder.EndRecording();
    }

    byte[] Pack(int stripe)
    {
        using var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest)) packer.Write(BytesOf(stripe));
        return packed.ToArray();
    }

    void Unpack(byte[] packed, int stripe)
    {
        using var unpacker = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        unpacker.ReadExactly(BytesOf(stripe));
    }

    Span<byte> BytesOf(int stripe) => System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels.AsSpan(stripe * Pixels.Width * Detail, Pixels.Width * Detail));
}
